namespace LastCamp.Engine;

/// <summary>How a download ended.</summary>
public enum FetchResult
{
    Pending,
    Ok,

    /// <summary>No answer came.</summary>
    Connection,

    /// <summary>The answer was a refusal, such as "not found".</summary>
    Protocol,

    /// <summary>The data can't be read or stored.</summary>
    Data,
}
