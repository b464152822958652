using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>How the surface at a corner behaves, each value from 0 to 255 for 0 to 1.</summary>
/// <param name="Wind">How far the wind moves it: 255 is a metre.</param>
/// <param name="Translucency">How much light comes through: leaves 190, cloth 100.</param>
/// <param name="Glow">How strongly it shines by itself: 255 is four times its colour.</param>
/// <param name="Gloss">From chalk over leather (60) to glass.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Finish(byte Wind = 0, byte Translucency = 0, byte Glow = 0, byte Gloss = 0)
{
    public static Finish Of(float wind = 0, float translucency = 0, float glow = 0, float gloss = 0) =>
        new(Byte(wind), Byte(translucency), Byte(glow / 4), Byte(gloss));

    static byte Byte(float v) => (byte)(SimMath.Clamp01(v) * 255 + 0.5f);
}

/// <summary>The two bones that move a corner; <paramref name="Weight"/> of 255 is the first one's share.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct BoneUse(byte First, byte Second, byte Weight)
{
    /// <summary>Moved by one bone alone.</summary>
    public static BoneUse Only(int bone) => new((byte)bone, (byte)bone, 255);
}
