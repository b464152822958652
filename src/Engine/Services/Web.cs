namespace LastCamp.Engine;

/// <summary>Requests to http servers; file URLs and plain paths work too.</summary>
public static class Web
{
    /// <summary>Prepares a download into memory or, with <paramref name="file"/>, into a new file.</summary>
    public static WebRequest Get(string url, string? file = null) => new(url, head: false, file, size: null);

    /// <summary>
    /// Prepares a download of a file whose size is known. It goes on behind the bytes that are there already, and an answer that is not
    /// this file adds nothing to them.
    /// </summary>
    public static WebRequest Resume(string url, string file, long size) => new(url, head: false, file, size);

    /// <summary>Prepares a request for the headers alone.</summary>
    public static WebRequest Head(string url) => new(url, head: true, file: null, size: null);

    /// <summary>The path behind a file URL or a plain path; null for addresses in the net.</summary>
    internal static string? LocalPath(string url)
    {
        if (url.StartsWith("file:", StringComparison.OrdinalIgnoreCase))
            return Uri.TryCreate(url, UriKind.Absolute, out Uri? file) ? file.LocalPath : url["file:".Length..];
        return url.Contains("://", StringComparison.Ordinal) ? null : url;
    }
}

/// <summary>The connections of one peer.</summary>
sealed class WebClient : IDisposable
{
    internal HttpClient Http { get; } = new(new SocketsHttpHandler { ConnectTimeout = TimeSpan.FromSeconds(10) })
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    public void Dispose() => Http.Dispose();
}
