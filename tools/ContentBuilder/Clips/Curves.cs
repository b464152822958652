/*
 * Works out poses by formula for clips that name a curve instead of keys. Find returns a function
 * of time in seconds; Breathe, Crawl and Flutter get it as a share of the clip's length, Kick as
 * it is. Each works on a copy of the start pose: controls that are added to keep what the pose
 * gives them, assigned ones lose it.
 */
namespace LastCamp.ContentBuilder;

/// <summary>Movements that are waves rather than keys.</summary>
static class Curves
{
    internal static Func<float, ControlPose>? Find(string name, ControlPose start, float length, float strength, SourceValue at)
    {
        // The name has to match the method exactly, capitals included. Crawl and Flutter take no
        // strength.
        switch (name)
        {
            case nameof(Breathe):
                return t => Breathe(start, t / length, strength);
            case nameof(Crawl):
                return t => Crawl(start, t / length, length);
            case nameof(Flutter):
                return t => Flutter(start, t / length);
            case nameof(Kick):
                return t => Kick(start, t, strength);
        }
        at.Complain($"there is no curve '{name}'");
        return null;
    }

    static float Sin(float angle) => SimMath.Sin(angle);
    static float Cos(float angle) => SimMath.Cos(angle);

    /// <summary>Waiting: the chest rises, head and weapon follow a little later.</summary>
    static ControlPose Breathe(ControlPose start, float phase, float k)
    {
        ControlPose c = start.Copy();
        // Whole waves in one phase, so the end meets the beginning. The delay of 0.5 is about 8
        // percent of the cycle, 0.95 about 15.
        float p = phase * 2 * MathF.PI, breath = Sin(p) + 0.22f * Sin(2 * p), late = Sin(p - 0.5f), later = Sin(p - 0.95f);
        c[Control.py] += 0.005f * breath * k - 0.002f;
        c[Control.px] += 0.006f * Cos(p) * k;
        c[Control.cp] -= 1.7f * breath * k;
        c[Control.rr] += 0.5f * Cos(p) * k;
        c[Control.cr] -= 0.6f * Cos(p) * k;
        c[Control.hp] += 1.1f * late * k;
        c[Control.hy] -= 1.6f * Cos(p + 0.4f) * k;
        c[Control.gy] += 0.008f * late * k;
        c[Control.gp] += 1.3f * later * k;
        c[Control.ga] -= 0.7f * Cos(p - 0.6f) * k;
        c[Control.pk] = 0.004f * late;
        c[Control.el] += 2 * late * k;
        c[Control.er] += 2.5f * late * k;
        // Hands that hang free sway with the shoulders.
        c[Control.ay] += 0.006f * late * k;
        c[Control.by] += 0.006f * late * k;
        return c;
    }

    /// <summary>On hands and knees, each limb standing still on the ground while the body passes over it.</summary>
    static ControlPose Crawl(ControlPose start, float phase, float length)
    {
        const float Speed = 0.9f, Contact = 0.62f;
        ControlPose c = start.Copy();
        // At a length of 1 the stride is 0.9 and half is 0.279: a limb on the ground goes from
        // 0.279 to -0.279. The clip's pace comes from its own "speed", which has to agree with
        // Speed for limbs to stand still.
        float stride = Speed * length, half = stride * Contact / 2;
        Limb(Control.Lx, 0, 0.035f, -0.03f);
        Limb(Control.Rx, 0.5f, 0.035f, 0.03f);
        // Each hand follows the opposite foot by 0.06 of a cycle. Hands move in the body's space
        // only if the start pose has hs at 1.
        Limb(Control.ax, 0.44f, 0.11f, -0.05f);
        Limb(Control.bx, 0.94f, 0.11f, 0.05f);
        float q = phase * 2 * MathF.PI;
        c[Control.ry] = -7 * Sin(q);
        c[Control.cy] = 13 * Sin(q - 0.2f);
        c[Control.rr] = -4 * Sin(q);
        c[Control.px] = 0.03f * Sin(q);
        c[Control.py] += 0.012f * Cos(2 * q);
        c[Control.cp] += 3 * Cos(2 * q - 0.6f);
        c[Control.hp] += 4 * Cos(2 * q - 1.2f);
        c[Control.hy] = -6 * Sin(q + 0.3f);
        c[Control.cr] = 5 * Sin(q - 0.3f);
        return c;

        void Limb(Control first, float later, float lift, float outwards)
        {
            // The place is reached by counting on from the first control, so x, y and z must stay
            // neighbours in Control.
            int x = (int)first;
            // Air runs from 0 to 1 while the limb is lifted. The slope is 0.3 of the speed on the
            // ground, counted in air time, so the limb lifts off and lands still moving backwards.
            float p = (phase + later) % 1, air = (p - Contact) / (1 - Contact), slope = -stride * (1 - Contact) * 0.3f;
            if (p < Contact)
            {
                c[x + 2] += half - stride * p;
                return;
            }
            c[x + 2] += KeyCurve.Between(-half, half, slope, slope, air);
            // The sine is 0 at both ends, so height and sideways swing join the time on the ground
            // without a jump.
            c[x + 1] += lift * Sin(MathF.PI * air);
            c[x] += outwards * Sin(MathF.PI * air);
        }
    }

