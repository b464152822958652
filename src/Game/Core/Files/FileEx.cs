using System.Text;

namespace LastCamp.Game.Core;

/// <summary>Reads and writes whole files. A write makes the folder it needs, and a failed one is logged and ends nothing.</summary>
public static class FileEx
{
    public static string ReadAllText(string path) => File.ReadAllText(path);
    public static byte[] ReadAllBytes(string path) => File.ReadAllBytes(path);

    public static void WriteAllText(string path, string text, Encoding? encoding = null) =>
        Write(path, p => File.WriteAllText(p, text, encoding ?? new UTF8Encoding(encoderShouldEmitUTF8Identifier: false)));

    public static void WriteAllBytes(string path, byte[] bytes) => Write(path, p => File.WriteAllBytes(p, bytes));

    public static void Write(string path, Action<string> write)
    {
        try
        {
            if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
                EnsureDirectoryExist(folder);
            write(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(Level.Error, e.Message);
        }
    }

    /// <summary>Opens a new file that nobody else on this machine can read.</summary>
    public static FileStream CreatePrivate(string path, FileMode mode = FileMode.Create)
    {
        var options = new FileStreamOptions { Mode = mode, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new FileStream(path, options);
    }

    public static void EnsureDirectoryExist(string path) => Directory.CreateDirectory(path);

    /// <summary>When the file was written last; now, when there is none.</summary>
    public static DateTime GetLastWriteTime(string path) => File.Exists(path) ? File.GetLastWriteTime(path) : GameUtils.Now;

    /// <summary>The packaged content as an address.</summary>
    public static string GetPackagedContentURL() => new Uri(Path.GetFullPath(Paths.Packaged)).AbsoluteUri.TrimEnd('/');
}
