namespace LastCamp.Engine;

/// <summary>One bundle as the manifest lists it.</summary>
public sealed class BundleInfo
{
    public string Name = "";

    /// <summary>The bundles it needs directly, in loading order.</summary>
    public string[] Needs = [];

    /// <summary>A 128-bit hash of its content, as hex digits.</summary>
    public string Version = "";
}

/// <summary>Tells which bundles there are, their versions and what each needs.</summary>
public sealed class BundleManifest : Record
{
    readonly Dictionary<string, BundleInfo> byName = [];

    public BundleInfo[] Bundles = [];

    public string[] Names { get; private set; } = [];

    protected internal override void OnLoaded()
    {
        Names = Bundles.Select(static b => b.Name).ToArray();
        foreach (BundleInfo b in Bundles)
            byName.TryAdd(b.Name, b);
    }

    /// <summary>The bundles that a bundle needs directly, in order.</summary>
    public string[] Needs(string name) => byName.TryGetValue(name, out BundleInfo? b) ? b.Needs : [];

    /// <summary>Empty for an unknown bundle.</summary>
    public string Version(string name) => byName.TryGetValue(name, out BundleInfo? b) ? b.Version : "";
}
