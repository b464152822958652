namespace LastCamp.Game.App;

/// <summary>Why a download came to nothing.</summary>
public enum DownloadFault
{
    None,

    /// <summary>The server doesn't answer, or the link breaks again and again.</summary>
    Connection,

    /// <summary>The server no longer has the file: a newer build has come.</summary>
    Gone,

    /// <summary>What the server sends is not what the project has signed.</summary>
    Forged,

    /// <summary>There is no room on the disk, or it can't be written.</summary>
    Disk,
}
