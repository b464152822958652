using System.Collections.Immutable;

namespace LastCamp.ContentBuilder;

/// <summary>
/// The bones of all people, and how a <see cref="ControlPose"/> moves them. Inside, torso, head, hands and feet have frames with z ahead and
/// y up; the finished skeleton turns each so that its x axis points along the bone.
/// </summary>
sealed class Body
{
    internal const int Hips = 0, Spine = 1, Chest = 2, UpperChest = 3, Neck = 4, Head = 5, LeftShoulder = 6, RightShoulder = 13, LeftLeg = 20, RightLeg = 24, Pack = 28, Weapon = 29;

    internal const float Thigh = 0.43f, Shin = 0.405f, UpperArm = 0.3f, Forearm = 0.285f, HipHeight = 0.955f;

    /// <summary>A hand lies on the ground, never in it.</summary>
    const float LowestWrist = 0.05f;

    internal static ImmutableArray<string> Names { get; } =
    [
        "Hips", "Spine", "Chest", "UpperChest", "Neck", "Head",
        "LeftShoulder", "LeftUpperArm", "LeftLowerArm", "LeftHand", "LeftFingers", "LeftFingerTips", "LeftThumb",
        "RightShoulder", "RightUpperArm", "RightLowerArm", "RightHand", "RightFingers", "RightFingerTips", "RightThumb",
        "LeftUpperLeg", "LeftLowerLeg", "LeftFoot", "LeftToes", "RightUpperLeg", "RightLowerLeg", "RightFoot", "RightToes",
        "Pack", "W_Hand_R",
    ];

    internal static ReadOnlySpan<int> Parents => [-1, 0, 1, 2, 3, 4, 3, 6, 7, 8, 9, 10, 9, 3, 13, 14, 15, 16, 17, 16, 0, 20, 21, 22, 0, 24, 25, 26, 3, 16];

    internal static int Count => Names.Length;

    /// <summary>Where each bone stands in the body's space.</summary>
    internal readonly Spot[] Bones = new Spot[Names.Length];

    /// <summary>Left and right.</summary>
    internal readonly Sole[] Soles = new Sole[2];

    // How hands hold a gun, seen from its grip, and a blade.
    static Spot GripRight => Facing(new V3(0.024f, -0.03f, -0.105f), new V3(-0.1f, -0.22f, 1), new V3(0, 1, 0.2f));
    static Spot GripLeft => Facing(new V3(-0.04f, -0.04f, 0.225f), new V3(0.75f, 0.05f, 0.65f), new V3(-0.65f, 0, 0.75f));
    static Spot GripBlade => Facing(new V3(0.022f, 0.035f, -0.035f), new V3(0, -0.62f, 0.78f), new V3(0, 0.3f, 1));

    /// <summary>Arms a little away from the body, legs straight: how models are drawn.</summary>
    internal static Body Rest { get; } = new(RestPose());

    internal Body(ControlPose c, bool blade = false)
    {
        Torso(c);
        Spot weapon = HeldWeapon(c, blade);
        for (int side = 1; side >= 0; side--)
        {
            Arm(c, side, weapon, blade);
            // The left hand goes to where the weapon really is.
            if (side == 1)
                weapon = Bones[Weapon];
        }
        Leg(c, 0);
        Leg(c, 1);
    }

    static ControlPose RestPose()
    {
        var c = new ControlPose();
        (c[Control.py], c[Control.Lx], c[Control.Rx]) = (HipHeight, -0.1f, 0.1f);
        (c[Control.ax], c[Control.ay], c[Control.az]) = (-0.53f, -0.3f, 0.15f);
        (c[Control.bx], c[Control.by], c[Control.bz]) = (0.53f, -0.3f, 0.15f);
        return c;
    }

    internal static Spot Facing(V3 at, V3 ahead, V3 up) => new(at, SimMath.Look(ahead, up));

    static Q Turned(float yaw, float pitch, float roll) => SimMath.Euler(pitch, yaw, -roll);

    static Spot Turned(float yaw, float pitch, float roll, V3 at) => new(at, Turned(yaw, pitch, roll));

