namespace LastCamp.ContentBuilder;

/// <summary>
/// Reads "map.json": a template whose nodes may also hold a "piece" (a model built on the spot), a "prop" (one of the things below "Props";
/// with "merge" it is built in like a piece and gets the light of its place), a "scatter" (many of them over the ground), "water" (so wide and
/// deep), a "repeat" (so many more, each a step on), a "ladder" (so high), a "springboard" (so strong), a "portal" (of this pair) or a "mirror"
/// (all children again, on the other side of an x, where a piece takes the values of its node's "red"). The map itself may name "places": each
/// is a node in a file of its own, with strokes for its "ground" and "loot" of its own.
/// </summary>
sealed class MapReader
{
    /// <summary>Numbers of mirrored doors and platforms follow those of the authored half.</summary>
    const int MirroredSync = 100;

    /// <param name="place">Gives the file of a place by its name; null within places, which have none.</param>
    internal static MapNode? Read(SourceValue source, Func<string, SourceValue?>? place = null)
    {
        if (source.Members is null)
        {
            source.Complain("a map is a node");
            return null;
        }
        var node = new MapNode { At = source, Name = source["prop"]?.Text ?? source["piece"]?["generator"]?.Text ?? "Node" };
        foreach ((string key, SourceValue v) in source.Members)
        {
            bool fits = key switch
            {
                "name" => Text(v, ref node.Name),
                "tag" => Text(v, ref node.Tag),
                "layer" => Number(v, ref node.Layer),
                "active" => Truth(v, ref node.Active),
                "static" => Truth(v, ref node.Static),
                "pos" => Point(v, ref node.Place),
                "yaw" => Yaw(v, ref node.Euler),
                "euler" => Vector(v, ref node.Euler),
                "scale" => Size(v, ref node.Scale),
                "components" => v.Items is not null,
                "children" => v.Items is not null,
                "piece" => (node.Piece = v).Members is not null,
                "red" => v.Members is not null && source["piece"] is not null,
                "prop" => (node.Prop = v.Text) is not null,
                "merge" => Truth(v, ref node.IsMerged),
                "onGround" => Truth(v, ref node.OnGround),
                "ground" => (node.Ground = v.Items ?? []).Count > 0,
                "loot" => (node.Loot = v).Members is not null,
                "places" => place is not null && v.Items is not null,
                "mirror" => v.Number is not null,
                "scatter" => (node.Scatter = v).Members is not null,
                "born" => v.Members is not null,
                "road" => v.Items is not null,
                "water" => Sides(v, ref node.Water),
                "sea" => Truth(v, ref node.IsSea),
                "repeat" => v["count"]?.Number is not null,
                "ladder" or "springboard" or "portal" => v.Number is not null,
                "v" => v.Number == 1,
                _ => false,
            };
            if (!fits)
                v.Complain($"this does not fit '{key}' of a map's node");
        }
        node.Components = [.. source["components"]?.Items ?? []];
        Fitting.Add(node, source);
        node.Children.AddRange(Children(source, place));
        if (source["mirror"]?.Number is { } x)
            node.Children.AddRange(node.Children.ConvertAll(c => Mirror(c, (float)x * 2, (float)x * 2)));
        return node;
    }

    static IEnumerable<MapNode> Children(SourceValue source, Func<string, SourceValue?>? place)
    {
        foreach (SourceValue name in source["places"]?.Items ?? [])
        {
            if (name.Text is { } file && place?.Invoke(file) is { } found && Read(found) is { } one)
                yield return one;
            else
                name.Complain("there is no file for this place");
        }
        foreach (SourceValue child in source["children"]?.Items ?? [])
        {
            foreach (MapNode one in Read(child) is { } first ? Repeat(first, child["repeat"]) : [])
                yield return one;
        }
        foreach (MapNode mark in Markers.Born(source["born"]).Concat(Markers.Road(source["road"])))
            yield return mark;
    }

