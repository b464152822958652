namespace LastCamp.Engine;

/// <summary>The folders a program reads and writes.</summary>
public static class Paths
{
    /// <summary>Packaged content; read only.</summary>
    public static string Packaged => Peer.Current.Settings.Packaged ?? Shipped;

    /// <summary>The content that came with the program: beside it where it was given away, else where both were built.</summary>
    public static string Shipped
    {
        get
        {
            string beside = Path.Combine(AppContext.BaseDirectory, "Packaged");
            return !Directory.Exists(beside) && AppContext.GetData("LastCamp.Content") is string built ? built : beside;
        }
    }

    /// <summary>Downloads, preferences and logs of this program.</summary>
    public static string Writable => Peer.Current.Get<WritableFolder>().Path;

    /// <summary>Where the system keeps what belongs to this user of the game. On a new account the folder may not exist yet.</summary>
    public static string Home =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "LastCamp");

    /// <summary>The folder of the program itself.</summary>
    public static string AppData => AppContext.BaseDirectory;

    /// <summary>Names one file or folder, and can't lead out of the folder that it is joined to.</summary>
    public static bool IsBareName(string? name) => name is not (null or "" or "." or "..") && !name.AsSpan().ContainsAny("/\\:\0");
}

/// <summary>The folder that the settings name, or one that lives as long as the peer.</summary>
sealed class WritableFolder : IDisposable
{
    const int LargestKept = 1 << 20;

    readonly bool own;

    public WritableFolder()
    {
        string? wanted = Peer.Current.Settings.Writable;
        own = wanted is null || !Make(wanted);
        Path = own ? Directory.CreateTempSubdirectory("lastcamp-").FullName : wanted!;
        if (IsMakeshift)
            Borrow(wanted!);
    }

    /// <summary>The folder that the settings name can't be had: what is written now is lost at the end.</summary>
    internal bool IsMakeshift => own && Peer.Current.Settings.Writable is not null;

    internal string Path { get; }

    public void Dispose()
    {
        if (own && Directory.Exists(Path))
            Directory.Delete(Path, recursive: true);
    }

    // The player keeps his name, key and settings for as long as the program runs, wherever they can at least be read.
    void Borrow(string folder)
    {
        if (!Directory.Exists(folder))
            return;
        foreach (FileInfo file in new DirectoryInfo(folder).EnumerateFiles("*", new EnumerationOptions()).Where(static file => file.Length <= LargestKept))
        {
            try
            {
                File.WriteAllBytes(System.IO.Path.Combine(Path, file.Name), File.ReadAllBytes(file.FullName));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Write(Level.Error, $"{file} can't be read: {e.Message}");
            }
        }
    }

    static bool Make(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            File.Create(System.IO.Path.Combine(folder, System.IO.Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose).Dispose();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Write(Level.Error, $"Nothing can be kept in {folder}: {e.Message}");
            return false;
        }
    }
}
