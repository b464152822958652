using LastCamp.Game.Core;

namespace LastCamp.Bench;

/// <summary>Whether there is room for somebody in a place.</summary>
static class Room
{
    const float Spine = 0.05f, Body = 0.24f, Belt = 0.7f, Neck = 1.45f;

    public static bool ForBody(V3 feet) => IsFree(feet, Body);

    /// <summary>Who only touches something is pushed off it; within a rock he stays.</summary>
    public static bool ForSpine(V3 feet) => IsFree(feet, Spine);

    static bool IsFree(V3 feet, float radius) => !Physics.Capsule(feet + new V3(0, Belt, 0), feet + new V3(0, Neck, 0), radius, LayerHelper.GetGroundLayerMask());
}