    static IEnumerable<MapNode> Repeat(MapNode first, SourceValue? repeat)
    {
        yield return first;
        V3 step = default, turn = default;
        if (repeat?["step"] is { } s && !Vector(s, ref step))
            s.Complain("a step is three numbers");
        if (repeat?["turn"] is { } t && !Vector(t, ref turn))
            t.Complain("a turn is three numbers");
        for (int i = 1; i < (repeat?["count"]?.Number ?? 1); i++)
        {
            MapNode next = first.Copy();
            next.Place += step * i;
            next.Euler += turn * i;
            yield return next;
        }
    }

    /// <summary>The image in a plane across x: what was blue is red there.</summary>
    /// <param name="twice">Twice the plane's x as the node's parent sees it.</param>
    /// <param name="world">The same in the world.</param>
    static MapNode Mirror(MapNode n, float twice, float world)
    {
        MapNode m = n.Copy();
        m.Name = n.Name.Replace(Constants.BlueTeamPrefix, Constants.RedTeamPrefix, StringComparison.Ordinal);
        m.Prop = n.Prop?.Replace(Constants.BlueTeamPrefix, Constants.RedTeamPrefix, StringComparison.Ordinal);
        if (n is { Piece.Members: { } own } && n.At["red"]?.Members is { } red)
            m.Piece = n.Value(own.Where(o => n.At["red"]![o.Key] is null).Concat(red).ToList());
        m.Place = new V3(twice - n.Place.X, n.Place.Y, n.Place.Z);
        m.Euler = new V3(n.Euler.X, -n.Euler.Y, -n.Euler.Z);
        m.Mirrored = !n.Mirrored;
        m.Children = n.Children.ConvertAll(c => Mirror(c, 0, world));
        m.Components = n.Components.ConvertAll(c => MirrorComponent(c, world));
        return m;
    }

    // Places in the world and numbers that must be unique; everything else is the same on both sides.
    static SourceValue MirrorComponent(SourceValue component, float world)
    {
        if (component["set"]?.Members is not { } set)
            return component;
        var mirrored = set.Select(m => new KeyValuePair<string, SourceValue>(m.Key, (m.Key, m.Value) switch
        {
            ("SyncId", { Number: { } id }) => new SourceValue(id + MirroredSync, m.Value.File, m.Value.Line),
            ("camp", { Number: 1 }) => new SourceValue(2.0, m.Value.File, m.Value.Line),
            ("MovePos", { Items: [{ Number: { } x }, var y, var z] }) => new SourceValue(new List<SourceValue> { new((double)world - x, m.Value.File, m.Value.Line), y, z }, m.Value.File, m.Value.Line),
            _ => m.Value,
        })).ToList();
        return new SourceValue(component.Members!.Select(m => m.Key == "set" ? new("set", new SourceValue(mirrored, m.Value.File, m.Value.Line)) : m).ToList(), component.File, component.Line);
    }

    static bool Text(SourceValue v, ref string text)
    {
        text = v.Text ?? text;
        return v.Text is not null;
    }

    static bool Number(SourceValue v, ref int number)
    {
        number = (int)(v.Number ?? number);
        return v.Number is not null;
    }

    static bool Truth(SourceValue v, ref bool truth)
    {
        truth = v.Truth ?? truth;
        return v.Truth is not null;
    }

    static bool Sides(SourceValue v, ref V2 sides)
    {
        if (ValueCompiler.Floats(v, 2) is not [var x, var z])
            return false;
        sides = new V2(x, z);
        return true;
    }

    static bool Yaw(SourceValue v, ref V3 euler)
    {
        euler.Y = (float)(v.Number ?? 0);
        return v.Number is not null;
    }

    /// <summary>One number counts for all sides.</summary>
    static bool Size(SourceValue v, ref V3 scale)
    {
        if (v.Number is not { } all)
            return Vector(v, ref scale);
        scale = new V3((float)all);
        return true;
    }

    /// <summary>Two numbers are x and z.</summary>
    internal static bool Point(SourceValue v, ref V3 point)
    {
        if (ValueCompiler.Floats(v, 2) is not [var x, var z])
            return Vector(v, ref point);
        point = new V3(x, 0, z);
        return true;
    }

    static bool Vector(SourceValue v, ref V3 vector)
    {
        if (ValueCompiler.Floats(v, 3) is not [var x, var y, var z])
            return false;
        vector = new V3(x, y, z);
        return true;
    }
}
