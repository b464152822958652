using System.Collections;

namespace LastCamp.Game.App;

/// <summary>Knows which content files there are, and for each one where the copy lies that the game should read.</summary>
public sealed partial class PatchManager : ComponentSingleton<PatchManager>
{
    readonly AssetBundleFileManifest manifest = new();
    readonly AssetBundleFileManifest originManifest = new();
    string writableDataPath = "", writableDataURL = "", packagedContentPath = "", packagedContentURL = "", downloadPath = "";
    string? rootURL;
    AssetBundleBuildInfo? buildInfo;

    /// <summary>What the content consists of now.</summary>
    public IReadOnlyCollection<AssetBundleFileInfo> Files => manifest.fileInfoDict.Values;

    public static string GetWritableData() => Instance?.writableDataPath ?? "";
    public static string GetPackagedContentPath() => Instance?.packagedContentPath ?? "";
    public static string GetWritableDataURL() => Paths.Writable;

    protected override void OnCreate()
    {
        writableDataPath = Path.Combine(Paths.Writable, AssetBundleConst.platform);
        writableDataURL = Path.Combine(GetWritableDataURL(), AssetBundleConst.platform);
        packagedContentPath = Path.Combine(Paths.Packaged, AssetBundleConst.platform);
        packagedContentURL = $"{FileEx.GetPackagedContentURL()}/{AssetBundleConst.platform}";
        downloadPath = Path.Combine(Paths.Writable, AssetBundleConst.AssetBundleTempFolder);
        File_Utils.CreateDirectory(writableDataPath);
        File_Utils.CreateDirectory(downloadPath);
    }

    /// <summary>Reads what the program was packaged with, and the list of content files that holds now.</summary>
    public IEnumerator Initialize(string webRoot)
    {
        rootURL = $"{webRoot}/{AssetBundleConst.AssetBundleFolderSigned}/";
        yield return LoadBuildInfo();
        yield return LoadManifest(manifest, AssetBundleConst.AssetBundleFiles, isOrigin: false);
        if (GameSettings.Instance.isLoadRemoteAsset)
            yield return LoadManifest(originManifest, AssetBundleConst.AssetBundleFiles, isOrigin: true);
    }

    /// <summary>
    /// Where to read a content file: the downloaded copy, else the packaged one while it is current, else the content server.
    /// Empty for a file that no list names.
    /// </summary>
    public string GetSignedFileLocalURL(string fileName, bool isOrigin, bool errorLog)
    {
        if (AssetBundleFileInfo.IsConfigFile(fileName))
            return ConfigFileURL(isOrigin);

        if (Listed(fileName) is not { } file)
        {
            if (errorLog)
                DebugLog.Log($"GetSignedFileLocalURL LogError --> {fileName} manifest count: {manifest.fileInfoDict.Count}");
            return "";
        }

        if (!isOrigin && File.Exists(Path.Combine(writableDataPath, file.StoredName)))
            return Path.Combine(writableDataURL, file.StoredName);
        bool isCurrent = originManifest.fileInfoDict.GetValueOrDefault(fileName)?.signedFileName == file.signedFileName;
        return isCurrent || !GameSettings.Instance.isLoadRemoteAsset ? PackagedURL(file) : rootURL + file.StoredName;
    }

    /// <summary>Are these bytes the ones that the file list promises?</summary>
    public bool IsGenuine(string fileName, byte[] bytes) => Listed(fileName)?.md5 == File_Utils.ShortMD5(bytes);

    /// <summary>Is this the address of the copy that came with the program?</summary>
    public bool IsPackaged(string fileName, string url) => Listed(fileName) is { } file && url == PackagedURL(file);

    AssetBundleFileInfo? Listed(string fileName) => manifest.fileInfoDict.GetValueOrDefault(fileName) ?? originManifest.fileInfoDict.GetValueOrDefault(fileName);

    string PackagedURL(AssetBundleFileInfo file) => $"{packagedContentURL}/{file.StoredName}{(file.IsBank ? "" : AssetBundleConst.PackagedExtension)}";

    /// <summary>The file list under the packaged build's digest, as the program brings it.</summary>
    string PackagedListName => AssetBundleFileInfo.GetSignedFileName(AssetBundleConst.AssetBundleFiles, buildInfo?.configMD5);

    /// <summary>The downloaded list carries the build's time stamp, so that a new program never reads the list of an old one.</summary>
    string DownloadedListName => AssetBundleFileInfo.GetSignedFileName(AssetBundleConst.AssetBundleFiles, buildInfo?.timestamp);

    string ConfigFileURL(bool isOrigin) =>
        !isOrigin && File.Exists(Path.Combine(writableDataPath, DownloadedListName))
            ? Path.Combine(writableDataURL, DownloadedListName)
            : $"{packagedContentURL}/{PackagedListName}{AssetBundleConst.PackagedExtension}";

    IEnumerator LoadBuildInfo()
    {
        if (buildInfo is not null)
            yield break;
        string url = $"{packagedContentURL}/{AssetBundleConst.AssetBundleBuildInfo}";
        DebugLog.Log("Load local build info:", url);
        using WebRequest request = Web.Get(url);
        request.Send();
        yield return request;
        if (request.Result != FetchResult.Ok)
            DebugLog.LogWarning("local build info not exists", url);
        buildInfo = new AssetBundleBuildInfo(TextOf(request));
    }

    IEnumerator LoadManifest(AssetBundleFileManifest into, string fileName, bool isOrigin)
    {
        if (isOrigin && into.fileInfoDict.Count > 0)
            yield break;
        string url = GetSignedFileLocalURL(fileName, isOrigin, errorLog: true);
        DebugLog.Log($"isOrigin: {isOrigin} LoadManifest: {url}");
        using WebRequest request = Web.Get(url);
        request.Send();
        yield return request;
        if (request.Result == FetchResult.Ok)
            into.Initialize(TextOf(request), isOrigin);
        else
            DebugLog.LogError($"{isOrigin} LoadManifest: {url} {request.Error}");
    }

    static string TextOf(WebRequest request) => request.Result == FetchResult.Ok ? System.Text.Encoding.UTF8.GetString(request.Data) : "";
}
