namespace LastCamp.Game.Script;

public static partial class GameLuaManager
{
    /// <summary>Makes the download packages; comes after the scripts have told what the player owns.</summary>
    public static void InitDownloadAssets() => DownloadManager.Instance?.Init();

    /// <summary>Are parts of a map, gun, outfit, emote or package missing on this device?</summary>
    public static bool NeedDownload(int id, DownloadType type) => GameAssetManager.Instance?.NeedDownload(id, type) == true;

    /// <summary>How many bytes it has.</summary>
    public static double GetTotalSize(int id, DownloadType type) => GameAssetManager.Instance?.GetTotalSize(id, type) ?? 0;

    /// <summary>How many of them are on this device.</summary>
    public static double GetFileSize(int id, DownloadType type) => GameAssetManager.Instance?.GetFileSize(id, type) ?? 0;

    /// <summary>Is this a connection on which a large download costs the player nothing?</summary>
    public static bool CanAutoDownload() => GameAssetManager.CanAutoDownload();

    /// <summary>Fetches what is missing, in the background: "ON_ASSET_DOWNLOADING" and "ON_ASSET_DOWNLOAD_COMPLETE" tell of it.</summary>
    public static void Download(int id, DownloadType type) => GameAssetManager.Instance?.Download(id, type);

    /// <summary>Ends a download without a word. What has arrived is kept for the next one.</summary>
    public static void StopDownload(int id, DownloadType type) => PatchManager.Instance?.StopDownload(id, type);

    public static bool IsDownloading(int id, DownloadType type) => PatchManager.Instance?.FindDownload(id, type) is not null;

    public static void OnDisconnected() => PatchManager.Instance?.BreakOff();

    /// <summary>Deletes all downloads of a game that is broken. It has to start anew then.</summary>
    public static void FixRestart() => PatchManager.Instance?.DeleteAllDownloadedFile();
}
