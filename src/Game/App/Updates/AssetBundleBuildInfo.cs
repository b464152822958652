namespace LastCamp.Game.App;

/// <summary>Names one content build: when it was made, and the digest of its file list.</summary>
public sealed class AssetBundleBuildInfo
{
    public const char PropertSeparator = '|';

    public AssetBundleBuildInfo(string? timestamp, string? configMD5) => Initialize(timestamp, configMD5);

    /// <summary>Reads "timestamp|digest"; a text with less leaves both unset.</summary>
    public AssetBundleBuildInfo(string info)
    {
        string[] parts = info.Split(PropertSeparator);
        if (parts.Length >= 2)
            Initialize(parts[0], parts[1]);
    }

    public string? timestamp { get; private set; }
    public string? configMD5 { get; private set; }

    public void Initialize(string? stamp, string? md5) => (timestamp, configMD5) = (stamp, md5);

    public override string ToString() => $"{timestamp}{PropertSeparator}{configMD5}";
}
