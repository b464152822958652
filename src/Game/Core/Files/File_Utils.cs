using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace LastCamp.Game.Core;

/// <summary>Digests of texts and files, and file work that forgives what is already there or already gone.</summary>
public static class File_Utils
{
    public static string md5(string text) => Hex(MD5.HashData(Encoding.UTF8.GetBytes(text)));
    public static string sha256(string text) => Hex(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>The digest of some bytes; nothing when there is no buffer, while an empty one has a digest, too.</summary>
    public static string md5buff(byte[]? bytes)
    {
        if (bytes is not null)
            return Hex(MD5.HashData(bytes));
        Log.Write(Level.Info, "md5file() fail, error:there is no buffer");
        return "";
    }

    public static string GetFileMD5(string path)
    {
        using FileStream file = OpenShared(path);
        return Hex(MD5.HashData(file));
    }

    /// <summary>The digest of a file, or nothing when it can't be read.</summary>
    public static string md5file(string path) => Try(path, GetFileMD5, nameof(md5file));

    public static string sha256File(string path) => Try(path, static p =>
    {
        using FileStream file = OpenShared(p);
        return Hex(SHA256.HashData(file));
    }, nameof(sha256File));

    /// <summary>The digest of a file; shortened, it is the sign that content files carry in their names.</summary>
    public static string MD5File(string path, bool shorten)
    {
        try
        {
            return shorten ? Shorten(GetFileMD5(path)) : GetFileMD5(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new IOException("md5 file fail, error:" + e.Message, e);
        }
    }

    public static string Sha256(byte[] bytes) => Hex(SHA256.HashData(bytes));
    public static string Sha256(Stream file) => Hex(SHA256.HashData(file));

    /// <summary>The sign of some bytes.</summary>
    public static string ShortMD5(byte[] bytes) => Shorten(md5buff(bytes));

    /// <summary>Moves a file onto another one, or into a folder that is made for it.</summary>
    public static void MoveFileSafely(string source, string destination)
    {
        if (!File.Exists(source))
        {
            DebugLog.Log("There is no such file to move: " + source);
            return;
        }
        if (Path.GetDirectoryName(destination) is { Length: > 0 } folder)
            Directory.CreateDirectory(folder);
        File.Move(source, destination, overwrite: true);
    }

    public static void DeleteFileSafely(string path)
    {
        if (File.Exists(path))
            File.Delete(path);
    }

    public static void CreateDirectorySafely(string path) => Directory.CreateDirectory(path);
    public static void CreateDir(string path) => Directory.CreateDirectory(path.Replace('\\', '/'));

    public static void CreateDirectory(string path)
    {
        try
        {
            Directory.CreateDirectory(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(Level.Error, $"The folder {path} can't be made: {e.Message}");
        }
    }

    /// <summary>An empty folder, whatever was there before.</summary>
    public static void CreateNewDirectory(string path)
    {
        if (Directory.Exists(path))
            Directory.Delete(path, recursive: true);
        Directory.CreateDirectory(path);
    }

    /// <summary>The folder part of a path, with either separator.</summary>
    public static string GetPathDir(string path)
    {
        string unified = path.Replace('\\', '/');
        int slash = unified.LastIndexOf('/');
        return slash < 0 ? path : unified[..slash];
    }

    /// <summary>Deletes a folder with all in it, also what is read only.</summary>
    public static void DeleteDirectory(string path)
    {
        if (!Directory.Exists(path))
            return;
        foreach (string file in Directory.GetFiles(path, "*", SearchOption.AllDirectories))
            File.SetAttributes(file, FileAttributes.Normal);
        Directory.Delete(path, recursive: true);
    }

    public static void ClearDirectory(string path)
    {
        if (!Directory.Exists(path))
            return;
        foreach (string file in Directory.GetFiles(path))
            File.Delete(file);
        foreach (string folder in Directory.GetDirectories(path))
            Directory.Delete(folder, recursive: true);
    }

    /// <summary>Deletes a folder that holds no file at any depth.</summary>
    public static void DelEmptyDir(string path)
    {
        if (Directory.Exists(path) && !Directory.EnumerateFiles(path, "*", SearchOption.AllDirectories).Any())
            Directory.Delete(path, recursive: true);
    }

    public static bool CopyDirectory(string source, string destination, bool overwriteexisting)
    {
        try
        {
            if (Directory.Exists(source))
                CopyTree(source, destination, overwriteexisting);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Moves what a folder holds into another one; false when it was not there or something stayed behind.</summary>
    public static bool MoveDirectory(string source, string destination, bool delSource)
    {
        if (!Directory.Exists(source))
            return false;
        try
        {
            MoveTree(source, destination);
            if (delSource)
                Directory.Delete(source, recursive: true);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Renames a folder; an empty one may stand at the new place.</summary>
    public static void MoveDirectorySafely(string source, string destination)
    {
        if (!Directory.Exists(source))
            return;
        if (Directory.Exists(destination))
            Directory.Delete(destination);
        Directory.Move(source, destination);
    }

    public static void CopyDirectorySafely(string source, string destination)
    {
        if (!Directory.Exists(source))
            return;
        if (Directory.Exists(destination))
            Directory.Delete(destination);
        CopyTree(source, destination, overwrite: false);
    }

    /// <summary>Copies the properties that two objects have in common.</summary>
    public static void copyProp(object target, object source)
    {
        foreach (PropertyInfo to in target.GetType().GetProperties())
        {
            PropertyInfo? from = source.GetType().GetProperty(to.Name);
            if (to.CanWrite && from?.PropertyType == to.PropertyType && from.CanRead)
                to.SetValue(target, from.GetValue(source));
        }
    }

    /// <summary>Encrypts with a password of 16, 24 or 32 bytes. Stored texts rely on this form.</summary>
    public static byte[] AesEncrypt(byte[] value, string password) => Cipher(password, out byte[] start).EncryptCbc(value, start);

    public static byte[] AesDecrypt(byte[] value, string password) => Cipher(password, out byte[] start).DecryptCbc(value, start);

    static Aes Cipher(string password, out byte[] start)
    {
        byte[] key = Encoding.UTF8.GetBytes(password);
        start = key[..16];
        var aes = Aes.Create();
        aes.Key = key;
        return aes;
    }

    static void CopyTree(string source, string destination, bool overwrite)
    {
        Directory.CreateDirectory(destination);
        foreach (string file in Directory.GetFiles(source))
        {
            string target = Path.Combine(destination, Path.GetFileName(file));
            if (overwrite || !File.Exists(target))
                File.Copy(file, target, overwrite);
        }
        foreach (string folder in Directory.GetDirectories(source))
            CopyTree(folder, Path.Combine(destination, Path.GetFileName(folder)), overwrite);
    }

    static void MoveTree(string source, string destination)
    {
        Directory.CreateDirectory(destination);
        foreach (string file in Directory.GetFiles(source))
            File.Move(file, Path.Combine(destination, Path.GetFileName(file)));
        foreach (string folder in Directory.GetDirectories(source))
            MoveTree(folder, Path.Combine(destination, Path.GetFileName(folder)));
    }

    static FileStream OpenShared(string path) => new(path, FileMode.Open, FileAccess.Read, FileShare.Read);

    static string Hex(byte[] digest) => Convert.ToHexStringLower(digest);

    static string Shorten(string md5) => md5.Substring(8, 16);

    static string Try(string path, Func<string, string> digest, string name)
    {
        try
        {
            return digest(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(Level.Error, $"{name}() fail, error:{e.Message}");
            return "";
        }
    }
}
