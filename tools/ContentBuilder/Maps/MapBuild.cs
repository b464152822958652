using System.Collections.Frozen;

namespace LastCamp.ContentBuilder;

/// <summary>Takes a map apart: into what is drawn, what one runs into, and what stays a node of the scene.</summary>
sealed partial class MapBuild(Workbench bench, string map, Terrain? terrain, Ground? ground)
{
    /// <summary>Fixed pieces are drawn together with their neighbours in squares of this side.</summary>
    const float ChunkSize = 20;

    const int Levels = 3;

    /// <summary>Doors that houses bring along are numbered from here; authored ones and their mirror images have lower numbers.</summary>
    const int FirstDoor = 1000;

    /// <summary>The sea is drawn so much farther than one can swim; beyond that, the sky takes over.</summary>
    const float SeaReach = 1.35f;

    /// <summary>What is strewn keeps so far away from places that people need.</summary>
    const float Elbowroom = 4;

    /// <summary>What moves by itself keeps its solids and its looks on its own nodes.</summary>
    static readonly FrozenSet<string> Movers =
        FrozenSet.Create(nameof(MoveCube), nameof(AutoCube), nameof(SceneDoor), nameof(Rotator), nameof(LastCamp.Game.DevTools.Target));

    readonly SortedDictionary<(int Z, int X), Sketch[]> chunks = [];
    readonly Dictionary<string, Sketch?> props = [];
    readonly Dictionary<string, Mesh> propMeshes = [];
    readonly List<(V3 At, float Strength)> propLamps = [];
    readonly Dictionary<string, string> meshes = [];

    internal string Folder { get; } = $"SceneConfig/{map}";

    /// <summary>One node for each fixed thing that one can run into.</summary>
    internal List<MapNode> Colliders { get; } = [];

    /// <summary>The meshes of those among the colliders that have one.</summary>
    internal Dictionary<MapNode, Mesh> Meshes { get; } = [];

    /// <summary>Props, as an author sees them from above.</summary>
    internal List<(Mesh Mesh, M4 At)> Drawn { get; } = [];

    internal List<(V3 Middle, V2 Size)> Waters { get; } = [];

    /// <summary>Smoke, flames and lamplight, each in its place in the world.</summary>
    internal List<MapNode> Effects { get; } = [];

    internal MapLoot Loot { get; } = new();

    readonly List<MapNode> doors = [];

    /// <summary>Places the whole map, one after another of the places it is made of.</summary>
    internal void PlaceAll(MapNode root)
    {
        M4 at = root.Matrix;
        KeepMarkersFree(root, M4.Identity);
        foreach (MapNode place in root.Children)
        {
            Loot.Enter(place);
            foreach (Find find in MapLoot.Outdoors(place, at, HeightAt))
            {
                Loot.Add(find);
                ground?.Cover.Clear(find.Stand, Elbowroom);
            }
        }
        root.Children = root.Children.Where(place =>
        {
            Loot.Enter(place);
            return Place(place, at);
        }).ToList();
        root.Children.AddRange(doors.Where(door => Place(door, at)));
    }

    /// <summary>No rock or tree is strewn on what people must be able to reach.</summary>
    void KeepMarkersFree(MapNode node, M4 parent)
    {
        M4 at = node.Matrix * parent;
        if (node.Tag == TagHelper.BornPoint || node.Components.Exists(static c => c["type"]?.Text == nameof(PatrolPosDisplay)))
            ground?.Cover.Clear(at.Translation, Elbowroom);
        node.Children.ForEach(c => KeepMarkersFree(c, at));
    }

    /// <summary>The ground's height below a point of the world.</summary>
    float HeightAt(V3 p) => terrain is null ? 0 : terrain.HeightAt(p.X - ground!.Corner.X, p.Z - ground.Corner.Z) + ground.Corner.Y;

