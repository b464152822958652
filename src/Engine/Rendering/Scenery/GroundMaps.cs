using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>A terrain's pictures on the graphics card: its heights, its slopes with its holes, and where hills hide the sun.</summary>
sealed class GroundMaps
{
    readonly Painter painter;
    readonly Terrain terrain;
    readonly float[] heights;
    readonly int side;
    GpuPicture? sunMap;
    V3 sun;

    internal GroundMaps(Painter painter, Terrain terrain)
    {
        this.painter = painter;
        this.terrain = terrain;
        side = terrain.Cells + 1;
        heights = new float[side * side];
        float step = (terrain.High - terrain.Low) / 65535;
        for (int i = 0; i < heights.Length; i++)
            heights[i] = terrain.Low + terrain.Heights[i] * step;
        Heights = painter.Gpu.Picture("heights", new PictureForm(side, side, PictureKind.Height));
        painter.Gpu.Fill(Heights, 0, 0, side, side, MemoryMarshal.AsBytes(terrain.Heights.AsSpan()));
        Slopes = painter.Make("slopes", terrain.Cells, terrain.Cells, MakeSlopes(), mips: true);
    }

    internal Terrain Terrain => terrain;
    internal GpuPicture Heights { get; }
    internal GpuPicture Slopes { get; }

    /// <summary>For each place the height below which hills hide the sun.</summary>
    internal GpuPicture SunMap(V3 toSun)
    {
        if (sunMap is not null && toSun == sun)
            return sunMap;
        sun = toSun;
        sunMap ??= painter.Gpu.Picture("hidden sun", new PictureForm(side, side, PictureKind.Height));
        painter.Gpu.Fill(sunMap, 0, 0, side, side, MemoryMarshal.AsBytes(MakeShadows(toSun).AsSpan()));
        return sunMap;
    }

    Rgba[] MakeSlopes()
    {
        int n = terrain.Cells;
        var slopes = new Rgba[n * n];
        for (int z = 0; z < n; z++)
        {
            for (int x = 0; x < n; x++)
            {
                float a = heights[z * side + x], b = heights[z * side + x + 1], c = heights[(z + 1) * side + x], d = heights[(z + 1) * side + x + 1];
                V3 normal = SimMath.Normalize(new V3((a + c - b - d) / 2, terrain.Cell, (a + b - c - d) / 2));
                slopes[z * n + x] = new Rgba(Byte(normal.X), Byte(normal.Z), 0, (byte)(terrain.Hole(x, z) ? 0 : 255));
            }
        }
        return slopes;
    }

    // Walks away from the sun row by row: a place is hidden up to where the ray over the row before comes down.
    ushort[] MakeShadows(V3 toSun)
    {
        float flat = MathF.Sqrt(toSun.X * toSun.X + toSun.Z * toSun.Z);
        var hidden = new float[heights.Length];
        Array.Fill(hidden, terrain.Low);
        if (flat > 0.01f && toSun.Y > 0)
        {
            bool alongX = MathF.Abs(toSun.X) > MathF.Abs(toSun.Z);
            float main = alongX ? toSun.X : toSun.Z, other = (alongX ? toSun.Z : toSun.X) / MathF.Abs(main);
            float drop = toSun.Y / MathF.Abs(main) * terrain.Cell;
            int towards = main > 0 ? 1 : -1;
            for (int i = 1; i < side; i++)
            {
                int row = towards > 0 ? side - 1 - i : i;
                for (int j = 0; j < side; j++)
                {
                    float from = Math.Clamp(j + other, 0, side - 1);
                    int k = Math.Min((int)from, side - 2);
                    float t = from - k;
                    int p = At(row + towards, k), q = At(row + towards, k + 1);
                    float over = MathF.Max(hidden[p], heights[p]) * (1 - t) + MathF.Max(hidden[q], heights[q]) * t;
                    hidden[At(row, j)] = MathF.Max(over - drop, terrain.Low);
                }
            }

            int At(int row, int j) => alongX ? j * side + row : row * side + j;
        }
        var packed = new ushort[hidden.Length];
        float scale = 65535 / (terrain.High - terrain.Low);
        for (int i = 0; i < packed.Length; i++)
            packed[i] = (ushort)Math.Clamp((hidden[i] - terrain.Low) * scale, 0, 65535);
        return packed;
    }

    static byte Byte(float v) => (byte)((v * 0.5f + 0.5f) * 255 + 0.5f);

    internal void Free()
    {
        painter.Gpu.Free(Heights);
        painter.Gpu.Free(Slopes);
        if (sunMap is not null)
            painter.Gpu.Free(sunMap);
    }
}
