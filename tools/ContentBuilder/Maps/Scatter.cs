namespace LastCamp.ContentBuilder;

/// <summary>
/// Strews props over the ground, as woods and meadows do: {"props":[...],"box":[[x,z],[x,z]],"count":200,"gap":3,"avoid":[[x,z,x,z]],"scale":[0.8,1.2]}.
/// With "dense" they are small things that are drawn without a node for each, as many as the quality tier allows. With "wild" they keep to ground
/// that nobody uses, with "shore" to the water's edge, with "least" to slopes at least as steep.
/// "bury" tells for each prop how much deeper it sits the steeper the ground is: about half its width, or it overhangs the slope.
/// </summary>
static class Scatter
{
    const int MostTries = 60_000;

    /// <summary>How far the sea reaches up the shore, and what it washes round.</summary>
    const float Surf = 2.4f, Shore = 3, Shallow = 0.3f;

    const float Crown = 5.5f;

    /// <summary>What is strewn: a node for each thing, or one for all.</summary>
    internal static IEnumerable<MapNode> Strew(MapNode from, SourceValue recipe, Terrain terrain, Ground ground) =>
        recipe["dense"]?.Truth == true ? [Together(from, Grow(from, recipe, terrain, ground))] : Grow(from, recipe, terrain, ground);

    static MapNode Together(MapNode from, IEnumerable<MapNode> things)
    {
        var set = new MapNode { At = from.At, Name = "Props", Static = true };
        IEnumerable<SourceValue> kinds = things.GroupBy(static t => t.Prop).Select(kind => set.Value(new List<KeyValuePair<string, SourceValue>>
        {
            new(nameof(PropEntry.template), set.Value($"@Props/{kind.Key}")),
            new(nameof(PropEntry.places), set.Value(kind.SelectMany(static t => (float[])[t.Place.X, t.Place.Y, t.Place.Z, t.Euler.Y, t.Scale.X]).Select(n => set.Value(Math.Round((double)n, 2))).ToList())),
        }));
        set.Components.Add(set.Component(nameof(InstancedPropSet), (nameof(InstancedPropSet.protypes), kinds.ToList())));
        return set;
    }

    static IEnumerable<MapNode> Grow(MapNode from, SourceValue recipe, Terrain terrain, Ground ground)
    {
        var r = new Recipe(recipe);
        V3[] box = r.Points("box");
        string[] props = [.. r.Items("props").Select(p => p.Text ?? "")];
        float gap = r.Number("gap", 2), steep = r.Number("steep", 0.9f), sink = r.Number("sink", 0.1f);
        float least = r.Number("least", 0);
        V3 scale = r.Vector("scale", new V3(0.8f, 1.2f, 0));
        // A wood is thick in some places and open in others.
        float patches = r.Number("patches", 0);
        List<float[]> avoid = [.. r.Items("avoid").Select(a => ValueCompiler.Floats(a, 4)).OfType<float[]>()];
        float[] bury = [.. r.Items("bury").Select(static b => (float)(b.Number ?? 0))];
        int count = r.Whole("count", 50);
        _ = r.Truth("dense");
        bool solid = r.Truth("solid"), wild = r.Truth("wild"), shore = r.Truth("shore");
        r.Close();
        if (box.Length != 2 || props.Length == 0)
        {
            recipe.Complain("a scatter needs a box of two points, and props");
            yield break;
        }

        var dice = new Dice(r.Seed);
        var taken = new HashSet<(int, int)>();
        for (int tries = 0; count > 0 && tries < MostTries; tries++)
        {
            float x = dice.Range(box[0].X, box[1].X), z = dice.Range(box[0].Z, box[1].Z), size = dice.Range(scale.X, scale.Y), turn = dice.Range(0, 360);
            int kind = dice.Below(props.Length);
            string prop = props[kind];
            V3 place = new(x, terrain.HeightAt(x - ground.Corner.X, z - ground.Corner.Z) + ground.Corner.Y, z);
            float slope = Slope(terrain, place - ground.Corner);
            if (slope > steep || slope < least || place.Y < ground.Water - (shore ? Shallow : 0) || avoid.Exists(a => x > a[0] && z > a[1] && x < a[2] && z < a[3]))
                continue;
            if ((shore && place.Y > ground.Water + Shore) || ((shore || least > 0) && ground.Cover.IsCleared(place)))
                continue;
            if (wild && (place.Y < ground.Water + Surf || !ground.Cover.IsWild(place)))
                continue;
            if (patches > 0 && Noise.Hills(x / patches, z / patches + r.Seed, 2) < 0.48f)
                continue;
            if (!taken.Add(((int)(x / gap), (int)(z / gap))))
                continue;
            count--;
            if (wild && solid && patches > 0)
                ground.Cover.AddCrown(place, Crown);
            yield return new MapNode
            {
                At = from.At, Name = prop, Prop = prop, IsFar = !solid, Static = true, Layer = solid ? (int)ELayer.Plants : 0,
                Place = place - new V3(0, sink + (kind < bury.Length ? bury[kind] * slope * size : 0), 0), Euler = new V3(0, turn, 0), Scale = new V3(size),
            };
        }
    }

    static float Slope(Terrain terrain, V3 p) => MathF.Max(
        MathF.Abs(terrain.HeightAt(p.X + 1, p.Z) - terrain.HeightAt(p.X - 1, p.Z)), MathF.Abs(terrain.HeightAt(p.X, p.Z + 1) - terrain.HeightAt(p.X, p.Z - 1))) / 2;
}
