namespace LastCamp.Game.App;

/// <summary>The load of one asset path, shared by all who ask for it.</summary>
public sealed class LoadAssetRequest(string path, string bundleName, string assetName, Type assetType)
{
    const double InUse = -1;

    public string path { get; } = path;
    public string bundleName { get; } = bundleName;
    public string assetName { get; } = assetName;
    public Type assetType { get; } = assetType;

    public Asset? asset { get; internal set; }
    public bool isDone { get; internal set; }

    /// <summary>Why there is no asset.</summary>
    public string? error { get; internal set; }

    public LoadPriority priority { get; internal set; } = LoadPriority.Normal;

    /// <summary>When the last user let go, in game time; negative while in use.</summary>
    public double unloadTime { get; private set; } = InUse;

    public int ReferenceCount { get; private set; } = 1;

    /// <summary>It counts among the users of its bundle.</summary>
    internal bool HoldsBundle { get; set; }

    public bool IsUnloaded => ReferenceCount < 1;

    public void Reload()
    {
        ReferenceCount++;
        unloadTime = InUse;
    }

    public void Unload()
    {
        if (ReferenceCount == 0)
            return;
        if (--ReferenceCount == 0)
            unloadTime = Time.Seconds;
    }

    public void Destroy()
    {
        asset = null;
        ReferenceCount = 0;
        unloadTime = InUse;
    }
}
