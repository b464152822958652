namespace LastCamp.Engine;

/// <summary>An asset being loaded out of a bundle.</summary>
public sealed class AssetLoad : AsyncOp
{
    readonly Bundle bundle;
    readonly string path;
    readonly Type type;

    internal AssetLoad(Bundle bundle, string path, Type type)
    {
        this.bundle = bundle;
        this.path = path;
        this.type = type;
        FinishSoon();
    }

    /// <summary>Null until the load is done, and when the bundle has no such asset.</summary>
    public Asset? Asset { get; private set; }

    protected override void BeforeEnd()
    {
        if (bundle)
            Asset = bundle.Load(path, type);
    }
}
