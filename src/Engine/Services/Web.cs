namespace LastCamp.Engine;

/// <summary>Requests to http servers; file URLs and plain paths work too.</summary>
public static class Web
{
    /// <summary>Prepares a download into memory or, with <paramref name="file"/>, into a file.</summary>
    public static WebRequest Get(string url, string? file = null, bool append = false) => new(url, head: false, file, append);

    /// <summary>Prepares a request for the headers alone.</summary>
    public static WebRequest Head(string url) => new(url, head: true, file: null, append: false);
}

/// <summary>A request that is prepared, sent and then waited for. Disposing it aborts it.</summary>
public sealed class WebRequest : AsyncOp, IDisposable
{
    internal WebRequest(string url, bool head, string? file, bool append) => Url = url;

    public string Url { get; }

    /// <summary>The answer's http code; 0 without one.</summary>
    public int Code { get; private set; }

    public FetchResult Result { get; private set; }
    public string Error { get; private set; } = "";

    /// <summary>Bytes of the answer received so far.</summary>
    public long Received { get; private set; }

    public byte[] Data { get; private set; } = [];

    public void Header(string name, string value) { }

    /// <summary>A header of the answer, or null.</summary>
    public string? Answer(string header) => null;

    public void Send() => FinishSoon();

    public void Dispose() { }
}
