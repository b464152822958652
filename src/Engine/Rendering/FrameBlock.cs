using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>What all shaders of a camera's picture know, laid out like the block in "frame.glsl".</summary>
[StructLayout(LayoutKind.Sequential)]
struct FrameBlock
{
    public M4 ToClip, FromClip;
    public M4 ToShadow0, ToShadow1, ToShadow2;
    public V4 ShadowReach, ShadowLayers;
    public V4 Eye;
    public V4 Sun, SunColor;
    public V4 SkyLight, GroundLight;
    public V4 Fog;
    public V4 Ground, GroundSize;
    public V4 Screen;
    public V4 Wind;
    public V4 Look;
    public V4 FilterColor;
    public V4 Mood, HasMood;
}
