/*
 * Opens a finished build from its output folder: the build info gives the digest that names the
 * list of files, and the list gives the names under which Read finds the rest.
 */
namespace LastCamp.ContentBuilder;

/// <summary>The files of the last build, as the game finds them.</summary>
sealed class PackagedBuild
{
    internal PackagedBuild(string output)
    {
        Root = Path.Combine(output, "Packaged");
        Folder = Path.Combine(Root, AssetBundleConst.platform);
        Info = new AssetBundleBuildInfo(File.ReadAllText(Path.Combine(Folder, AssetBundleConst.AssetBundleBuildInfo)));
        // Info must be read first; a missing file throws, so no half-read instance exists.
        List = File.ReadAllBytes(Path.Combine(Folder, AssetBundleFileManifest.NameOf(Info.configMD5!) + AssetBundleConst.PackagedExtension));
        Files = new AssetBundleFileManifest(List);
    }

    internal string Root { get; }
    internal string Folder { get; }
    internal AssetBundleBuildInfo Info { get; }
    internal byte[] List { get; }
    internal AssetBundleFileManifest Files { get; }

    internal byte[] Read(AssetBundleFileInfo file) => File.ReadAllBytes(Path.Combine(Folder, file.PackagedName));
}
