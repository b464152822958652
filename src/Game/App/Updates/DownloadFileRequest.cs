namespace LastCamp.Game.App;

/// <summary>Files that somebody wants on this device, and how far they have come.</summary>
public sealed class DownloadFileRequest
{
    readonly List<FileDownload> transfers = [];

    internal DownloadFileRequest(int id, DownloadType type, List<AssetBundleFileInfo> files)
    {
        this.id = id;
        this.type = type;
        Files = files;
        TotalBytes = files.Aggregate(0ul, static (sum, file) => sum + file.size);
    }

    public int id { get; }
    public DownloadType type { get; }
    public IReadOnlyList<AssetBundleFileInfo> Files { get; }
    public ulong TotalBytes { get; }
    public ulong LoadedBytes => transfers.Aggregate(0ul, static (sum, file) => sum + (ulong)file.Loaded);

    /// <summary>How many files are whole.</summary>
    public int CurCount => transfers.Count(static file => file.IsDone);

    /// <summary>All files are there, or one can't be had.</summary>
    public bool IsDone { get; internal set; }

    /// <summary>One that was stopped counts as cut off, or somebody would take it for whole.</summary>
    public DownloadFault Fault => Failed?.Fault ?? (IsDone && CurCount < Files.Count ? DownloadFault.Connection : DownloadFault.None);

    public string? Error => Failed is { } failed ? $"{failed.File.fileName}: {failed.Error}" : null;

    /// <summary>The oldest file that is still on its way.</summary>
    public AssetBundleFileInfo? Current => transfers.Find(static file => !file.IsDone)?.File;

    /// <summary>How much of that file is there, from 0 to 1.</summary>
    public float CurrentProgress => transfers.Find(static file => !file.IsDone) is { File.size: > 0 } current ? (float)current.Loaded / current.File.size : 1;

    internal Routine? Routine { get; set; }
    internal Action<DownloadFileRequest>? Ended { get; init; }
    internal List<FileDownload> Transfers => transfers;
    internal FileDownload? Failed => transfers.Find(static file => file.Fault != DownloadFault.None);
}
