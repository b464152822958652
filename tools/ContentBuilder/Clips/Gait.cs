namespace LastCamp.ContentBuilder;

/// <summary>
/// A way to go: the left foot at the phase of the cycle, the right one half a cycle later. While a sole is on the ground it passes below the
/// body exactly as fast as the ground. Hips turn towards the movement, the chest keeps facing ahead.
/// </summary>
sealed class Gait(Recipe r)
{
    internal readonly float Speed = r.Number("speed", 2), Cycle = r.Number("cycle", 1);

    /// <summary>The share of the cycle that a foot is on the ground.</summary>
    internal readonly float Contact = r.Number("contact", 0.5f);

    readonly bool runs = r.Truth("runs");
    readonly float ahead = r.Number("ahead", 0.42f), height = r.Number("height", 0.89f), bob = r.Number("bob", 0.022f), sway = r.Number("sway", 0.022f), surge = r.Number("surge", 0);
    readonly float yaw = r.Number("yaw", 7), roll = r.Number("roll", 4), lean = r.Number("lean", 4), width = r.Number("width", 0.085f), swing = r.Number("swing", 4);
    readonly float strike = r.Number("strike", -14), leave = r.Number("leave", 38), flick = r.Number("flick", 48), lift = r.Number("lift", 0.07f), reach = r.Number("reach", 0.55f);
    readonly float turn = r.Number("turn", 0.55f), weapon = r.Number("weapon", 1);

    /// <param name="start">How the body carries itself.</param>
    /// <param name="phase">0 up to 1.</param>
    /// <param name="direction">Degrees to the right of ahead, -180 to 180.</param>
    /// <param name="facing">How far the chest is turned when the gun is pointed.</param>
    /// <param name="pump">Which hands swing: 1 the left, 2 the right.</param>
    internal ControlPose At(ControlPose start, float phase, float direction, float facing, int pump)
    {
        ControlPose c = start.Copy();
        // Backwards the hips turn the other way, as if walking away from there.
        float hips = MathF.Abs(direction) <= 91 ? direction * turn : (direction - MathF.Sign(direction) * 180) * turn * 0.8f;
        float across = (direction - hips) * SimMath.Radians, forwards = SimMath.Cos(across), aside = MathF.Abs(SimMath.Sin(across)), middle = Contact / 2;
        Q turned = SimMath.Euler(0, hips, 0);
        V3 way = SimMath.Euler(0, direction, 0) * V3.UnitZ;

        c[Control.py] = height - 0.035f * aside - 0.062f * MathF.Max(-forwards, 0) + (runs ? -1 : 1) * bob * Wave(2 * (phase - middle));
        V3 place = turned * new V3(-sway * Wave(phase - middle), 0, 0) + way * (surge * SimMath.Sin(4 * MathF.PI * (phase - middle)));
        (c[Control.px], c[Control.pz]) = (place.X, place.Z);
        c[Control.ry] = hips + yaw * forwards * Wave(phase + 0.02f);
        c[Control.rp] = lean * forwards;
        c[Control.rr] = lean * SimMath.Sin(across) * 0.7f + roll * Wave(phase - middle);
        Foot(ref c, Control.Lx, phase, -1, forwards, aside, hips, turned, way);
        Foot(ref c, Control.Rx, (phase + 0.5f) % 1, 1, forwards, aside, hips, turned, way);

        c[Control.cy] = facing * (runs ? 0.6f : 1) - c[Control.ry] - swing * Wave(phase - 0.03f);
        c[Control.hy] = -(c[Control.ry] + c[Control.cy]) * 0.95f;
        c[Control.cp] += (runs ? 4 : 1) + 1.5f * Wave(2 * (phase - middle - 0.06f));
        c[Control.cr] = -c[Control.rr] * 0.85f;
        c[Control.hp] -= (c[Control.rp] + c[Control.cp]) * 0.62f - 2;
        c[Control.gx] += 0.012f * weapon * SimMath.Sin(2 * MathF.PI * (phase - 0.08f));
        c[Control.ga] -= 5 * weapon * SimMath.Sin(2 * MathF.PI * (phase - 0.06f));
        c[Control.gr] += 4 * weapon * SimMath.Sin(2 * MathF.PI * (phase - 0.12f));
        c[Control.gz] -= 0.008f * weapon * Wave(2 * (phase - 0.1f));
        if ((pump & 1) != 0)
            Pump(ref c, Control.ax, -1, phase);
        if ((pump & 2) != 0)
            Pump(ref c, Control.bx, 1, phase);
        return c;
    }

    static float Wave(float turns) => SimMath.Cos(2 * MathF.PI * turns);

    void Foot(ref ControlPose c, Control first, float p, float side, float forwards, float aside, float hips, Q turned, V3 way)
    {
        float stride = Speed * Cycle, back = ahead - stride * Contact, air = (p - Contact) / (1 - Contact);
        float along = p < Contact ? ahead - stride * p : KeyCurve.Between(back, ahead, -stride * (1 - Contact) * reach, -stride * (1 - Contact) * reach, air);
        // Sideways and backwards the steps lie centred below the hips.
        float on = MathF.Max(forwards, 0), off = MathF.Max(-forwards, 0);
        if (forwards < -0.2f || aside > 0.5f)
            along += (stride * Contact / 2 - ahead) * (1 - on) * 0.9f;
        float reversed = p < Contact ? Contact - p : 1 + Contact - p;
        V3 place = turned * new V3(side * width, 0, 0) + way * along;
        int at = (int)first;
        c[at] = place.X;
        c[at + 1] = on * Lift(p) + off * 0.75f * Lift(reversed) + (1 - on - off) * (p < Contact ? 0 : (0.05f + lift * 0.3f) * SimMath.Sin(MathF.PI * air));
        c[at + 2] = place.Z;
        c[at + 3] = hips + side * 5;
        c[at + 4] = on * Pitch(p) + off * 0.6f * Pitch(reversed);
        c[at + 5] = p > Contact && forwards > 0 ? 8 * SimMath.Sin(MathF.PI * air) : 0;
    }

    float Pitch(float p) => p < Contact
        ? KeyCurve.At(p / Contact, 0, strike, 0.2f, 0, runs ? 0.42f : 0.52f, 0, 1, leave)
        : KeyCurve.At((p - Contact) / (1 - Contact), 0, leave, runs ? 0.3f : 0.14f, flick, runs ? 0.66f : 0.58f, runs ? 18 : 4, 0.88f, strike, 1, strike);

    float Lift(float p) => p < Contact ? 0
        : runs ? KeyCurve.At((p - Contact) / (1 - Contact), 0, 0, 0.36f, lift, 0.72f, lift * 0.55f, 1, 0)
        : KeyCurve.At((p - Contact) / (1 - Contact), 0, 0, 0.34f, lift, 0.75f, lift * 0.5f, 1, 0);

    /// <summary>An empty hand swings with the opposite foot.</summary>
    void Pump(ref ControlPose c, Control first, float side, float phase)
    {
        float q = -Wave(phase - 0.04f) * side, strength = runs ? 1 : 0.55f;
        q = (q * 0.9f + 0.1f * q * q * q) * strength;
        int at = (int)first;
        c[at] = side * (0.235f - 0.09f * MathF.Max(q, 0));
        c[at + 1] = (runs ? -0.3f : -0.36f) + (q > 0 ? 0.27f : -0.03f) * q * strength;
        c[at + 2] = 0.05f + 0.27f * q;
    }
}
