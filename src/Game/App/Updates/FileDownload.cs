using System.Collections;

namespace LastCamp.Game.App;

/// <summary>
/// A content file on its way to this device, for all who wait for it. It goes on from the bytes that lie there from before, whatever
/// interrupted it, and gives them up only when the whole file turns out to be another one.
/// </summary>
sealed class FileDownload(AssetBundleFileInfo file, ContentFolder folder, string url, TimeSpan patience)
{
    const int MostSpoiled = 3, MostIdle = 5;

    /// <summary>A try that brings less counts as none, or a trickle would never end.</summary>
    const long LeastBytes = 4096;

    WebRequest? request;
    long begun;

    internal AssetBundleFileInfo File => file;

    /// <summary>Requests that wait for it.</summary>
    internal int Users { get; set; }

    internal Routine? Routine { get; set; }
    internal bool IsDone { get; private set; }
    internal DownloadFault Fault { get; private set; }
    internal string? Error { get; private set; }

    /// <summary>Bytes of it that are on this device.</summary>
    internal long Loaded => request is { Done: false } ? request.Stored : begun;

    internal void Abort() => request?.Dispose();

    internal IEnumerator Run()
    {
        int spoiled = 0, idle = 0;
        // Somebody else may have fetched it while this one waited its turn.
        if (folder.Find(file) is not null)
        {
            begun = (long)file.size;
            End(DownloadFault.None, null);
        }
        while (!IsDone)
        {
            begun = folder.Begun(file);
            if (begun < (long)file.size)
            {
                long before = begun;
                yield return Fetch();
                if (IsDone)
                    yield break;
                idle = begun - before >= LeastBytes || begun == (long)file.size ? 0 : idle + 1;
                if (idle == MostIdle)
                    End(request!.Result == FetchResult.Data ? DownloadFault.Disk : DownloadFault.Connection, request.Error);
                else if (idle > 0)
                    yield return new Wait(0.1f * (1 << idle));
                continue;
            }

            bool genuine = false;
            JobHandle proof = Jobs.For(1, 1, _ => genuine = begun == (long)file.size && folder.Prove(file));
            while (!proof.Done)
                yield return null;
            Do(genuine ? folder.Place : folder.Drop);
            if (genuine)
                End(DownloadFault.None, null);
            else if (++spoiled == MostSpoiled)
                End(DownloadFault.Forged, "it came altered again and again");
        }
    }

    IEnumerator Fetch()
    {
        bool isOdd = request is { Result: FetchResult.Protocol, Code: < 300 };
        request = Web.Resume(url, folder.Continue(file), (long)file.size);
        // A server whose ranges are odd is asked for the whole, and what is there already is passed over.
        (request.Patience, request.Whole) = (patience, isOdd);
        request.Send();
        yield return request;
        begun = request.Stored;
        if (request.Code == 404)
            End(DownloadFault.Gone, request.Error);
    }

    void Do(Action<AssetBundleFileInfo> change)
    {
        try
        {
            change(file);
        }
        catch (Exception e) when (ContentFolder.IsFault(e))
        {
            End(DownloadFault.Disk, e.Message);
        }
    }

    void End(DownloadFault fault, string? error)
    {
        if (IsDone)
            return;
        (IsDone, Fault, Error) = (true, fault, error);
    }
}
