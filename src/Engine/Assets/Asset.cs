namespace LastCamp.Engine;

/// <summary>Something loaded from content: a template, a clip, a picture, a record.</summary>
public abstract class Asset : EngineObject
{
    /// <summary>The last part of the path, without extension.</summary>
    public string Name { get; set; } = "";

    /// <summary>Where it was loaded from; empty for what code made.</summary>
    public string AssetPath { get; internal set; } = "";

    public override string ToString() => Name;
}

/// <summary>A plain text or byte file: scripts, descriptions, lists.</summary>
public sealed class TextFile(byte[] bytes) : Asset
{
    string? text;

    public byte[] Bytes { get; } = bytes;
    public string Text => text ??= System.Text.Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');
}

/// <summary>
/// Base of authored records (gun data, hit data): a JSON file fills public fields and those marked <see cref="SettingAttribute"/>,
/// in the same way as a template fills components.
/// </summary>
public abstract class Record : Asset
{
    /// <summary>All fields are filled.</summary>
    protected internal virtual void OnLoaded() { }
}
