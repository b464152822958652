using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>What all shaders of a camera's picture know, laid out like the block in "frame.glsl", which tells what each value means.</summary>
[StructLayout(LayoutKind.Sequential)]
struct FrameBlock
{
    public const int MostLamps = 12, MostBenders = 2;

    public M4 ToClip;
    public InlineArray3<M4> ToShadow;
    public V4 ShadowReach, ShadowLayers;
    public V4 Eye, Right, Up, Forward;
    public V4 Sun, SunColor;
    public V4 SkyLight, GroundLight;
    public V4 Fog;
    public V4 Ground, GroundSize;
    public V4 Screen;
    public V4 Wind;
    public V4 Look;
    public V4 FilterColor;
    public V4 Mood, HasMood;
    public InlineArray2<V4> Benders;
    public V4 LampCount;
    public InlineArray12<V4> LampPlaces, LampColors;
    public V4 OwnAir, OwnReach;
    public V4 Clouds;

    public readonly V3 ToSun => new(Sun.X, Sun.Y, Sun.Z);
    public readonly float Bloom => FilterColor.W;
    public readonly bool IsMoody => HasMood.X > 0;
}