    /// <summary>Places fixed things and leaves the rest in the tree. False for nodes of which nothing is left.</summary>
    bool Place(MapNode node, M4 parent, bool moves = false)
    {
        if (node.OnGround)
            Settle(node, parent);
        M4 at = node.Matrix * parent;
        // Empty nodes mark places that others name.
        bool isMark = node is { Piece: null, Prop: null, Scatter: null, Water: { X: 0 }, Components.Count: 0, Children.Count: 0 };
        moves |= node.Components.Exists(c => c["type"]?.Text is { } type && Movers.Contains(type));
        if (node is { Prop: not null, IsMerged: true })
            node.Piece = PropSource(node);
        if (node.Piece is not null)
            PlacePiece(node, at, moves);
        else if (node.Prop is not null)
            PlaceProp(node, at, moves);
        if (node.Water != default)
            PlaceWater(node, at);
        if (node.Scatter is not null && terrain is not null)
            node.Children.AddRange(Scatter.Strew(node, node.Scatter, terrain, ground!));
        node.Children = node.Children.Where(c => Place(c, at, moves)).ToList();
        if (!moves && node.Components.Count > 0 && node.Components.TrueForAll(c => c["type"]?.Text is nameof(BoxCollider) or nameof(SphereCollider) or nameof(CapsuleCollider)))
        {
            MoveCollider(node, at);
            node.Components = [];
        }
        return isMark || node.Components.Count > 0 || node.Children.Count > 0 || node.Tag.Length > 0 || node.Template is not null;
    }

    /// <summary>Walls and hedges lean with the slope, or one would see below them.</summary>
    void Settle(MapNode node, M4 parent)
    {
        M4 at = node.Matrix * parent;
        float length = (float)(node.Piece?["length"]?.Number ?? 0);
        V3 arm = at.Direction(V3.UnitX) * (length / 2);
        float low = HeightAt(at.Translation - arm), high = HeightAt(at.Translation + arm);
        node.Place.Y += (low + high) / 2 - parent.Translation.Y;
        if (length > 0)
            node.Euler.Z = SimMath.Atan2(high - low, length) * SimMath.Degrees;
    }

    /// <summary>Seen from further down, a house whose corner stands out of a slope floats.</summary>
    void MindCorners(MapNode node, M4 at)
    {
        if (new Recipe(node.Piece!) is not { Generator: "House" } house)
            return;
        V3 half = house.Vector("size", default) / 2;
        foreach (V3 corner in (ReadOnlySpan<V3>)[new(-1, 0, -1), new(1, 0, -1), new(-1, 0, 1), new(1, 0, 1)])
        {
            V3 foot = at.Point(corner * half);
            float gap = foot.Y - Building.Footed - HeightAt(foot);
            if (gap > 0)
                node.At.Complain($"A corner of this house hangs {gap:0.0} m above the ground, at ({foot.X:0}, {foot.Z:0})");
        }
    }

    void PlacePiece(MapNode node, M4 at, bool moves)
    {
        // A mirror image is not a turned piece: a door on the left comes to stand on the right.
        M4 here = node.Mirrored ? M4.Place(default, Q.Identity, new V3(-1, 1, 1)) : M4.Identity;
        if (moves)
        {
            PlaceMover(node, here);
            return;
        }
        if (IsWide)
            MindCorners(node, at);
        V3 p = at.Translation;
        var key = ((int)MathF.Floor(p.Z / ChunkSize), (int)MathF.Floor(p.X / ChunkSize));
        if (!chunks.TryGetValue(key, out Sketch[]? chunk))
            chunks[key] = chunk = [.. Enumerable.Range(0, Levels).Select(d => new Sketch(1, d))];
        AddFar(node.Piece!, here * at);
        foreach (Sketch s in chunk)
        {
            (int before, int effects, int finds, int doorways) = (s.Solids.Count, s.Effects.Count, s.Finds.Count, s.Doorways.Count);
            Draw(node.Piece!, s, here * at);
            if (s.Detail != 1)
                continue;
            foreach (Find find in s.Finds.Skip(finds))
                Loot.Add(find with { From = node.At });
            foreach (Doorway doorway in s.Doorways.Skip(doorways))
                doors.Add(Fitting.Door(doorway, FirstDoor + doors.Count, node.At));
            AddSolids(node, s.Solids.Skip(before), M4.Identity);
            AddEffects(node, s.Effects.Skip(effects), M4.Identity);
        }
    }

