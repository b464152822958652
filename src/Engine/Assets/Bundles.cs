namespace LastCamp.Engine;

public enum FetchResult
{
    Pending,
    Ok,

    /// <summary>No answer came.</summary>
    Connection,

    /// <summary>The answer was a refusal, such as "not found".</summary>
    Protocol,

    /// <summary>The data can't be read.</summary>
    Data,
}

/// <summary>Fetches bundles and keeps copies of them on the device, by name and version.</summary>
public static class Bundles
{
    /// <summary>Starts fetching from an http address, a file URL or a plain path. With <paramref name="cache"/> a stored copy is used or made.</summary>
    public static BundleFetch Fetch(string url, string name, string version, bool cache) => new();

    public static bool Cached(string name, string version) => false;

    /// <summary>Removes the stored versions of a bundle but for the one to keep.</summary>
    public static void Clear(string name, string? keep) { }

    /// <summary>The names of all bundles with a stored copy.</summary>
    public static string[] Folders() => [];
}

/// <summary>A bundle on its way.</summary>
public sealed class BundleFetch : AsyncOp
{
    public Bundle? Bundle { get; internal set; }
    public string Error { get; internal set; } = "";
    public FetchResult Result { get; internal set; }
}
