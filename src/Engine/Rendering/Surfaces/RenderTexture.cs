namespace LastCamp.Engine;

/// <summary>What a point of a drawn picture holds.</summary>
public enum Format
{
    /// <summary>Colours as the screen shows them.</summary>
    Color,

    /// <summary>Light without an upper end.</summary>
    Light,

    /// <summary>One exact number.</summary>
    Number,

    /// <summary>One byte.</summary>
    Byte,

    /// <summary>How far away things are, with a byte for marks.</summary>
    Depth,
}

/// <summary>A picture that cameras draw into.</summary>
public sealed class RenderTexture : Texture
{
    readonly bool mips;

    public RenderTexture(int width, int height, Format format = Format.Color) : this(width, height, format, 1) { }

    internal RenderTexture(int width, int height, Format format, int samples, bool mips = false)
    {
        (Samples, this.mips) = (samples, mips);
        Width = width;
        Height = height;
        Format = format;
        Sampling = Sampling.Clamped;
    }

    public Format Format { get; }

    internal int Samples { get; }
    internal V2 Size => new(Width, Height);

    internal PictureForm Form => new(Width, Height, Format switch
    {
        Format.Light => PictureKind.Light,
        Format.Number => PictureKind.Number,
        Format.Byte => PictureKind.Byte,
        Format.Depth => PictureKind.Depth,
        _ => PictureKind.Color,
    }, Format is Format.Depth or Format.Number ? Sampling.Pixels : Sampling, Samples, Mips: mips);

    /// <summary>What it shows now, as a picture of its own.</summary>
    public Texture Copy() => Peer.Current.Get<Drawing>().Copy(this);

    public override byte[] Png() => Copy().Png();
}
