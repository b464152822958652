namespace LastCamp.Game.App;

/// <summary>Where packaged content lies, for tools beside the game.</summary>
public static class AssetBundleHelper
{
    const string BuildInfoFileName = "build_info.txt";

    public static string GetPackagedContentBundlePath(string platform, bool signed) => Path.Combine(Paths.Packaged, signed ? platform : platform + "noSign");
    public static string GetPackagedContentBuildInfoPath() => Path.Combine(Paths.Packaged, BuildInfoFileName);
}