    void Torso(ControlPose c)
    {
        Spot Part(float share, V3 at) => Turned(c[Control.cy] * share, c[Control.cp] * share, c[Control.cr] * share, at);
        Spot Gaze(float share, V3 at) => Turned(c[Control.hy] * share, c[Control.hp] * share, c[Control.hr] * share, at);

        Q hips = Turned(c[Control.ry], c[Control.rp], c[Control.rr]) * Turned(c[Control.rt], 0, 0);
        Bones[Hips] = new Spot(new V3(c[Control.px], c[Control.py], c[Control.pz]), hips);
        Bones[Spine] = Part(0.28f, new V3(0, 0.075f, 0)).In(Bones[Hips]);
        Bones[Chest] = Part(0.36f, new V3(0, 0.13f, 0)).In(Bones[Spine]);
        Bones[UpperChest] = Part(0.36f, new V3(0, 0.145f, 0)).In(Bones[Chest]);
        Bones[Neck] = Gaze(0.4f, new V3(0, 0.21f, 0)).In(Bones[UpperChest]);
        Bones[Head] = Gaze(0.6f, new V3(0, 0.085f, -0.005f)).In(Bones[Neck]);
        Bones[Pack] = Turned(0, c[Control.pt], 0, new V3(0, -0.05f + c[Control.pk], -0.15f)).In(Bones[UpperChest]);
    }

    Spot HeldWeapon(ControlPose c, bool blade)
    {
        Spot chest = Bones[UpperChest];
        Spot held = Turned(c[Control.ga], c[Control.gp], c[Control.gr], new V3(c[Control.gx], c[Control.gy], c[Control.gz]))
            .In(Spot.Mix(chest, chest with { Turn = Q.Identity }, c[Control.gw]));
        if (c[Control.wl] <= 0 || c[Control.wr] <= 0 || blade)
            return held;
        // When the left hand can't reach, the weapon comes closer.
        for (int i = 0; i < 3; i++)
        {
            V3 hand = chest.Local(held.Point(GripLeft.At));
            V3 way = chest.Point(hand) - Shoulder(hand, 0).In(chest).Point(UpperArmAt(0));
            float missing = SimMath.Length(way) - (UpperArm + Forearm) * 0.985f;
            if (missing > 0)
                held = held with { At = held.At - SimMath.Normalize(way) * (missing * c[Control.wl] * 1.05f) };
        }
        return held;
    }

    static V3 UpperArmAt(int side) => new(side == 0 ? -0.16f : 0.16f, 0, -0.01f);

    /// <summary>The shoulder follows a hand, which is seen from the chest.</summary>
    static Spot Shoulder(V3 hand, int side)
    {
        float k = side == 0 ? -1 : 1;
        V3 way = SimMath.Normalize(hand - new V3(k * 0.195f, 0.125f, 0));
        float ahead = Math.Clamp(way.Z, -0.6f, 1), up = Math.Clamp(way.Y + 0.45f, -0.2f, 1.4f), across = Math.Clamp(-way.X * k, -0.5f, 1);
        return Turned(-k * (ahead * 13 + across * 9), 0, -k * up * 17, new V3(k * 0.035f, 0.125f, 0.01f));
    }

    void Arm(ControlPose c, int side, Spot weapon, bool blade)
    {
        bool left = side == 0;
        float k = left ? -1 : 1, holds = c[left ? Control.wl : Control.wr];
        int first = left ? LeftShoulder : RightShoulder, free = (int)(left ? Control.ax : Control.bx);
        Spot chest = Bones[UpperChest], grip = left ? GripLeft : blade ? GripBlade : GripRight;

        V3 place = new(c[free], c[free + 1], c[free + 2]);
        V3 hand = SimMath.Lerp(place, chest.Local(place), c[Control.hs]);
        if (left)
            hand = SimMath.Lerp(hand, chest.Local(weapon.Point(place)), c[Control.hg]);
        hand = SimMath.Lerp(hand, chest.Local(weapon.Point(grip.At)), holds);

        Bones[first] = Shoulder(hand, side).In(chest);
        V3 shoulder = Bones[first].Point(UpperArmAt(side)), end = chest.Point(hand);
        end.Y = MathF.Max(end.Y, LowestWrist);
        float outwards = c[left ? Control.el : Control.er] * SimMath.Radians;
        V3 bend = chest.Direction(new V3(k * (0.45f + SimMath.Sin(outwards)), -SimMath.Cos(outwards), -0.55f));
        V3 elbow = TwoBones.Middle(shoulder, ref end, UpperArm, Forearm, bend);
        V3 reach = SimMath.Normalize(end - shoulder), out1 = SimMath.Normalize(SimMath.OnPlane(bend, reach)), forearm = SimMath.Normalize(end - elbow);
        Bones[first + 1] = new Spot(shoulder, TwoBones.Turn(elbow - shoulder, out1));
        Bones[first + 2] = new Spot(elbow, TwoBones.Turn(forearm, out1));

        // A free hand goes on in the forearm's direction, with the thumb up and inwards.
        V3 thumb = out1 * SimMath.Dot(forearm, reach) - reach * SimMath.Dot(forearm, out1);
        Spot loose = Facing(default, forearm, SimMath.Normalize(-thumb + chest.Direction(new V3(0, 0.25f, 0.3f)) * 0.6f));
        loose = new Spot(default, loose.Turn * Turned(c[free + 3], c[free + 4], c[free + 5]));
        Spot palm = Spot.Mix(loose, grip.In(weapon), holds) with { At = end };
        Bones[first + 3] = palm;
        float curl = c[left ? Control.fl : Control.fr];
        Bones[first + 4] = Turned(-k * curl, 0, 0, new V3(0, 0, 0.085f)).In(palm);
        Bones[first + 5] = Turned(-k * curl * 1.15f, 0, 0, new V3(0, 0, 0.036f)).In(Bones[first + 4]);
        Bones[first + 6] = Turned(-k * (15 + curl * 0.35f), 0, 0, new V3(-k * 0.012f, 0.036f, 0.03f)).In(palm);
        if (!left)
            Bones[Weapon] = Spot.Origin.From(blade ? GripBlade : GripRight).In(palm);
    }

