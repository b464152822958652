using System.Collections;

namespace LastCamp.Game.App;

/// <summary>
/// Knows which content files there are, and for each one where the copy lies that the game should read: among the downloads or beside the
/// program. Brings the downloads up to date with a content server, and fetches more files when somebody needs them.
/// </summary>
public sealed partial class PatchManager : ComponentSingleton<PatchManager>
{
    readonly string packagedFolder = Path.Combine(Paths.Packaged, AssetBundleConst.AssetBundleFolderSigned);
    AssetBundleFileManifest manifest = new(), originManifest = new();
    string rootURL = "";
    bool mayUpdate;

    /// <summary>Names the content that is played: where two programs have the same digest, they have the same tables, maps and scripts.</summary>
    public string Digest => manifest.Digest;

    internal ContentFolder Folder { get; } = new(Paths.Writable);

    /// <summary>Finds out which content this device has, without any server.</summary>
    public IEnumerator Initialize(string webRoot)
    {
        StopAll();
        rootURL = $"{webRoot}/{AssetBundleConst.AssetBundleFolderSigned}/";
        manifest = originManifest = ReadPackaged();
        triedInVain.Clear();
        mayUpdate = GameSettings.Instance.isLoadRemoteAsset && Folder.Hold(alone: true);
        // While another program changes the downloads, the packaged content is played: that never changes.
        if (mayUpdate || Folder.Hold(alone: false))
            yield return ReadPlaced();
        NotePresent();
    }

    /// <summary>The downloads are as they shall be: from now on they are read, and other programs may read them too.</summary>
    public void Settle()
    {
        if (mayUpdate && !Folder.Hold(alone: false))
            manifest = originManifest;
        mayUpdate = false;
        NotePresent();
    }

    /// <summary>Where to read a content file; empty for one that no list names or that isn't on this device.</summary>
    public string GetSignedFileLocalURL(string fileName, bool isOrigin, bool errorLog)
    {
        if ((isOrigin ? originManifest : manifest).Find(fileName) is { } file)
            return (isOrigin ? null : Folder.Find(file)) ?? PackagedCopy(file) ?? "";
        if (errorLog)
            DebugLog.Log($"GetSignedFileLocalURL LogError --> {fileName} manifest count: {manifest.fileInfoDict.Count}");
        return "";
    }

    /// <summary>Are these bytes the ones that the file list promises?</summary>
    public bool IsGenuine(string fileName, byte[] bytes) => manifest.Find(fileName)?.sha256 == File_Utils.Sha256(bytes);

    /// <summary>The sound files by name, and where each lies.</summary>
    public IEnumerable<(string Name, string Path)> SoundFiles() =>
        manifest.fileInfoDict.Values.Where(static file => file.IsBank).Select(file => (file.fileName, CopyOf(file) ?? "")).Where(static file => file.Item2.Length > 0);

    /// <summary>Deletes all downloads, for a player whose game is broken. The game has to start anew after that.</summary>
    public void DeleteAllDownloadedFile()
    {
        StopAll();
        if (Folder.Hold(alone: true))
            Folder.KeepOnly(new HashSet<string>());
        else
            DebugLog.LogWarning("Another game reads the downloads, so they stay.");
        Folder.Hold(alone: false);
    }

    protected override void OnDispose()
    {
        StopAll();
        Folder.Release();
    }

    string? CopyOf(AssetBundleFileInfo file) => Folder.Find(file) ?? PackagedCopy(file);

    string? PackagedCopy(AssetBundleFileInfo file)
    {
        string path = Path.Combine(packagedFolder, file.PackagedName);
        return File.Exists(path) ? path : null;
    }

    AssetBundleFileManifest ReadPackaged()
    {
        string info = Path.Combine(packagedFolder, AssetBundleConst.AssetBundleBuildInfo);
        try
        {
            string? digest = new AssetBundleBuildInfo(File.ReadAllText(info)).configMD5;
            return new AssetBundleFileManifest(File.ReadAllBytes(Path.Combine(packagedFolder, AssetBundleFileManifest.NameOf(digest ?? "") + AssetBundleConst.PackagedExtension)));
        }
        catch (Exception e) when (ContentFolder.IsFault(e))
        {
            DebugLog.LogWarning("local build info not exists", e.Message);
            return new AssetBundleFileManifest();
        }
    }

    /// <summary>Takes the downloaded list, if it is genuine and everything is there that every player needs.</summary>
    IEnumerator ReadPlaced()
    {
        if (Folder.Read(PlacedList) is not { } list)
            yield break;
        var placed = new AssetBundleFileManifest(list);
        if (!IsSigned(list, Folder.Read(AssetBundleFileManifest.SignatureNameOf(placed.Digest))))
        {
            DebugLog.LogWarning("The downloaded content is not signed with the key of the settings: the packaged one is played.");
            yield break;
        }

        AssetBundleFileInfo[] files = [.. placed.fileInfoDict.Values];
        JobHandle check = Jobs.For(files.Length, 1, i => Folder.RemoveAltered(files[i]));
        while (!check.Done)
            yield return null;
        yield return ReadDefaultList(placed);
        if (MissingOf(placed) is [var first, ..])
            DebugLog.LogWarning("A download is missing or was altered, so the packaged content is played:", first.fileName);
        else
            manifest = placed;
    }

    /// <summary>The list that an update places belongs to the packaged build: a new program never reads that of an old one.</summary>
    string PlacedList => AssetBundleFileManifest.NameOf(originManifest.Digest);

    static bool IsSigned(byte[] list, byte[]? signature) =>
        signature is not null && ContentSignature.Holds(list, signature, GameSettings.Instance.contentKey);

    /// <summary>Lets the assets know which files of a build every player needs.</summary>
    IEnumerator ReadDefaultList(AssetBundleFileManifest build)
    {
        if (build.Find(AssetBundleConst.AssetBundleDefaultLists) is not { } list || CopyOf(list) is null)
            yield break;
        AssetBundleFileManifest played = manifest;
        manifest = build;
        yield return GameAssetManager.Instance!.LoadDefaultList();
        manifest = played;
    }

    /// <summary>What every player needs of a build and this device lacks.</summary>
    List<AssetBundleFileInfo> MissingOf(AssetBundleFileManifest build) =>
        [.. build.fileInfoDict.Values.Where(file => GameAssetManager.Instance!.IsDefaultAB(file.fileName) && CopyOf(file) is null)];

    void NotePresent()
    {
        GameAssetManager.Instance?.SetDownloaded(manifest.fileInfoDict.Values.Where(file => CopyOf(file) is not null).Select(static file => file.fileName));
    }
}
