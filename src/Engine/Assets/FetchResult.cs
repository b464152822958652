namespace LastCamp.Engine;

/// <summary>How a download ended.</summary>
public enum FetchResult
{
    Pending,
    Ok,

    /// <summary>No answer came, or not all of it.</summary>
    Connection,

    /// <summary>The answer was a refusal, such as "not found", or something else than was asked for.</summary>
    Protocol,

    /// <summary>The data can't be read or stored.</summary>
    Data,
}
