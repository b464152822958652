namespace LastCamp.ContentBuilder;

/// <summary>Draws things as seen from straight above, x to the right and z up: for authors who want to see what they did.</summary>
sealed class TopView(V3 corner, float size, int points)
{
    const int Shallow = 0x63C5BD, Deep = 0x23718F, Beach = 0xE6D2A4;

    /// <summary>How deep water hides its ground, and up to which height sand lies at its edge.</summary>
    const float Bottom = 8, Surf = 2.2f;

    static V3 ToSun => SimMath.Normalize(new V3(-0.5f, 0.8f, 0.45f));

    readonly float[] heights = Filled(points * points);
    readonly Rgba[] colors = new Rgba[points * points];
    readonly V3[] normals = new V3[points * points];
    readonly float perMetre = points / size;

    internal static TopView Of(MiniMap area, int points, MapBuild build, Ground? ground, Terrain? terrain)
    {
        var view = new TopView(area.Corner, area.Size, points);
        if (terrain is not null)
            view.Add(terrain, ground!);
        foreach ((Mesh mesh, M4 at) in build.Built.Concat(build.Drawn))
            view.Add(mesh, at);
        foreach ((V3 middle, V2 size) in build.Waters)
            view.Flood(middle, size);
        return view;
    }

    void Add(Terrain terrain, Ground ground)
    {
        Texture paint = ground.Cover.ToPicture();
        float across = terrain.Cells * terrain.Cell;
        for (int i = 0; i < colors.Length; i++)
        {
            float x = corner.X + (i % points + 0.5f) / perMetre - ground.Corner.X, z = corner.Z + (i / points + 0.5f) / perMetre - ground.Corner.Z;
            if (x < 0 || z < 0 || x >= across || z >= across || terrain.Hole((int)(x / terrain.Cell), (int)(z / terrain.Cell)))
                continue;
            Rgba p = paint.Pixels[(int)(z / across * paint.Height) * paint.Width + (int)(x / across * paint.Width)];
            heights[i] = terrain.HeightAt(x, z) + ground.Corner.Y;
            normals[i] = SimMath.Normalize(new V3(terrain.HeightAt(x - 1, z) - terrain.HeightAt(x + 1, z), 2, terrain.HeightAt(x, z - 1) - terrain.HeightAt(x, z + 1)));
            Rgba color = Rgba.Mix(Rgba.Hex(GroundCover.ColorOf(p)), Rgba.Hex(0xA19180), MathF.Max(p.B / 255f, Noise.Step(0.15f, 0.35f, 1 - normals[i].Y)));
            color = Rgba.Mix(Rgba.Mix(color, Rgba.Hex(0xE0C48F), p.A / 255f), Rgba.Hex(0xC49C6C), Noise.Step(0.46f, 0.54f, p.G / 255f));
            colors[i] = Rgba.Mix(Rgba.Hex(Beach), color, Noise.Step(Surf - 0.6f, Surf + 0.6f, heights[i] - ground.Water));
        }
    }

    void Flood(V3 middle, V2 size)
    {
        for (int i = 0; i < colors.Length; i++)
        {
            float x = corner.X + (i % points + 0.5f) / perMetre - middle.X, z = corner.Z + (i / points + 0.5f) / perMetre - middle.Z, deep = middle.Y - heights[i];
            if (deep > 0 && MathF.Abs(x) < size.X / 2 && MathF.Abs(z) < size.Y / 2)
                (heights[i], colors[i], normals[i]) = (middle.Y, Rgba.Mix(Rgba.Hex(Shallow), Rgba.Hex(Deep), SimMath.Clamp01(deep / Bottom)), V3.UnitY);
        }
    }

    void Add(Mesh mesh, M4 at)
    {
        for (int part = 0; part < mesh.Parts; part++)
        {
            int[] t = mesh.Triangles(part);
            for (int i = 0; i < t.Length; i += 3)
                Triangle(at.Point(mesh.Vertices[t[i]]), at.Point(mesh.Vertices[t[i + 1]]), at.Point(mesh.Vertices[t[i + 2]]), mesh.Colors[t[i]]);
        }
    }