    /// <summary>Falling from the sky with arms and legs spread.</summary>
    static ControlPose Flutter(ControlPose start, float phase)
    {
        ControlPose c = start.Copy();
        // The whole multiples of p close the loop. Left and right limbs are 2.6 radians apart,
        // about 149 degrees, and so move nearly against each other.
        float p = phase * 2 * MathF.PI;
        c[Control.rr] = 2.5f * Sin(p);
        c[Control.py] += 0.012f * Cos(p);
        c[Control.ay] += 0.022f * Sin(p + 1);
        c[Control.az] -= 0.024f * Sin(2 * p);
        c[Control.by] += 0.022f * Sin(p + 3.6f);
        c[Control.bz] -= 0.024f * Sin(2 * p + 1.9f);
        c[Control.Lz] -= 0.032f * Sin(p + 0.8f);
        c[Control.Rz] -= 0.032f * Sin(p + 3.4f);
        c[Control.Lx] += 0.012f * Sin(2 * p);
        c[Control.pt] = 3 * Sin(2 * p);
        c[Control.pk] = 0.008f * Sin(2 * p + 1);
        c[Control.hp] += 1.5f * Sin(p + 2);
        return c;
    }

    /// <summary>The recoil of one shot: the weapon jumps back and up, the shoulder takes it.</summary>
    static ControlPose Kick(ControlPose start, float t, float k)
    {
        ControlPose c = start.Copy();
        // Both rise from 0 to k in a straight line and then fade, meeting at the peak. Sharp peaks
        // at 0.018 seconds and swings through zero at about 0.09, so the weapon runs slightly past
        // its rest; soft peaks at 0.04 and only sinks, to about a fifth at 0.14.
        float sharp = k * (t < 0.018f ? t / 0.018f : Fading(26, t - 0.018f) * Cos((t - 0.018f) * 22)), soft = k * (t < 0.04f ? t / 0.04f : Fading(16, t - 0.04f));
        c[Control.gz] -= 0.038f * sharp;
        c[Control.gp] -= 4.6f * soft;
        c[Control.gy] += 0.008f * soft;
        c[Control.ga] += 0.8f * soft;
        c[Control.cp] -= 3 * soft;
        c[Control.cy] += 2.6f * soft;
        c[Control.hp] += 1.6f * sharp;
        c[Control.hr] += 1.2f * sharp;
        c[Control.pz] -= 0.008f * soft;
        c[Control.pk] += 0.01f * sharp;
        return c;
    }

    /// <summary>
    /// Falls from 1 at time 0 to about 0.37 after 1 / rate seconds; it is meant for times from 0
    /// on, as it grows above 1 before that.
    /// </summary>
    static float Fading(float rate, float t) => SimMath.Pow(2.7182817f, -rate * t);
}
