using LastCamp.Game.Core;

namespace LastCamp.Bench;

/// <summary>Whether there is room for somebody in a place.</summary>
static class Room
{
    const float Bone = 0.05f, Body = 0.24f, Belt = 0.7f, Neck = 1.45f;

    public static bool ForBody(V3 feet) => IsFree(feet, Belt, Body);

    /// <summary>Whose feet are in the ground, or who touches a wall, is pushed out of it; within a rock he stays.</summary>
    public static bool ForHead(V3 feet) => IsFree(feet, Neck - Bone, Bone);

    static bool IsFree(V3 feet, float from, float radius) =>
        !Physics.Capsule(feet + new V3(0, from, 0), feet + new V3(0, Neck, 0), radius, LayerHelper.GetGroundLayerMask());
}