    /// <summary>Outlines the ground on which characters walk.</summary>
    internal void Add(NavData ways)
    {
        for (int q = 0; q < ways.Polygons; q++)
        {
            for (int i = ways.Firsts[q]; i < ways.Firsts[q + 1]; i++)
                Line(ways.Corners[i], ways.Corners[i + 1 == ways.Firsts[q + 1] ? ways.Firsts[q] : i + 1], Rgba.Hex(0x2B6BFF));
        }
    }

    internal void Line(V3 a, V3 b, Rgba color)
    {
        int steps = (int)(SimMath.Distance(a, b) * perMetre) + 1;
        for (int i = 0; i <= steps; i++)
            Dot(a + (b - a) * ((float)i / steps), 0, color);
    }

    internal void Dot(V3 p, int radius, Rgba color)
    {
        int x = (int)((p.X - corner.X) * perMetre), y = (int)((p.Z - corner.Z) * perMetre);
        for (int j = Math.Max(0, y - radius); j <= Math.Min(points - 1, y + radius); j++)
        {
            for (int i = Math.Max(0, x - radius); i <= Math.Min(points - 1, x + radius); i++)
            {
                colors[j * points + i] = color;
                normals[j * points + i] = default;
            }
        }
    }

    internal Texture ToPicture()
    {
        var picture = new Rgba[colors.Length];
        for (int i = 0; i < picture.Length; i++)
        {
            if (normals[i] == default)
            {
                picture[i] = colors[i] == default ? Rgba.Hex(0x2A3238) : colors[i];
                continue;
            }
            float light = 0.62f + 0.42f * MathF.Max(0, SimMath.Dot(normals[i], ToSun));
            // Whatever stands higher towards the sun throws a short shadow, so that heights can be read.
            for (int k = 1; k <= 12; k++)
            {
                int x = i % points - k, y = i / points + k;
                if (x >= 0 && y < points && heights[y * points + x] > heights[i] + 0.4f + k / perMetre * 1.3f)
                {
                    light *= 0.7f;
                    break;
                }
            }
            picture[i] = colors[i].Times(light);
        }
        return Texture.Of(points, points, picture);
    }

    void Triangle(V3 a, V3 b, V3 c, Rgba color)
    {
        V3 normal = SimMath.UnitNormal(a, b, c);
        if (normal.Y < 0.02f)
            return;
        float ax = (a.X - corner.X) * perMetre, ay = (a.Z - corner.Z) * perMetre, bx = (b.X - corner.X) * perMetre, by = (b.Z - corner.Z) * perMetre;
        float cx = (c.X - corner.X) * perMetre, cy = (c.Z - corner.Z) * perMetre, area = (bx - ax) * (cy - ay) - (by - ay) * (cx - ax);
        if (area == 0)
            return;
        int x0 = Math.Max(0, (int)MathF.Floor(MathF.Min(ax, MathF.Min(bx, cx)))), x1 = Math.Min(points - 1, (int)MathF.Max(ax, MathF.Max(bx, cx)));
        int y0 = Math.Max(0, (int)MathF.Floor(MathF.Min(ay, MathF.Min(by, cy)))), y1 = Math.Min(points - 1, (int)MathF.Max(ay, MathF.Max(by, cy)));
        for (int y = y0; y <= y1; y++)
        {
            for (int x = x0; x <= x1; x++)
            {
                float px = x + 0.5f, py = y + 0.5f;
                float v = ((px - ax) * (cy - ay) - (py - ay) * (cx - ax)) / area, w = ((bx - ax) * (py - ay) - (by - ay) * (px - ax)) / area;
                if (v < 0 || w < 0 || v + w > 1)
                    continue;
                float h = a.Y + (b.Y - a.Y) * v + (c.Y - a.Y) * w;
                int i = y * points + x;
                if (h <= heights[i])
                    continue;
                (heights[i], colors[i], normals[i]) = (h, color, normal);
            }
        }
    }

    static float[] Filled(int count)
    {
        float[] all = new float[count];
        Array.Fill(all, float.MinValue);
        return all;
    }
}
