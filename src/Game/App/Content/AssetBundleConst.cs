namespace LastCamp.Game.App;

/// <summary>The names of content folders and of the files that describe a content build.</summary>
public static class AssetBundleConst
{
    /// <summary>The folder name is the same on every system.</summary>
    public const string platform = "Android";

    public const string AssetBundleFolderSigned = platform;

    /// <summary>Also the name of the bundle that holds the manifest.</summary>
    public const string AssetBundleFolder = platform + "noSign";

    public const string AssetBundleTempFolder = "assetbundlestemp";
    public const string AssetBundleFiles = "assetbundlefiles";
    public const string AssetBundleDefaultLists = "defaultdownloadlist";
    public const string AssetBundleBuildInfo = "assetbundlebuildinfo";
    public const string VersionList = "__VersionList.json";
    public const string DownloadDependencies = "downloaddependencies";
    public const string LuaBundle = "gamelua";
    public const string BindingLuaBundle = "lua";
    public const string SoundBankExtension = ".bnk";
    public const string SoundPackExtension = ".clips";
    public const string SignatureExtension = ".sig";
    public const string PackagedExtension = ".dat";
}
