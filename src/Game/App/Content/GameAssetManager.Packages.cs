using System.Collections;

namespace LastCamp.Game.App;

public sealed partial class GameAssetManager
{
    // Kinds of network.
    const int Carrier = 1, Local = 2;

    DownloadDictionary_Serializable? downloadConfigData;

    /// <summary>Loads the list of what each map, outfit and gun is made of.</summary>
    public IEnumerator LoadDownloadConfigData()
    {
        const string Name = AssetBundleConst.DownloadDependencies;
        if (NeedDownload(Name))
            yield break;
        UnloadBundleInternal(Name, force: true);
        yield return LoadBundleInRoutine(Name, BundleLoadType.Singleton, clearOtherCacheVersion: true, retryNoCache: true);
        downloadConfigData = GetLoadedAssetBundle(Name)?.assetBundle?.Load<DownloadDictionary_Serializable>("Assets/DownloadDependencies.asset");
        if (downloadConfigData is null)
            DebugLog.LogError("The list of downloads can't be read: " + Name);
    }

    public List<string>? GetDownloadConfigData(int id, DownloadType type) => downloadConfigData?.GetResult(id, type);

    /// <summary>All bundles of an item that players fetch when they want it, or null.</summary>
    public string[]? GetTotalDependencies(int id, DownloadType type)
    {
        switch (type)
        {
            case DownloadType.Package:
                return DownloadManager.Instance?.GetTotal(id);
            case DownloadType.Expression when ExcelData.CharacterAction.Find(id) is { } emote:
                return [GetBundleNameByPath(emote.AnimPath)];
            case DownloadType.Expression:
                DebugLog.LogError("No row in the table CharacterAction for", id);
                return null;
        }
        if (downloadConfigData is null)
            DebugLog.LogError("The list of downloads isn't loaded yet");
        else if (GetDownloadConfigData(id, type) is { } bundles)
            return [.. bundles];
        else
            DebugLog.LogError("The list of downloads lacks", id, type);
        return null;
    }

    /// <summary>Those of them that this device lacks.</summary>
    public string[]? GetNotExistDependencies(int id, DownloadType type) => GetTotalDependencies(id, type) is { } all ? Array.FindAll(all, NeedDownload) : null;

    public bool NeedDownload(int id, DownloadType type) => GetNotExistDependencies(id, type) is { Length: > 0 };

    public ulong GetTotalSize(int id, DownloadType type) => SizeOf(id, type, isTotal: true);

    /// <summary>How many bytes of it are on this device.</summary>
    public ulong GetFileSize(int id, DownloadType type) => SizeOf(id, type, isTotal: false);

    /// <summary>Fetches what is missing of an item; scripts hear how far it is, and how it ended.</summary>
    public void Download(int id, DownloadType type)
    {
        if (GetNotExistDependencies(id, type) is not { Length: > 0 } missing || PatchManager.Instance is not { } patches || patches.FindDownload(id, type) is not null)
            return;
        ulong told = ulong.MaxValue;
        patches.Download(id, type, missing, OnUpdateProgress, OnComplete);

        void OnUpdateProgress(DownloadFileRequest request)
        {
            if (request.LoadedBytes == told)
                return;
            told = request.LoadedBytes;
            EventCenter.sendForLua(SystemEvent.ON_ASSET_DOWNLOADING, id, (double)told, (double)request.TotalBytes, request.Current?.fileName ?? "");
        }
    }

    /// <summary>Is this a connection on which a large download costs the player nothing?</summary>
    public static bool CanAutoDownload()
    {
        DebugLog.Log(Engine.App.Network switch { Local => "Connected by a local network", Carrier => "Connected by a mobile network", _ => "No network" });
        return Engine.App.Network == Local;
    }

    static ulong SizeOf(int id, DownloadType type, bool isTotal) =>
        Instance?.GetTotalDependencies(id, type) is { Length: > 0 } bundles ? PatchManager.Instance?.GetFileSize(bundles, isTotal) ?? 0 : 0;

    static void OnComplete(DownloadFileRequest request) =>
        EventCenter.sendForLua(SystemEvent.ON_ASSET_DOWNLOAD_COMPLETE, request.id, request.Fault == DownloadFault.None, request.Files.Count == 0, request.Error ?? "");
}
