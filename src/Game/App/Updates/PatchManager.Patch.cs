using System.Collections;
using System.Text;

namespace LastCamp.Game.App;

public sealed partial class PatchManager
{
    const int LongestList = 4 << 20, LongestSignature = 1 << 10;

    Patch? patch;

    /// <summary>The server has a build that this device should get.</summary>
    public bool needUpDownloadWeb => patch is not null;

    /// <summary>Why the last step of an update came to nothing.</summary>
    public DownloadFault PatchFault { get; private set; }

    /// <summary>How many bytes the update has still to fetch.</summary>
    public ulong PatchBytes => patch?.Files.Aggregate(0ul, (sum, file) => sum + file.size - Math.Min(file.size, (ulong)Folder.Begun(file))) ?? 0;

    public ulong FreeBytes => (ulong)Folder.Free;

    /// <summary>Finds out what this device lacks of a build of the content server. The content that is played stays as it is.</summary>
    public IEnumerator InitializePatch(AssetBundleBuildInfo remote)
    {
        (patch, PatchFault) = (null, DownloadFault.None);
        if (!mayUpdate || string.IsNullOrEmpty(remote.configMD5))
            yield break;
        if (remote.configMD5 == Digest)
        {
            Sweep();
            yield break;
        }

        using WebRequest list = Small(AssetBundleFileManifest.NameOf(remote.configMD5), LongestList);
        using WebRequest signature = Small(AssetBundleFileManifest.SignatureNameOf(remote.configMD5), LongestSignature);
        yield return list;
        yield return signature;
        if (list.Result != FetchResult.Ok || signature.Result != FetchResult.Ok)
        {
            Fail(list.Code == 404 ? DownloadFault.Gone : DownloadFault.Connection, $"{list.Url}: {list.Error}{signature.Error}");
            yield break;
        }
        var next = new AssetBundleFileManifest(list.Data);
        if (next.Digest != remote.configMD5 || !IsSigned(list.Data, signature.Data) || next.Find(AssetBundleConst.AssetBundleDefaultLists) is not { } defaults)
        {
            Fail(DownloadFault.Forged, $"{list.Url} is not signed with the key of the settings");
            yield break;
        }

        // The list of what everybody needs comes first. It harms nothing among the downloads, since the list in force doesn't name it.
        yield return Fetch([defaults], null);
        if (PatchFault != DownloadFault.None)
            yield break;
        yield return ReadDefaultList(next);
        patch = new Patch(next, list.Data, signature.Data, MissingOf(next));
    }

    /// <summary>Fetches what is missing, and then makes the new build the one that is played. Until that moment nothing of the old one is touched.</summary>
    public IEnumerator UpdatePatch(Action<DownloadFileRequest>? onUpdateProgress)
    {
        PatchFault = DownloadFault.None;
        if (patch is null)
            yield break;
        if (PatchBytes > FreeBytes)
        {
            Fail(DownloadFault.Disk, "there is no room for it");
            yield break;
        }
        yield return Fetch(patch.Files, onUpdateProgress);
        if (PatchFault != DownloadFault.None)
            yield break;
        try
        {
            Folder.Write(AssetBundleFileManifest.SignatureNameOf(patch.Build.Digest), patch.Signature);
            // Its last step, a rename, is the whole update.
            Folder.Write(PlacedList, patch.List);
        }
        catch (Exception e) when (ContentFolder.IsFault(e))
        {
            Fail(DownloadFault.Disk, e.Message);
            yield break;
        }
        manifest = patch.Build;
        patch = null;
        Sweep();
    }

    /// <summary>Gets the newest build of the server, whatever version it is for, without asking anybody. Developers try out maps with it.</summary>
    public IEnumerator TakeNewest()
    {
        using WebRequest newest = Small(AssetBundleConst.AssetBundleBuildInfo, LongestSignature);
        yield return newest;
        if (newest.Result == FetchResult.Ok)
            yield return InitializePatch(new AssetBundleBuildInfo(Encoding.UTF8.GetString(newest.Data)));
        yield return UpdatePatch(null);
        Settle();
    }

    IEnumerator Fetch(List<AssetBundleFileInfo> files, Action<DownloadFileRequest>? onUpdateProgress)
    {
        DownloadFileRequest request = Download(0, DownloadType.Package, files.Where(file => CopyOf(file) is null), onUpdateProgress, null);
        while (!request.IsDone)
            yield return null;
        PatchFault = request.Fault;
    }

    WebRequest Small(string name, long limit)
    {
        WebRequest request = Web.Get(rootURL + name);
        (request.Patience, request.Limit) = (Patience, limit);
        request.Send();
        return request;
    }

    void Fail(DownloadFault fault, string error)
    {
        PatchFault = fault;
        DebugLog.LogWarning("The content can't be brought up to date:", error);
    }

    /// <summary>
    /// Deletes what the content in force has no use for. Never before it is the server's: such files may belong to an update that goes on later.
    /// </summary>
    void Sweep()
    {
        HashSet<string> used = [.. manifest.fileInfoDict.Values.Select(static file => file.signedFileName)];
        if (manifest != originManifest)
            used.UnionWith([PlacedList, AssetBundleFileManifest.SignatureNameOf(Digest)]);
        Folder.KeepOnly(used);
    }

    /// <summary>A build on its way to this device, and those of its files that have to be fetched.</summary>
    sealed record Patch(AssetBundleFileManifest Build, byte[] List, byte[] Signature, List<AssetBundleFileInfo> Files);
}
