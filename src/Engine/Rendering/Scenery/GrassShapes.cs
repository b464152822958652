namespace LastCamp.Engine;

/// <summary>Makes the tufts of a meadow: short grass, tall dry grass and four flowers, each finer near by than far away.</summary>
static class GrassShapes
{
    internal const int Kinds = 7, Levels = 3, Tall = 2, FirstFlower = 3;

    internal static Mesh Make(int kind, int level)
    {
        var random = new Random(kind * 7 + 1);
        var tuft = new Tuft(random);
        if (kind >= FirstFlower)
        {
            int color = (kind - FirstFlower) switch { 0 => 0xEFE6D2, 1 => 0xEBA0A8, 2 => 0xF0C050, _ => 0xA79CDC };
            for (int i = 0; i < (level == 0 ? 6 : 4); i++)
                tuft.Flower(Rgba.Hex(color), level);
        }
        else
        {
            float height = kind switch { 0 => 0.34f, 1 => 0.46f, _ => 0.75f };
            int blades = level switch { 0 => 15, 1 => 9, _ => 5 };
            for (int i = 0; i < blades; i++)
                tuft.Blade(height, level, kind == Tall);
        }
        return tuft.ToMesh($"grass {kind} {level}");
    }

    sealed class Tuft(Random random)
    {
        readonly List<V3> places = [], normals = [];
        readonly List<V2> uv = [];
        readonly List<Rgba> colors = [];
        readonly List<Finish> finishes = [];
        readonly List<int> triangles = [];

        float Unit() => (float)random.NextDouble();

        internal void Blade(float height, int level, bool dry)
        {
            V3 at = Around(0.38f);
            float turn = Unit() * MathF.Tau, width = (level switch { 0 => 0.017f, 1 => 0.027f, _ => 0.045f }) * (0.7f + 0.6f * Unit());
            V3 side = new V3(MathF.Cos(turn), 0, MathF.Sin(turn)) * width;
            V3 lean = new V3(MathF.Sin(turn), 0, -MathF.Cos(turn)) * (0.15f + 0.5f * Unit()) * (Unit() > 0.5f ? 1 : -1);
            float high = height * (0.55f + 0.6f * Unit()), bright = 0.85f + 0.3f * Unit();
            V3 middle = at + new V3(0, high * 0.55f, 0) + lean * high * 0.22f, top = at + new V3(0, high, 0) + lean * high * 0.75f;
            V3 normal = SimMath.Normalize(new V3(lean.X * 0.25f, 1, lean.Z * 0.25f));
            Rgba kind = new(255, 255, 255, (byte)(dry ? 128 : 0));
            int a = Corner(at - side, normal, 0, bright, kind), b = Corner(at + side, normal, 0, bright, kind);
            if (level == 0)
            {
                int c = Corner(middle + side * 0.75f, normal, 0.55f, bright, kind), d = Corner(middle - side * 0.75f, normal, 0.55f, bright, kind);
                int e = Corner(top, normal, 1, bright, kind);
                triangles.AddRange([a, b, c, a, c, d, d, c, e]);
            }
            else
            {
                triangles.AddRange([a, b, Corner(top, normal, 1, bright, kind)]);
            }
            if (!dry || Unit() < 0.35f)
                return;
            V3 ear = side * (level == 0 ? 1.1f : 0.9f);
            int low = Corner(top - new V3(0, 0.1f, 0), normal, 1.2f, bright, kind), tip = Corner(top + new V3(0, 0.2f, 0), normal, 1.3f, bright, kind);
            triangles.AddRange([low, Corner(top + ear + new V3(0, 0.05f, 0), normal, 1.2f, bright, kind), tip]);
            if (level == 0)
                triangles.AddRange([low, tip, Corner(top - ear + new V3(0, 0.05f, 0), normal, 1.2f, bright, kind)]);
        }

        internal void Flower(Rgba color, int level)
        {
            V3 at = Around(0.4f);
            float high = 0.28f + 0.3f * Unit();
            V3 top = at + new V3(0, high, 0);
            Rgba stem = Rgba.Hex(0x5F8A36);
            triangles.AddRange([Corner(at - new V3(0.008f, 0, 0), V3.UnitY, 0, 1, stem), Corner(at + new V3(0.008f, 0, 0), V3.UnitY, 0, 1, stem), Corner(top, V3.UnitY, 1, 1, stem)]);
            int petals = level == 0 ? 5 : 3;
            for (int k = 0; k < petals; k++)
            {
                float a = k * MathF.Tau / petals;
                V3 out1 = new V3(MathF.Cos(a), 0.25f, MathF.Sin(a)) * 0.044f, across = new V3(-MathF.Sin(a), 0, MathF.Cos(a)) * (level == 0 ? 0.021f : 0.034f);
                triangles.AddRange([Corner(top, V3.UnitY, 1, 1, color), Corner(top + out1 + across, V3.UnitY, 1, 1, color), Corner(top + out1 - across, V3.UnitY, 1, 1, color)]);
            }
            if (level > 0)
                return;
            Rgba heart = Rgba.Hex(0xF2B233);
            V3 up = top + new V3(0, 0.016f, 0);
            triangles.AddRange([Corner(up + new V3(0.014f, 0, 0), V3.UnitY, 1, 1, heart), Corner(up + new V3(-0.009f, 0, 0.016f), V3.UnitY, 1, 1, heart), Corner(up + new V3(-0.009f, 0, -0.016f), V3.UnitY, 1, 1, heart)]);
        }

        V3 Around(float reach)
        {
            float a = Unit() * MathF.Tau, r = MathF.Sqrt(Unit()) * reach;
            return new V3(MathF.Cos(a) * r, 0, MathF.Sin(a) * r);
        }

        int Corner(V3 at, V3 normal, float up, float bright, Rgba color)
        {
            places.Add(at);
            normals.Add(normal);
            uv.Add(new V2(up, bright));
            colors.Add(color);
            finishes.Add(Finish.Of(wind: up * up * 0.6f));
            return places.Count - 1;
        }

        internal Mesh ToMesh(string name)
        {
            var mesh = new Mesh { Name = name, Vertices = [.. places], Normals = [.. normals], Colors = [.. colors], Finishes = [.. finishes] };
            mesh.SetUV(0, [.. uv]);
            mesh.SetTriangles(0, [.. triangles]);
            return mesh;
        }
    }
}
