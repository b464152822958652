namespace LastCamp.ContentBuilder;

/// <summary>What hangs on the body follows its chest like on springs: the weapon, the head, the pack.</summary>
static class LateParts
{
    readonly record struct Spring(Control Control, int Axis, float Gain, float Hertz, float Damping);

    static ReadOnlySpan<Spring> Springs =>
    new Spring[]
    {
        new(Control.gy, 1, 0.55f, 3.2f, 0.42f),
        new(Control.gp, 1, -70, 2.8f, 0.42f),
        new(Control.pk, 1, 0.55f, 3.6f, 0.35f),
        new(Control.pt, 2, 60, 3.2f, 0.35f),
        new(Control.hp, 1, -42, 3.4f, 0.5f),
        new(Control.gx, 0, 0.5f, 2.4f, 0.45f),
        new(Control.gr, 0, -80, 2.4f, 0.45f),
    };

    internal static void Apply(ControlPose[] poses, float step, bool loop, bool blade)
    {
        int last = poses.Length - 1;
        V3[] pull = Acceleration(Array.ConvertAll(poses, p => new Body(p, blade).Bones[Body.UpperChest].At), step, loop);
        foreach (Spring s in Springs)
        {
            float tight = 2 * MathF.PI * s.Hertz, value = 0, speed = 0;
            float[] late = new float[last + 1];
            // A loop runs until its end meets its beginning.
            for (int round = loop ? 12 : 1; round > 0; round--)
            {
                for (int i = 0; i < last; i++)
                {
                    late[i] = value;
                    float force = pull[i][s.Axis] * s.Gain;
                    for (int part = 0; part < 8; part++)
                    {
                        speed += (-tight * tight * value - 2 * s.Damping * tight * speed - force) * step / 8;
                        value += speed * step / 8;
                    }
                }
            }
            late[last] = loop ? late[0] : value;
            bool turns = s.Control is Control.gp or Control.gr or Control.hp or Control.pt;
            float most = turns ? 9 : 0.045f;
            for (int i = 0; i <= last; i++)
                poses[i][s.Control] += most * Soft(late[i] / most);
        }
    }

    static V3[] Acceleration(V3[] places, float step, bool loop)
    {
        int last = places.Length - 1;
        V3[] pull = new V3[last + 1];
        for (int i = 0; i <= last; i++)
            pull[i] = (places[Beside(i, -1)] + places[Beside(i, 1)] - places[i] * 2) / (step * step);
        for (int round = 0; round < 2; round++)
        {
            V3[] rough = [.. pull];
            for (int i = 0; i <= last; i++)
                pull[i] = (rough[Beside(i, -1)] + rough[i] * 2 + rough[Beside(i, 1)]) / 4;
        }
        return pull;

        int Beside(int i, int by) => loop ? (i % last + by + last) % last : Math.Clamp(i + by, 0, last);
    }

    /// <summary>Grows ever more slowly towards 1.</summary>
    static float Soft(float x)
    {
        float e = SimMath.Pow(2.7182817f, 2 * Math.Clamp(x, -8, 8));
        return (e - 1) / (e + 1);
    }
}
