using System.Collections;

namespace LastCamp.Game.App;

public sealed partial class PatchManager
{
    const int MaxLoadingFileCount = 5;

    readonly List<DownloadFileRequest> requests = [];
    readonly Dictionary<string, FileDownload> transfers = [];
    readonly HashSet<string> triedInVain = [];

    /// <summary>How long a server may stay silent before the next try.</summary>
    internal TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(15);

    /// <summary>
    /// Fetches those of some files that this device lacks. The request tells how far it is and how it ended; both callbacks get it, the first
    /// one in every frame.
    /// </summary>
    public DownloadFileRequest Download(int id, DownloadType type, IEnumerable<string> names,
        Action<DownloadFileRequest>? onUpdateProgress = null, Action<DownloadFileRequest>? onComplete = null) =>
        Download(id, type, names.Select(manifest.Find).OfType<AssetBundleFileInfo>().Where(file => CopyOf(file) is null), onUpdateProgress, onComplete);

    /// <summary>Fetches a file that somebody is about to read, where a content server is set and no earlier try has failed.</summary>
    internal IEnumerator FetchMissing(string fileName)
    {
        if (!GameSettings.Instance.isLoadRemoteAsset || GameSettings.IsServerPort || manifest.Find(fileName) is not { } file || !triedInVain.Add(fileName))
            yield break;
        DebugLog.LogWarning("Must be downloaded first:", fileName);
        DownloadFileRequest request = Download(0, DownloadType.Package, [file], null, null);
        while (!request.IsDone)
            yield return null;
        if (request.Fault == DownloadFault.None)
            triedInVain.Remove(fileName);
    }

    /// <summary>Ends a download; what has arrived stays for the next one.</summary>
    public void StopDownload(int id, DownloadType type)
    {
        if (FindDownload(id, type) is { } request)
            Stop(request);
    }

    public void StopAll()
    {
        while (requests is [.., var last])
            Stop(last);
    }

    /// <summary>A link has broken: all downloads end, and whoever waits for them hears it.</summary>
    public void BreakOff()
    {
        DownloadFileRequest[] broken = [.. requests];
        StopAll();
        foreach (DownloadFileRequest request in broken)
        {
            DebugLog.LogWarning("A download ends with a link to a battle:", request.type, request.id);
            request.Ended?.Invoke(request);
        }
    }

    public DownloadFileRequest? FindDownload(int id, DownloadType type) => requests.Find(request => request.id == id && request.type == type);

    /// <summary>The size of some files, or how much of them is on this device.</summary>
    public ulong GetFileSize(IEnumerable<string> names, bool isTotal)
    {
        ulong sum = 0;
        foreach (AssetBundleFileInfo file in names.Select(manifest.Find).OfType<AssetBundleFileInfo>())
            sum += isTotal || CopyOf(file) is not null ? file.size : Math.Min(file.size, (ulong)Folder.Begun(file));
        return sum;
    }

    DownloadFileRequest Download(int id, DownloadType type, IEnumerable<AssetBundleFileInfo> files,
        Action<DownloadFileRequest>? onUpdateProgress, Action<DownloadFileRequest>? onComplete)
    {
        var request = new DownloadFileRequest(id, type, [.. files]) { Ended = onComplete };
        requests.Add(request);
        request.Routine = StartRoutine(DownloadInRoutine(request, onUpdateProgress));
        return request;
    }

    IEnumerator DownloadInRoutine(DownloadFileRequest request, Action<DownloadFileRequest>? onUpdateProgress)
    {
        while (request.Failed is null && request.CurCount < request.Files.Count)
        {
            while (request.Transfers.Count < request.Files.Count && Join(request.Files[request.Transfers.Count]) is { } transfer)
                request.Transfers.Add(transfer);
            onUpdateProgress?.Invoke(request);
            yield return null;
        }
        if (request.Error is { } error)
            DebugLog.LogWarning("The download failed:", error);
        Release(request);
        request.Ended?.Invoke(request);
    }

    /// <summary>A file that several want is fetched once. None while enough others are on their way.</summary>
    FileDownload? Join(AssetBundleFileInfo file)
    {
        if (!transfers.TryGetValue(file.signedFileName, out FileDownload? transfer))
        {
            if (transfers.Count >= MaxLoadingFileCount)
                return null;
            transfer = transfers[file.signedFileName] = new FileDownload(file, Folder, rootURL + file.signedFileName, Patience);
            transfer.Routine = StartRoutine(Run(transfer));
        }
        transfer.Users++;
        return transfer;
    }

    IEnumerator Run(FileDownload transfer)
    {
        yield return transfer.Run();
        transfers.Remove(transfer.File.signedFileName);
        if (transfer.Fault == DownloadFault.None)
            GameAssetManager.Instance?.AddDownloadedABName(transfer.File.fileName);
    }

    void Stop(DownloadFileRequest request)
    {
        StopRoutine(request.Routine);
        Release(request);
    }

    /// <summary>Ends a request, and those of its transfers that nobody else waits for.</summary>
    void Release(DownloadFileRequest request)
    {
        request.IsDone = true;
        requests.Remove(request);
        foreach (FileDownload transfer in request.Transfers)
        {
            if (--transfer.Users > 0 || transfer.IsDone)
                continue;
            StopRoutine(transfer.Routine);
            transfer.Abort();
            transfers.Remove(transfer.File.signedFileName);
        }
    }
}
