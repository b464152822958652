using System.Xml;

namespace LastCamp.Game.Core;

public static partial class Extensions
{
    public static bool Contains(this XmlNode node, string attribute) => node.Attributes?[attribute] is not null;

    /// <summary>Copies a folder with all below it; files that are there are replaced.</summary>
    public static void CopyDirectory(string source, string destination) => File_Utils.CopyDirectory(source, destination, overwriteexisting: true);

    /// <summary>Copies the files that lie directly in a folder.</summary>
    public static void CopyFile(string directory, string destination)
    {
        foreach (string file in Directory.GetFiles(directory))
            File.Copy(file, Path.Combine(destination, Path.GetFileName(file)), overwrite: true);
    }

    /// <summary>Names a file of the program's own folder as authors do.</summary>
    public static string PathToAssetPath(string path) => "Assets" + path.Replace(Paths.AppData, "").Replace('\\', '/');
}
