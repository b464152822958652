using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>Changes how cameras see: everywhere, or while they are inside its node's box of one metre, scaled.</summary>
public sealed class Volume : Component
{
    public bool Global = true;

    /// <summary>The volume's own; changes reach no other one.</summary>
    public Profile Profile = new();

    /// <summary>Those that are on, oldest first.</summary>
    public static ReadOnlySpan<Volume> All => CollectionsMarshal.AsSpan(Peer.Current.Get<VolumeList>().All);

    protected override void OnActivate() => Peer.Current.Get<VolumeList>().All.Add(this);
    protected override void OnDeactivate() => Peer.Current.Get<VolumeList>().All.Remove(this);

    internal bool Holds(V3 eye)
    {
        if (Global)
            return true;
        V3 p = V3.Abs(Node.ToLocal(eye));
        return p.X <= 0.5f && p.Y <= 0.5f && p.Z <= 0.5f;
    }
}

sealed class VolumeList
{
    internal List<Volume> All { get; } = [];
}

/// <summary>The effects of a volume.</summary>
public sealed class Profile : Record
{
    public VolumeEffect[] Effects = [new ColorAdjustments(), new ScreenMood(), new RadialBlur()];

    /// <summary>The first effect of exactly this class.</summary>
    public T? Get<T>() where T : VolumeEffect
    {
        foreach (VolumeEffect e in Effects)
        {
            if (e.GetType() == typeof(T))
                return (T)e;
        }
        return null;
    }
}

/// <summary>Something that happens to a camera's whole picture. Values that are null leave the picture as it is.</summary>
public abstract class VolumeEffect
{
    public bool Active;
}

/// <summary>The colours of everything: golden, poisoned, dead.</summary>
public sealed class ColorAdjustments : VolumeEffect
{
    /// <summary>In steps of doubled light.</summary>
    public float? Exposure;

    /// <summary>-100 to 100.</summary>
    public float? Contrast, Saturation;

    public Color? Filter;

    /// <summary>Turns all colours round their circle, in degrees.</summary>
    public float? HueShift;
}

/// <summary>Glow, a blink of the eyes, the grey of death.</summary>
public sealed class ScreenMood : VolumeEffect
{
    public ScreenMood() => Active = true;

    public float? Bloom;

    /// <summary>0 none to 1.</summary>
    public float? Sepia;

    /// <summary>-2 is grey, 0 as it is.</summary>
    public float? Saturation;

    /// <summary>Where darkness begins and ends when the eyes close, and how far they have.</summary>
    public float? InnerRing, OuterRing, Blink;
}

/// <summary>Blurs along lines from a point: speed, a blow.</summary>
public sealed class RadialBlur : VolumeEffect
{
    public V2 ScreenCenter = new(0.5f, 0.5f);
    public int SampleDist = 6, DownSampleFactor = 2;
    public float SampleStrength = 2.09f, BlurFactor = 0.17f;
}
