namespace LastCamp.ContentBuilder;

/// <summary>Bones that no clip moves: what hangs on a body swings after it. All skeletons have them, whatever is worn.</summary>
static class HangingBones
{
    const int First = 100;

    /// <summary>A row of joints in the space of the resting body; the last point only ends the last bone.</summary>
    internal sealed record Chain(Hanging Kind, int On, params V3[] Points)
    {
        internal int Start { get; set; }
        internal int Bones => Points.Length - 1;
    }

    internal static Chain[] All { get; } = Numbered(
    [
        new(Hanging.ScarfEnd, Body.UpperChest, new(-0.05f, 1.53f, -0.1f), new(-0.085f, 1.45f, -0.165f), new(-0.125f, 1.33f, -0.21f), new(-0.16f, 1.2f, -0.23f)),
        new(Hanging.ScarfTip, Body.UpperChest, new(-0.03f, 1.53f, -0.1f), new(-0.03f, 1.43f, -0.175f), new(-0.045f, 1.29f, -0.2f)),
        new(Hanging.CoatLeft, Body.Hips, new(-0.17f, 0.97f, -0.05f), new(-0.215f, 0.82f, -0.06f), new(-0.24f, 0.67f, -0.07f), new(-0.26f, 0.52f, -0.08f)),
        new(Hanging.CoatRight, Body.Hips, new(0.17f, 0.97f, -0.05f), new(0.215f, 0.82f, -0.06f), new(0.24f, 0.67f, -0.07f), new(0.26f, 0.52f, -0.08f)),
        new(Hanging.Cape, Body.UpperChest, new(0, 1.45f, -0.135f), new(0, 1.2f, -0.2f), new(0, 0.96f, -0.25f), new(0, 0.72f, -0.3f)),
        new(Hanging.Tail, Body.Head, new(0, 1.727f, -0.156f), new(0, 1.7f, -0.225f), new(0, 1.6f, -0.242f), new(0.02f, 1.47f, -0.246f)),
        new(Hanging.Antenna, Body.Pack, new(-0.19f, 1.31f, -0.235f), new(-0.185f, 1.46f, -0.25f), new(-0.182f, 1.62f, -0.265f)),
    ]);

    static Chain[] Numbered(Chain[] chains)
    {
        int next = First;
        foreach (Chain c in chains)
            (c.Start, next) = (next, next + c.Bones);
        return chains;
    }

    internal static string Name(int bone)
    {
        if (bone < First)
            return Body.Names[bone];
        Chain c = Of(bone);
        return $"{c.Kind}{bone - c.Start}";
    }

    internal static Spot World(int bone)
    {
        if (bone < First)
            return Bones.World(Body.Rest, bone);
        Chain c = Of(bone);
        V3 at = c.Points[bone - c.Start], along = SimMath.Normalize(c.Points[bone - c.Start + 1] - at);
        V3 ahead = SimMath.Normalize(SimMath.OnPlane(V3.UnitZ, along));
        return new Spot(at, SimMath.FromAxes(along, SimMath.Cross(ahead, along), ahead));
    }

    /// <summary>The bone of the body that this one hangs on.</summary>
    internal static int Carrier(int bone) => bone < First ? bone : Of(bone).On;

    static Chain Of(int bone) => Array.Find(All, c => bone >= c.Start && bone < c.Start + c.Bones)!;

    /// <summary>Weights along a chain: softly from one bone to the next, the beginning still on the body.</summary>
    internal static Func<V3, BoneUse> Along(Hanging kind)
    {
        Chain c = Array.Find(All, c => c.Kind == kind)!;
        return p =>
        {
            float best = float.MaxValue, u = 0;
            for (int i = 0; i < c.Bones; i++)
            {
                V3 a = c.Points[i], way = c.Points[i + 1] - a;
                float t = SimMath.Clamp01(SimMath.Dot(p - a, way) / SimMath.Dot(way, way)), away = SimMath.Distance(p, a + way * t);
                if (away < best - 1e-4f)
                    (best, u) = (away, i + t);
            }
            float place = u - 0.5f;
            if (place <= 0)
                return Figure.Shared(c.On, c.Start, SimMath.Clamp01(u * 2));
            int lower = Math.Min((int)place, c.Bones - 1);
            return Figure.Shared(c.Start + lower, c.Start + Math.Min(lower + 1, c.Bones - 1), place - lower);
        };
    }
}