    /// <summary>Swimmers look up to the surface from below, so it is a sheet that is hit from both sides.</summary>
    void PlaceWater(MapNode node, M4 at)
    {
        Mesh sheet = Sheet(node.Water);
        string path = AddMesh("Solid", sheet.Write());
        var surface = new MapNode { At = node.At, Name = node.Name, Layer = (int)ELayer.Water, Static = true, Place = at.Translation };
        surface.Components = [node.Component(nameof(MeshCollider), ("Mesh", "@" + path), ("TwoSided", true), ("Surface", HitMatType.Water))];
        Colliders.Add(surface);
        Meshes[surface] = sheet;
        node.Layer = 0;
        if (node.IsSea)
            path = AddMesh("Sea", Sheet(node.Water * SeaReach).Write());
        node.Components.Add(node.Component(nameof(MeshRenderer), ("Mesh", "@" + path), ("Shared", (string[])[node.IsSea ? "@Materials/Sea" : "@Materials/Pool"]), ("Shadows", nameof(Shadows.Off))));
        Waters.Add((at.Translation, node.Water));
    }

    static Mesh Sheet(V2 size)
    {
        float x = size.X / 2, z = size.Y / 2;
        var sheet = new Mesh
        {
            Vertices = [new(-x, 0, -z), new(-x, 0, z), new(x, 0, z), new(x, 0, -z)], Normals = [V3.UnitY, V3.UnitY, V3.UnitY, V3.UnitY],
            Colors = [Rgba.White, Rgba.White, Rgba.White, Rgba.White], Finishes = new Finish[4],
        };
        sheet.SetTriangles(0, [0, 1, 2, 0, 2, 3]);
        return sheet;
    }

    void PlaceProp(MapNode node, M4 at, bool moves)
    {
        if (Prop(node) is not { } sketch)
            return;
        node.Template = $"Props/{node.Prop}";
        if (moves)
        {
            AddOwnSolids(node, sketch.Solids);
            return;
        }
        if (!node.IsFar)
            AddSolids(node, sketch.Solids, at);
        if (IsWide)
            MoveToSquare(node, at);
        AddEffects(node, sketch.Effects, at);
        propLamps.AddRange(sketch.Lamps.Select(l => (at.Point(l.At), l.Strength)));
        Drawn.Add((PropMesh(node.Prop!, sketch), at));
    }

    Mesh PropMesh(string name, Sketch sketch)
    {
        if (!propMeshes.TryGetValue(name, out Mesh? mesh))
            propMeshes[name] = mesh = sketch.ToMesh(name);
        return mesh;
    }

    /// <summary>A prop's solids, in its own space.</summary>
    Sketch? Prop(MapNode node)
    {
        if (!props.TryGetValue(node.Prop!, out Sketch? known))
            props[node.Prop!] = known = PropSource(node) is { } recipe ? ModelKinds.Draw(new Recipe(recipe), detail: 1) : null;
        return known;
    }

    SourceValue? PropSource(MapNode node)
    {
        string file = $"assets/Props/{node.Prop}{PropStep.Ending}";
        if (bench.Has(file))
            return bench.Json(file);
        node.At.Complain($"there is no prop '{node.Prop}'");
        return null;
    }

    /// <summary>All lamps of the map, whatever they belong to.</summary>
    List<(V3 At, float Strength)> Lamps() =>
        [.. chunks.Values.SelectMany(c => c[0].Lamps), .. propLamps];

    static void Draw(SourceValue piece, Sketch into, M4 at)
    {
        var recipe = new Recipe(piece);
        if (ModelKinds.Find(recipe.Generator) is not { } kind)
        {
            piece.Complain($"there is no generator '{recipe.Generator}'");
            return;
        }
        into.In(at, () => kind(into, recipe));
        recipe.Close();
    }

