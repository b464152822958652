namespace LastCamp.ContentBuilder;

/// <summary>The finished skeleton: every bone's x axis points along it, at hips, torso and head the z axis points ahead.</summary>
static class Bones
{
    /// <summary>The node below the character that holds the hips.</summary>
    internal const string Root = "Bip001";

    /// <summary>A bone in the body's space.</summary>
    internal static Spot World(Body body, int bone) => body.Bones[bone] with { Turn = body.Bones[bone].Turn * Own(bone) };

    /// <summary>A bone as seen from the one it hangs on.</summary>
    internal static Spot Local(Body body, int bone) => Body.Parents[bone] is >= 0 and var parent ? World(body, bone).From(World(body, parent)) : World(body, bone);

    /// <summary>From the frame it is worked out in to its own.</summary>
    static Q Own(int bone)
    {
        string name = Body.Names[bone];
        if (bone <= Body.Head)
            return SimMath.Turn(V3.UnitZ, 90);
        if (name == "LeftShoulder")
            return SimMath.Turn(V3.UnitZ, 180);
        // Hands and feet: x to the tips.
        bool ahead = name.EndsWith("Hand", StringComparison.Ordinal) || name.Contains("Finger") || name.EndsWith("Thumb", StringComparison.Ordinal) || name.EndsWith("Foot", StringComparison.Ordinal) || name.EndsWith("Toes", StringComparison.Ordinal);
        return ahead ? SimMath.FromAxes(V3.UnitZ, V3.UnitX, V3.UnitY) : Q.Identity;
    }
}
