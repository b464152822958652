namespace LastCamp.ContentBuilder;

// What is laid on a form: cloth, plates, straps and paint.
sealed partial class Figure
{
    /// <summary>Beyond the lowest and the highest ring of every form.</summary>
    const float Bottom = -9, Top = 9;

    const float Lining = 0.55f;

    /// <summary>Coarser levels have fewer sides, and the coarsest only every second ring.</summary>
    Form Shape(int sides, float power, params ReadOnlySpan<(float Y, float X, float Z, float Ahead)> rings)
    {
        int last = rings.Length - 1;
        return new Form(s.Detail switch { 0 => sides, 1 => sides / 4 * 2 + 2, _ => 6 }, power, [.. rings.ToArray().Where((_, i) => s.Detail < 2 || i % 2 == 0 || i == last)]);
    }

    /// <summary>A hem that is alike on both sides, through pairs of angle and height.</summary>
    static Func<float, float> Hem(params float[] points) => angle => KeyCurve.At(MathF.Abs(SimMath.DeltaAngle(0, angle)), points);

    static void BothSides(Action<int> draw)
    {
        draw(-1);
        draw(1);
    }

    void Cover(Form form, float low = Bottom, float high = Top, float lift = 0) => Patch(form, -180, 180, low, high, lift);

    void Patch(Form form, float from, float to, float low, float high, float lift) => Patch(form, from, to, _ => low, _ => high, lift);

    /// <summary>A piece between two angles and two hems that stands off the form.</summary>
    /// <param name="lined">It hangs free, and one may see its inside.</param>
    void Patch(Form form, float from, float to, Func<float, float> low, Func<float, float> high, float lift, bool lined = false)
    {
        (from, to) = (MathF.Min(from, to), MathF.Max(from, to));
        float[] angles = [from, .. Enumerable.Range(-form.Sides, 2 * form.Sides + 1).Select(k => k * form.Step).Where(a => a > from + 1 && a < to - 1), to];
        float[] heights = form.Heights.ToArray();
        bool rimmed = lift > 0 && s.Detail == 0;
        float slope = lined ? 0 : 0.6f * lift;
        float Y(float angle, int ring) => MathF.Min(MathF.Max(heights[ring], low(angle)), high(angle));

        for (int k = 0; k + 1 < angles.Length; k++)
        {
            float a = angles[k], b = angles[k + 1];
            for (int i = 0; i + 1 < heights.Length; i++)
            {
                V3[] Quad(float by) => [form.At(a, Y(a, i), by), form.At(b, Y(b, i), by), form.At(b, Y(b, i + 1), by), form.At(a, Y(a, i + 1), by)];
                V3 outwards = form.Outwards((a + b) / 2, (Y(a, i) + Y(b, i + 1)) / 2);
                s.Mark(outwards, Quad(lift));
                if (lined)
                    Shaded(Lining, () => s.Mark(-outwards, Quad(0)));
            }
            if (!rimmed)
                continue;
            Rim(a, Y(a, 0), b, Y(b, 0), -slope, -V3.UnitY);
            Rim(a, Y(a, heights.Length - 1), b, Y(b, heights.Length - 1), slope, V3.UnitY);
        }
        for (int i = 0; rimmed && to - from < 360 && i + 1 < heights.Length; i++)
        {
            Rim(from, Y(from, i), from, Y(from, i + 1), 0, form.At(from - 1, Y(from, i)) - form.At(from, Y(from, i)));
            Rim(to, Y(to, i), to, Y(to, i + 1), 0, form.At(to + 1, Y(to, i)) - form.At(to, Y(to, i)));
        }

        void Rim(float a, float ya, float b, float yb, float foot, V3 outside) =>
            s.Mark(outside, form.At(a, ya, lift), form.At(b, yb, lift), form.At(b, yb + foot), form.At(a, ya + foot));
    }

    /// <summary>A strap, seam or stripe through pairs of angle and height.</summary>
    void Ribbon(Form form, float width, float lift, params ReadOnlySpan<float> way)
    {
        float piece = s.Detail == 0 ? 0.035f : 0.07f;
        var points = new List<(V3, V3)>();
        for (int i = 0; i + 3 < way.Length; i += 2)
        {
            int pieces = 1 + (int)(SimMath.Distance(form.At(way[i], way[i + 1]), form.At(way[i + 2], way[i + 3])) / piece);
            for (int k = i == 0 ? 0 : 1; k <= pieces; k++)
            {
                float angle = SimMath.Lerp(way[i], way[i + 2], (float)k / pieces), y = SimMath.Lerp(way[i + 1], way[i + 3], (float)k / pieces);
                points.Add((form.At(angle, y), form.Outwards(angle, y)));
            }
        }
        Strap(width, lift, [.. points]);
    }

    /// <summary>A round spot of paint.</summary>
    void Oval(Form form, float angle, float y, float degrees, float height, float lift)
    {
        int corners = s.Detail == 0 ? 12 : 5;
        V3 Edge(int k) => form.At(angle + degrees * SimMath.Cos(k * MathF.Tau / corners), y + height * SimMath.Sin(k * MathF.Tau / corners), lift);
        for (int k = 0; k < corners; k++)
            s.Mark(form.Outwards(angle, y), form.At(angle, y, lift), Edge(k), Edge(k + 1));
    }

    /// <summary>Something fixed to a form: z points away from it, y up.</summary>
    void On(Form form, float angle, float y, float lift, Action draw) => On(form.At(angle, y, lift), form.Outwards(angle, y), V3.UnitY, draw);

    void Shaded(float factor, Action draw)
    {
        Rgba pen = s.Color;
        s.Color = pen.Times(factor);
        draw();
        s.Color = pen;
    }

    /// <summary>A lock of hair, a feather or the end of a scarf: thick in the middle, pointed at its end.</summary>
    void Lock(V3 root, V3 middle, V3 tip, float width, float depth, V3 front) =>
        Tube([root, Between(root, middle, 0.6f), middle, Between(middle, tip, 0.55f), tip],
            [new V2(width, depth) * 0.7f, new(width, depth), new(width, depth), new V2(width, depth) * 0.65f, new(0.002f)], front, 6);

    /// <summary>A ring round the z axis.</summary>
    void Hoop(float radius, float thickness, int pieces = 12) =>
        s.Loft([.. Enumerable.Range(0, pieces + 1).Select(k => new V3(SimMath.Cos(k * MathF.Tau / pieces), SimMath.Sin(k * MathF.Tau / pieces), 0) * radius)],
            [.. Enumerable.Repeat(new V2(thickness), pieces + 1)], V3.UnitZ, 5);
}
