namespace LastCamp.ContentBuilder;

/// <summary>Takes pictures of a person in the evening sun, in front of nothing.</summary>
sealed class Studio
{
    /// <summary>Points a side that make one point of the picture.</summary>
    const int Fine = 4;

    const int SkyLamps = 28, SharpShadow = 1024, SoftShadow = 256;
    const float Distance = 3, GoldenAngle = 2.39996f, Gamma = 2.2f, Shininess = 40, FullGlow = 4;

    static V3 Sky => new(0.52f, 0.66f, 0.95f);
    static V3 Ground => new(0.62f, 0.46f, 0.32f);

    readonly Corner[] corners;
    readonly Lamp[] spots, sky;

    /// <param name="corners">Three for each triangle.</param>
    internal Studio(Corner[] corners)
    {
        this.corners = corners;
        spots =
        [
            new Lamp(new V3(0.62f, 0.42f, 0.75f), new V3(1.9f, 1.5f, 1.05f), SharpShadow, corners),
            new Lamp(new V3(-0.8f, 0.35f, -0.6f), new V3(1.3f, 1.6f, 1.9f), SharpShadow, corners),
        ];
        sky = [.. Enumerable.Range(0, SkyLamps).Select(SkyLamp)];
    }

    Lamp SkyLamp(int i)
    {
        float up = 1 - (i + 0.5f) * 2 / SkyLamps, round = MathF.Sqrt(1 - up * up);
        V3 towards = new(SimMath.Cos(i * GoldenAngle) * round, up, SimMath.Sin(i * GoldenAngle) * round);
        return new Lamp(towards, SimMath.Lerp(Ground, Sky, Noise.Step(-0.4f, 0.4f, up)) * (4f / SkyLamps), SoftShadow, corners);
    }

    /// <param name="metres">How much of the person fits into the picture's height.</param>
    internal Texture Shoot(int width, int height, V3 middle, float metres)
    {
        V3 ahead = -V3.UnitZ;
        Spot eye = Body.Facing(middle - ahead * Distance, ahead, V3.UnitY);
        V3[] seen = Array.ConvertAll(corners, corner =>
        {
            V3 p = eye.Local(corner.Place);
            float scale = Fine * height / metres * Distance / p.Z;
            return new V3(Fine * width / 2f + p.X * scale, Fine * height / 2f + p.Y * scale, -1 / p.Z);
        });
        var raster = new Raster(width * Fine, height * Fine);
        for (int i = 0; i < seen.Length; i += 3)
            raster.Fill(i, seen[i], seen[i + 1], seen[i + 2]);
        var picture = new Rgba[width * height];
        for (int i = 0; i < picture.Length; i++)
            picture[i] = Point(raster, seen, i % width * Fine, i / width * Fine, -ahead);
        return Texture.Of(width, height, picture);
    }

    Rgba Point(Raster raster, V3[] seen, int left, int low, V3 toEye)
    {
        V3 sum = default, color = default;
        int covered = 0, lit = Raster.Nothing;
        for (int k = 0; k < Fine * Fine; k++)
        {
            int x = left + k % Fine, y = low + k / Fine, first = raster.TriangleAt(x, y);
            if (first == Raster.Nothing)
                continue;
            if (first != lit)
                (lit, color) = (first, Lit(first, Raster.Shares(x, y, seen[first], seen[first + 1], seen[first + 2]), toEye));
            sum += color;
            covered++;
        }
        sum /= Math.Max(1, covered);
        return Rgba.From(new Color(sum.X, sum.Y, sum.Z, (float)covered / (Fine * Fine)));
    }

    V3 Lit(int first, V3 share, V3 toEye)
    {
        Corner a = corners[first], b = corners[first + 1], c = corners[first + 2];
        V3 at = a.Place * share.X + b.Place * share.Y + c.Place * share.Z, normal = SimMath.Normalize(a.Normal * share.X + b.Normal * share.Y + c.Normal * share.Z);
        V3 light = new(FullGlow * a.Finish.Glow / byte.MaxValue), shine = default;
        foreach (Lamp lamp in sky)
            light += lamp.Color * lamp.On(at, normal);
        foreach (Lamp lamp in spots)
        {
            V3 falls = lamp.Color * lamp.On(at, normal);
            light += falls;
            shine += falls * SimMath.Pow(MathF.Max(0, SimMath.Dot(normal, SimMath.Normalize(lamp.Towards + toEye))), Shininess);
        }
        shine *= 0.5f * a.Finish.Gloss / byte.MaxValue;
        Color paint = a.Color.Color;
        return new V3(Shown(paint.R, light.X, shine.X), Shown(paint.G, light.Y, shine.Y), Shown(paint.B, light.Z, shine.Z));
    }

    /// <summary>Bright light rolls off softly, as on film.</summary>
    static float Shown(float paint, float light, float shine)
    {
        float v = SimMath.Pow(paint, Gamma) * light + shine;
        return SimMath.Pow(v / MathF.Sqrt(1 + v * v), 1 / Gamma);
    }
}
