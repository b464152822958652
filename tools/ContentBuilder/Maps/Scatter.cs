namespace LastCamp.ContentBuilder;

/// <summary>
/// Strews props over the ground, as woods and meadows do: {"props":[...],"box":[[x,z],[x,z]],"count":200,"gap":3,"avoid":[[x,z,x,z]],"scale":[0.8,1.2]}.
/// </summary>
static class Scatter
{
    internal static IEnumerable<MapNode> Grow(MapNode from, SourceValue recipe, Terrain terrain, Ground ground)
    {
        var r = new Recipe(recipe);
        V3[] box = r.Points("box");
        string[] props = [.. r.Items("props").Select(p => p.Text ?? "")];
        float gap = r.Number("gap", 2), steep = r.Number("steep", 0.9f), sink = r.Number("sink", 0.1f);
        V3 scale = r.Vector("scale", new V3(0.8f, 1.2f, 0));
        // A wood is thick in some places and open in others.
        float patches = r.Number("patches", 0);
        List<float[]> avoid = [.. r.Items("avoid").Select(a => ValueCompiler.Floats(a, 4)).OfType<float[]>()];
        int count = r.Whole("count", 50);
        bool solid = r.Truth("solid");
        r.Close();
        if (box.Length != 2 || props.Length == 0)
        {
            recipe.Complain("a scatter needs a box of two points, and props");
            yield break;
        }

        var dice = new Dice(r.Seed);
        var taken = new HashSet<(int, int)>();
        for (int tries = 0; count > 0 && tries < 20_000; tries++)
        {
            float x = dice.Range(box[0].X, box[1].X), z = dice.Range(box[0].Z, box[1].Z), size = dice.Range(scale.X, scale.Y), turn = dice.Range(0, 360);
            string prop = props[dice.Below(props.Length)];
            float u = x - ground.Corner.X, v = z - ground.Corner.Z;
            float slope = MathF.Max(MathF.Abs(terrain.HeightAt(u + 1, v) - terrain.HeightAt(u - 1, v)), MathF.Abs(terrain.HeightAt(u, v + 1) - terrain.HeightAt(u, v - 1))) / 2;
            if (slope > steep || terrain.HeightAt(u, v) < ground.Water || avoid.Exists(a => x > a[0] && z > a[1] && x < a[2] && z < a[3]))
                continue;
            if (patches > 0 && Noise.Hills(x / patches, z / patches + r.Seed, 2) < 0.48f)
                continue;
            if (!taken.Add(((int)(x / gap), (int)(z / gap))))
                continue;
            count--;
            yield return new MapNode
            {
                At = from.At, Name = prop, Prop = prop, IsFar = !solid, Static = true, Layer = solid ? (int)ELayer.Plants : 0,
                Place = new V3(x, terrain.HeightAt(u, v) - sink, z), Euler = new V3(0, turn, 0), Scale = new V3(size),
            };
        }
    }
}
