namespace LastCamp.ContentBuilder;

/// <summary>Where a product goes.</summary>
enum Target
{
    /// <summary>Into the bundle that its path names.</summary>
    Bundle,

    /// <summary>Into the resources packaged with the program.</summary>
    Resources,

    /// <summary>Into an archive of scripts: the first part of its path.</summary>
    Scripts,

    /// <summary>A file of its own that the game finds by its name in the list of files, such as a sound bank.</summary>
    Listed,

    /// <summary>A plain file beside the content, which comes with the program alone.</summary>
    File,
}

/// <summary>A finished piece of content. Its bytes lie in the build cache under their hash.</summary>
/// <param name="Path">With extension.</param>
/// <param name="Type">The class of a record; empty where the extension tells.</param>
sealed record Product(Target Target, string Path, string Type, string Hash);

/// <summary>A name that some content relies on: an asset path, or a name with its kind in front, such as "Sound/Play_Hook".</summary>
/// <param name="From">The asset that needs it; empty when none does, such as a table.</param>
readonly record struct Reference(string From, string Name, Place At);