    void Leg(ControlPose c, int side)
    {
        bool left = side == 0;
        float k = left ? -1 : 1, low = c[Control.ls];
        int first = left ? LeftLeg : RightLeg, foot = (int)(left ? Control.Lx : Control.Rx);
        Spot hips = Bones[Hips], lying = new Spot(0, -HipHeight, 0).In(hips);
        V3 hip = hips.Point(new V3(k * 0.095f, -0.02f, 0));

        var sole = new Sole { Place = new V3(c[foot], c[foot + 1], c[foot + 2]), Yaw = c[foot + 3], Pitch = c[foot + 4], Hold = Math.Max(0, 1 - low * 3) };
        if (low <= 0)
            sole.Raise(hip, (Thigh + Shin) * 0.992f);
        Soles[side] = sole;
        Spot Lower(Spot s) => Spot.Mix(s, s.In(lying), low);
        Spot flat = Lower(sole.Foot());
        if (low > 0)
        {
            float lowest = MathF.Min(flat.Point(new V3(0, 0.01f, -0.06f)).Y, MathF.Min(flat.Point(new V3(0, 0.01f, 0.125f)).Y, flat.Point(new V3(0, 0.03f, 0.19f)).Y));
            if (lowest < 0)
                flat = flat with { At = flat.At - new V3(0, lowest, 0) };
        }

        V3 ankle = flat.Point(new V3(0, Sole.Ankle, 0)), outwards = hips.Direction(new V3(k, 0, 0));
        V3 toes = Lower(new Spot(default, SimMath.Euler(0, sole.Yaw, 0))).Direction(new V3(0, 0, 1));
        V3 bend = toes * 0.6f + hips.Direction(new V3(0, 0.15f, 0.6f)) + outwards * (0.06f + SimMath.Sin(c[foot + 6] * SimMath.Radians));
        V3 knee = TwoBones.Middle(hip, ref ankle, Thigh, Shin, bend);
        if (knee.Y < 0.06f)
            knee = KneeAboveGround(hip, ref ankle, outwards, ref bend);
        Bones[first] = new Spot(hip, TwoBones.Turn(knee - hip, bend));
        Bones[first + 1] = new Spot(knee, TwoBones.Turn(ankle - knee, bend));
        Bones[first + 2] = flat with { At = ankle };

        // While the heel rises, the toes stay on the ground.
        float bent = sole.Pitch > 0 ? sole.Pitch * Math.Clamp(1 - sole.Place.Y / 0.05f, 0, 1) * (1 - low) : 0;
        Bones[first + 3] = Turned(0, -(bent + c[foot + 5]), 0, new V3(0, 0.02f - Sole.Ankle, Sole.Ball)).In(Bones[first + 2]);
    }

    /// <summary>A knee never sinks into the ground: it swings outwards instead.</summary>
    static V3 KneeAboveGround(V3 hip, ref V3 ankle, V3 outwards, ref V3 bend)
    {
        V3 along = SimMath.Normalize(ankle - hip), ahead = SimMath.Normalize(SimMath.OnPlane(bend, along));
        V3 side = SimMath.OnPlane(outwards, along);
        side = SimMath.Normalize(SimMath.OnPlane(side, ahead));
        V3 Swung(float t) => ahead * SimMath.Cos(t * 1.75f) + side * SimMath.Sin(t * 1.75f);

        float low = 0, high = 1;
        for (int i = 0; i < 8; i++)
        {
            float middle = (low + high) / 2;
            V3 end = ankle;
            if (TwoBones.Middle(hip, ref end, Thigh, Shin, Swung(middle)).Y < 0.06f)
                low = middle;
            else
                high = middle;
        }
        bend = Swung(high);
        return TwoBones.Middle(hip, ref ankle, Thigh, Shin, bend);
    }
}
