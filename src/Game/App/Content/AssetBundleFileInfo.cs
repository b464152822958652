using System.Globalization;

namespace LastCamp.Game.App;

/// <summary>One content file: its name, the digest of its bytes and its size. On disk the digest is part of the name.</summary>
public sealed class AssetBundleFileInfo
{
    public const char FileNameSplit = '-';
    public const char PropertSeparator = '|';

    public AssetBundleFileInfo(string fileName, string md5, ulong size) => Initialize(fileName, md5, size);

    public string fileName { get; private set; } = "";
    public string md5 { get; private set; } = "";
    public ulong size { get; private set; }
    public string signedFileName { get; private set; } = "";

    public bool IsBank => Path.GetExtension(fileName) is AssetBundleConst.SoundBankExtension or AssetBundleConst.SoundPackExtension;

    /// <summary>The name in the writable folder and on the server: sound banks keep their plain one, by which the sound finds them.</summary>
    public string StoredName => IsBank ? fileName : signedFileName;

    public void Initialize(string name, string digest, ulong length)
    {
        fileName = name;
        md5 = digest;
        size = length;
        signedFileName = GetSignedFileName(name, digest);
    }

    /// <summary>Reads "name|digest|size"; names become paths, so those that could lead elsewhere are refused.</summary>
    public static bool TryParse(string line, out AssetBundleFileInfo? info, out string problem)
    {
        info = null;
        string[] parts = line.Split(PropertSeparator);
        problem = parts.Length < 3 || parts[0].Length == 0 ? "文件名为空:"
            : !IsSafeName(parts[0]) || !IsSafeName(parts[1]) ? "The file list names a file that is not allowed:"
            : !ulong.TryParse(parts[2], NumberStyles.None, CultureInfo.InvariantCulture, out ulong length) ? "The file list gives no size:"
            : Make(parts, length, out info);
        return info is not null;
    }

    public static string GetSignedFileName(string fileName, string? sign) =>
        $"{Path.GetFileNameWithoutExtension(fileName)}{FileNameSplit}{sign}{Path.GetExtension(fileName)}";

    public static string GetUnsignedFileName(string name) =>
        Path.GetFileNameWithoutExtension(name).Split(FileNameSplit)[0] + Path.GetExtension(name);

    public static bool IsConfigFile(string fileName) => fileName == AssetBundleConst.AssetBundleFiles;

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{fileName}|{md5}|{size}");

    static string Make(string[] parts, ulong length, out AssetBundleFileInfo info)
    {
        info = new AssetBundleFileInfo(parts[0], parts[1], length);
        return "";
    }

    static bool IsSafeName(string name) =>
        !name.AsSpan().ContainsAny(@"/\:*?-") && !name.Contains("..", StringComparison.Ordinal) && !name.Contains('\0');
}
