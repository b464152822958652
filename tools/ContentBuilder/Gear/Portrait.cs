namespace LastCamp.ContentBuilder;

/// <summary>A small picture of a mesh in soft light on nothing: icons and silhouettes.</summary>
sealed class Portrait
{
    /// <summary>Points a side that make one point of the picture.</summary>
    const int Fine = 4;

    static V3 ToSun => SimMath.Normalize(new V3(-0.45f, 0.75f, -0.5f));

    readonly int width, height;
    readonly float[] depths;
    readonly Rgba[] colors;

    /// <param name="yaw">From where one looks: 0 sees the front, 90 the right side.</param>
    internal Portrait(Mesh mesh, int width, int height, float yaw, float pitch)
    {
        (this.width, this.height) = (width, height);
        depths = new float[width * height * Fine * Fine];
        colors = new Rgba[depths.Length];
        Array.Fill(depths, float.MaxValue);

        // Looked at from the front, the thing's left is on the right.
        Q turn = SimMath.Mul(SimMath.Euler(-pitch, 0, 0), SimMath.Euler(0, 180 - yaw, 0));
        V3[] seen = Array.ConvertAll(mesh.Vertices, v => SimMath.Rotate(turn, v));
        V3 low = seen.Aggregate(V3.Min), high = seen.Aggregate(V3.Max);
        float scale = 0.94f * Fine * MathF.Min(width / (high.X - low.X), height / (high.Y - low.Y));
        V3 middle = (low + high) / 2, center = new(width * Fine / 2f, height * Fine / 2f, 0);
        seen = Array.ConvertAll(seen, v => (v - middle) * scale + center);
        for (int part = 0; part < mesh.Parts; part++)
        {
            int[] t = mesh.Triangles(part);
            for (int i = 0; i < t.Length; i += 3)
                Fill(mesh, seen, t[i], t[i + 1], t[i + 2], turn);
        }
    }

    /// <param name="plain">White, whatever its colours.</param>
    internal Texture ToPicture(bool plain = false)
    {
        var picture = new Rgba[width * height];
        for (int i = 0; i < picture.Length; i++)
        {
            int r = 0, g = 0, b = 0, n = 0;
            for (int k = 0; k < Fine * Fine; k++)
            {
                int at = (i / width * Fine + k / Fine) * width * Fine + i % width * Fine + k % Fine;
                if (depths[at] == float.MaxValue)
                    continue;
                (r, g, b, n) = (r + colors[at].R, g + colors[at].G, b + colors[at].B, n + 1);
            }
            if (n > 0)
                picture[i] = new Rgba(plain ? (byte)255 : (byte)(r / n), plain ? (byte)255 : (byte)(g / n), plain ? (byte)255 : (byte)(b / n), (byte)(n * 255 / (Fine * Fine)));
        }
        return Texture.Of(width, height, picture);
    }

    void Fill(Mesh mesh, V3[] seen, int ia, int ib, int ic, Q turn)
    {
        V3 a = seen[ia], b = seen[ib], c = seen[ic];
        float area = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        if (area == 0)
            return;
        int wide = width * Fine, tall = height * Fine;
        int x0 = Math.Max(0, (int)MathF.Min(a.X, MathF.Min(b.X, c.X))), x1 = Math.Min(wide - 1, (int)MathF.Max(a.X, MathF.Max(b.X, c.X)) + 1);
        int y0 = Math.Max(0, (int)MathF.Min(a.Y, MathF.Min(b.Y, c.Y))), y1 = Math.Min(tall - 1, (int)MathF.Max(a.Y, MathF.Max(b.Y, c.Y)) + 1);
        for (int y = y0; y <= y1; y++)
        {
            for (int x = x0; x <= x1; x++)
            {
                float px = x + 0.5f, py = y + 0.5f;
                float v = ((px - a.X) * (c.Y - a.Y) - (py - a.Y) * (c.X - a.X)) / area, w = ((b.X - a.X) * (py - a.Y) - (b.Y - a.Y) * (px - a.X)) / area;
                if (v < 0 || w < 0 || v + w > 1)
                    continue;
                float depth = a.Z + (b.Z - a.Z) * v + (c.Z - a.Z) * w;
                int at = y * wide + x;
                if (depth >= depths[at])
                    continue;
                depths[at] = depth;
                V3 normal = SimMath.Normalize(SimMath.Rotate(turn, mesh.Normals[ia] * (1 - v - w) + mesh.Normals[ib] * v + mesh.Normals[ic] * w));
                colors[at] = Lit(mesh.Colors[ia], normal);
            }
        }
    }

    static Rgba Lit(Rgba color, V3 normal)
    {
        float sun = MathF.Max(0, SimMath.Dot(normal, ToSun)), sky = 0.5f + 0.5f * normal.Y;
        V3 light = new V3(0.5f, 0.52f, 0.58f) + new V3(0.1f, 0.13f, 0.2f) * sky + new V3(0.78f, 0.68f, 0.52f) * sun;
        return new Rgba(Byte(color.R * light.X), Byte(color.G * light.Y), Byte(color.B * light.Z), 255);

        static byte Byte(float v) => (byte)MathF.Min(255, v + 6);
    }
}
