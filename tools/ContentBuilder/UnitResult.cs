namespace LastCamp.ContentBuilder;

/// <summary>What a unit made, and all it read for that.</summary>
sealed class UnitResult
{
    /// <summary>The hash of the code that built it.</summary>
    internal required string Code { get; init; }

    /// <summary>File or folder listing, with the hash it had.</summary>
    internal required List<KeyValuePair<string, string>> Read { get; init; }

    internal required List<Product> Products { get; init; }
    internal required List<Reference> References { get; init; }

    /// <summary>Names that are no asset paths but can be relied on: sound events, labels.</summary>
    internal required List<string> Names { get; init; }
}
