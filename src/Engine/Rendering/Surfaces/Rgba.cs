using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>A colour of four bytes as painters name it: 0xE27142 is the orange of the players' armbands.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Rgba(byte R, byte G, byte B, byte A = 255)
{
    public static Rgba White => new(255, 255, 255);

    /// <summary>From digits like 0xE27142.</summary>
    public static Rgba Hex(int rgb) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);

    public static Rgba From(Color c) => new(Byte(c.R), Byte(c.G), Byte(c.B), Byte(c.A));

    public Color Color => new(R / 255f, G / 255f, B / 255f, A / 255f);

    /// <summary>Brighter or darker by a factor; the opacity stays.</summary>
    public Rgba Times(float f) => new(Byte(R / 255f * f), Byte(G / 255f * f), Byte(B / 255f * f), A);

    public static Rgba Mix(Rgba a, Rgba b, float t) => From(Color.Lerp(a.Color, b.Color, t));

    static byte Byte(float v) => (byte)(SimMath.Clamp01(v) * 255 + 0.5f);
}