    /// <summary>Gives something that moves its own mesh and its own colliders.</summary>
    void PlaceMover(MapNode node, M4 here)
    {
        var sketch = new Sketch();
        Draw(node.Piece!, sketch, here);
        Mesh shape = sketch.ToMesh("Part");
        string mesh = AddMesh("Part", shape.Write());
        MapNode shown = new() { At = node.At, Name = "Shown", Components = [node.Component(nameof(MeshRenderer), ("Mesh", "@" + mesh), ("Shared", Materials(shape)))] };
        node.Children.Add(shown);
        // From the other end of a wide map one sees a turning rotor, but no door.
        if (IsWide)
            node.Components.Add(node.Component(nameof(LodGroup), ("Levels", new List<SourceValue> { Level(node, LeastPart, "#Shown") })));
        // Whoever authors a solid of his own wants that one.
        if (!node.Components.Exists(c => c["type"]?.Text is nameof(BoxCollider) && c["set"]?["IsTrigger"]?.Truth != true))
            AddOwnSolids(node, sketch.Solids);
    }

    void AddEffects(MapNode node, IEnumerable<(V3 At, string Name)> effects, M4 at) =>
        Effects.AddRange(effects.Select(e => new MapNode { At = node.At, Name = e.Name, Template = $"Effect/Map/{e.Name}", Place = at.Point(e.At) }));

    void AddOwnSolids(MapNode node, List<Solid> solids)
    {
        foreach (Solid s in solids)
            node.Children.Add(ColliderNode(node, s, M4.Identity, isStatic: false));
    }

    void AddSolids(MapNode node, IEnumerable<Solid> solids, M4 at)
    {
        foreach (Solid s in solids)
            Colliders.Add(ColliderNode(node, s, at, isStatic: true));
    }

    MapNode ColliderNode(MapNode owner, in Solid solid, M4 at, bool isStatic)
    {
        (V3 scale, Q turn) = Parts(at);
        var node = new MapNode
        {
            At = owner.At, Name = "Solid", Tag = owner.Tag, Layer = owner.Layer == 0 ? (int)ELayer.Bound : owner.Layer, Static = isStatic,
            Place = at.Point(solid.Center), Euler = SimMath.ReadEuler(turn * solid.Turn),
        };
        if (solid.Mesh is null)
        {
            node.Components = [owner.Component(nameof(BoxCollider), ("Size", solid.Size * scale), ("Surface", solid.Surface))];
        }
        else
        {
            Meshes[node] = solid.Mesh;
            node.Scale = scale;
            node.Components = [owner.Component(nameof(MeshCollider), ("Mesh", "@" + AddMesh("Solid", solid.Mesh.Write())), ("Surface", solid.Surface))];
        }
        return node;
    }

    /// <summary>An authored collider of its own: a ladder, an invisible wall, water.</summary>
    void MoveCollider(MapNode node, M4 at)
    {
        (V3 scale, Q turn) = Parts(at);
        Colliders.Add(new MapNode
        {
            At = node.At, Name = node.Name, Tag = node.Tag, Layer = node.Layer, Static = true, Place = at.Translation, Euler = SimMath.ReadEuler(turn), Scale = scale,
            Components = node.Components,
        });
        node.Tag = "";
    }

    static (V3 Scale, Q Turn) Parts(M4 at)
    {
        V3 x = at.Direction(V3.UnitX), y = at.Direction(V3.UnitY), z = at.Direction(V3.UnitZ);
        V3 scale = new(SimMath.Length(x), SimMath.Length(y), SimMath.Length(z));
        return (scale, SimMath.FromAxes(x / scale.X, y / scale.Y, z / scale.Z));
    }

    /// <summary>Stores a mesh once, however often it is used.</summary>
    string AddMesh(string kind, byte[] bytes)
    {
        string folder = kind == "Solid" ? Folder : $"Maps/{map}";
        string hash = Hashes.Of(bytes);
        if (meshes.TryGetValue(hash, out string? known))
            return known;
        string path = meshes[hash] = $"{folder}/{kind}_{meshes.Count + 1}";
        bench.Add(Target.Bundle, path + ".mesh", bytes);
        return path;
    }
}
