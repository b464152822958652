namespace LastCamp.Game.App;

/// <summary>How a bundle is fetched.</summary>
public enum BundleLoadType
{
    /// <summary>With everything it depends on.</summary>
    Default,

    /// <summary>Alone.</summary>
    Singleton,

    /// <summary>Alone, and not described by the manifest: the manifest itself, the list of default downloads.</summary>
    Manifeset,
}
