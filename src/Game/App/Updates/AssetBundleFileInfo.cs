using System.Globalization;

namespace LastCamp.Game.App;

/// <summary>One content file: its name, its digests and its size. On disk the short digest is part of the name, so that versions lie side by side.</summary>
public sealed class AssetBundleFileInfo(string fileName, string md5, ulong size, string sha256)
{
    public const char FileNameSplit = '-';
    public const char PropertSeparator = '|';

    const int Sha256Digits = 64;

    public string fileName { get; } = fileName;
    public string md5 { get; } = md5;
    public ulong size { get; } = size;

    /// <summary>The whole digest; the list is signed, so it proves the file.</summary>
    public string sha256 { get; } = sha256;

    /// <summary>The name on the content server and among the downloads.</summary>
    public string signedFileName { get; } = GetSignedFileName(fileName, md5);

    /// <summary>The name of the copy that comes with the program.</summary>
    public string PackagedName => signedFileName + AssetBundleConst.PackagedExtension;

    public bool IsBank => Path.GetExtension(fileName) is AssetBundleConst.SoundBankExtension or AssetBundleConst.SoundPackExtension;

    /// <summary>Describes a file by its bytes.</summary>
    public static AssetBundleFileInfo Of(string fileName, byte[] bytes) =>
        new(fileName, File_Utils.ShortMD5(bytes), (ulong)bytes.Length, File_Utils.Sha256(bytes));

    /// <summary>Reads "name|digest|size|whole digest"; names become paths, so those that could lead elsewhere are refused.</summary>
    public static bool TryParse(string line, out AssetBundleFileInfo? info, out string problem)
    {
        info = null;
        string[] parts = line.Split(PropertSeparator);
        problem = parts.Length < 3 || parts[0].Length == 0 ? "The file list has a line without a name:"
            : !IsSafeName(parts[0]) || !IsSafeName(parts[1]) ? "The file list names a file that is not allowed:"
            : !ulong.TryParse(parts[2], NumberStyles.None, CultureInfo.InvariantCulture, out ulong length) ? "The file list gives no size:"
            : parts.Length < 4 || parts[3].Length != Sha256Digits ? "The file list gives no whole digest:"
            : Make(parts, length, out info);
        return info is not null;
    }

    public static string GetSignedFileName(string fileName, string? sign) =>
        $"{Path.GetFileNameWithoutExtension(fileName)}{FileNameSplit}{sign}{Path.GetExtension(fileName)}";

    public static string GetUnsignedFileName(string name) =>
        Path.GetFileNameWithoutExtension(name).Split(FileNameSplit)[0] + Path.GetExtension(name);

    public static bool IsConfigFile(string fileName) => fileName == AssetBundleConst.AssetBundleFiles;

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{fileName}|{md5}|{size}|{sha256}");

    static string Make(string[] parts, ulong length, out AssetBundleFileInfo info)
    {
        info = new AssetBundleFileInfo(parts[0], parts[1], length, parts[3]);
        return "";
    }

    static bool IsSafeName(string name) =>
        !name.AsSpan().ContainsAny(@"/\:*?-") && !name.Contains("..", StringComparison.Ordinal) && !name.Contains('\0');
}
