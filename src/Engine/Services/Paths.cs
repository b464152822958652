namespace LastCamp.Engine;

/// <summary>The folders a program reads and writes.</summary>
public static class Paths
{
    /// <summary>Packaged content; read only.</summary>
    public static string Packaged => Peer.Current.Settings.Packaged ?? AppContext.GetData("LastCamp.Content") as string
        ?? Path.Combine(AppContext.BaseDirectory, "Packaged");

    /// <summary>Downloads, preferences and logs of this program.</summary>
    public static string Writable => Peer.Current.Get<WritableFolder>().Path;

    /// <summary>The folder of the program itself.</summary>
    public static string AppData => AppContext.BaseDirectory;
}

/// <summary>The folder that the settings name, or one that lives as long as the peer.</summary>
sealed class WritableFolder : IDisposable
{
    readonly bool own;

    public WritableFolder()
    {
        own = Peer.Current.Settings.Writable is null;
        Path = Peer.Current.Settings.Writable ?? Directory.CreateTempSubdirectory("lastcamp-").FullName;
        Directory.CreateDirectory(Path);
    }

    internal string Path { get; }

    public void Dispose()
    {
        if (own && Directory.Exists(Path))
            Directory.Delete(Path, recursive: true);
    }
}
