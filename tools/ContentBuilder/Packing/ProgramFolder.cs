/*
 * Copies a finished build into the program's folder, without the bundles that players fetch on
 * demand. Fill takes the names of the bundles that everybody gets from DefaultList, which reads
 * them as JSON out of one zipped bundle of the same build.
 */
using System.IO.Compression;
using System.Text.Json;

namespace LastCamp.ContentBuilder;

/// <summary>The content that players get together with the program: all but what each fetches when he wants it.</summary>
static class ProgramFolder
{
    internal static void Fill(string folder, PackagedBuild build)
    {
        HashSet<string> everybodys = [AssetBundleConst.AssetBundleDefaultLists, .. DefaultList(build)];
        // The default list names bundles by fileName, but on disk they lie under PackagedName, so
        // the set holds the second form for the walk below. A file that the build's list doesn't
        // know is not in the set and gets copied.
        HashSet<string> onDemand = [.. build.Files.fileInfoDict.Values.Where(f => !everybodys.Contains(f.fileName)).Select(f => f.PackagedName)];
        foreach (string file in Directory.EnumerateFiles(build.Root, "*", SearchOption.AllDirectories).Where(f => !onDemand.Contains(Path.GetFileName(f))))
        {
            string copy = Path.Combine(folder, Path.GetRelativePath(build.Root, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy, overwrite: true);
        }
    }

    static IEnumerable<string> DefaultList(PackagedBuild build)
    {
        using var bundle = new ZipArchive(new MemoryStream(build.Read(build.Files.Find(AssetBundleConst.AssetBundleDefaultLists)!)));
        using Stream list = bundle.GetEntry(Packer.DefaultList)!.Open();
        // Read out in full here, because the archive and its stream close on return.
        return [.. JsonDocument.Parse(list).RootElement.GetProperty(nameof(AbNameList_Serializable.abNameList)).EnumerateArray().Select(name => name.GetString()!)];
    }
}
