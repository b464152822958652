using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>A corner of a mesh as the graphics card reads it.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
struct ModelCorner
{
    public V3 Position;
    public uint Normal;
    public Rgba Color;
    public Finish Finish;
    public Half U, V;
    public BoneUse Bones;
    byte unused;

    /// <summary>The fourth pair of picture places: normals smoothed over hard edges, for outlines.</summary>
    public ushort Smooth;
    ushort alsoUnused;

    public static uint Pack(V3 n) => Ten(n.X) | Ten(n.Y) << 10 | Ten(n.Z) << 20;

    static uint Ten(float v) => (uint)(int)MathF.Round(Math.Clamp(v, -1, 1) * 511) & 1023;
}

/// <summary>One copy of a mesh: the first three rows turn and move corners, the fourth is free for the shader.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct ModelInstance
{
    public V4 X, Y, Z, Extra;

    public ModelInstance(in M4 m, V4 extra = default)
    {
        X = new V4(m.M11, m.M21, m.M31, m.M41);
        Y = new V4(m.M12, m.M22, m.M32, m.M42);
        Z = new V4(m.M13, m.M23, m.M33, m.M43);
        Extra = extra;
    }
}
