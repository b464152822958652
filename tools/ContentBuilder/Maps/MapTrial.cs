namespace LastCamp.ContentBuilder;

/// <summary>Sets a map up as a battle server would, works out where one can walk, and tries whether its markers keep their rules.</summary>
sealed class MapTrial(MapNode root, MapBuild build, Terrain? terrain, Ground? ground)
{
    /// <summary>How far from the walkable ground a marker may stand.</summary>
    const float Near = 0.6f;

    /// <summary>How far one can reach for something.</summary>
    const float Arm = 0.9f;

    readonly Dictionary<Node, SourceValue> authored = [];
    readonly List<V3> corners = [];

    internal NavData Run()
    {
        var all = new List<Collider>();
        foreach (MapNode c in build.Colliders)
            all.AddRange(Make(c).Components.OfType<Collider>());
        foreach (MapNode child in root.Children)
        {
            if (ServerScene.Without(child) is { } bare)
                Follow(bare, new Template(WithoutMeshes(bare).ToSource(), near: null) { Name = bare.Name }.Copy());
        }

        AddOpenDoors(all);
        List<Node> spawns = Tagged(TagHelper.BornPoint);
        // Nobody walks where nobody is born.
        NavData whole = NavBaker.Bake(all.Where(c => spawns.Count > 0 && !c.IsTrigger && (1 << c.Node.Layer & (LayerHelper.GetNavMeshLayerMask() | LayerHelper.LadderLayerMask)) != 0));
        NavData ways = spawns.Count > 0 ? NavPruner.Keep(whole, spawns.Select(n => n.Position)) : whole;
        NavMesh.Add(ways, default, Q.Identity);

        if (build.IsWide && spawns.Count > 0)
            CheckPits(whole, ways);
        CheckSpawns(spawns);
        CheckRoads();
        CheckLadders();
        CheckObjects();
        CheckWater(all);
        CheckLoot(spawns);
        foreach (string tag in (ReadOnlySpan<string>)[TagHelper.Player, TagHelper.Enemy])
        {
            foreach (Node n in Tagged(tag))
                Wrong(n, $"no node of a map has the tag '{tag}': the game would take it away");
        }
        return ways;
    }

    /// <summary>A door that was opened stays so, to either side: nobody's way may lead through its leaf.</summary>
    static void AddOpenDoors(List<Collider> all)
    {
        List<SceneDoor> doors = [];
        Component.All(doors);
        foreach (SceneDoor door in doors)
        {
            if (door.doortrans is not { } hung)
                continue;
            List<BoxCollider> leaf = [];
            hung.AllBelow(leaf, inactive: false);
            foreach (Q open in (ReadOnlySpan<Q>)[door.outY, door.inY])
            {
                var hinge = new Node("Open", door.Node) { LocalPosition = hung.LocalPosition, LocalRotation = open };
                foreach (BoxCollider part in leaf)
                {
                    var solid = new Node(part.Node.Name, hinge) { Layer = (int)ELayer.Bound, LocalPosition = hung.ToLocal(part.Node.Position) };
                    BoxCollider box = solid.Add<BoxCollider>();
                    (box.Center, box.Size) = (part.Center, part.Size);
                    all.Add(box);
                }
            }
        }
    }

    Node Make(MapNode c)
    {
        if (c.Tag == TagHelper.Terrain && terrain is not null && ground is not null)
        {
            var node = new Node(c.Name) { Tag = c.Tag, Layer = c.Layer, Static = true, Position = c.Place };
            node.Add<TerrainCollider>().Terrain = terrain;
            return node;
        }
        if (build.Meshes.TryGetValue(c, out Mesh? mesh))
        {
            var node = new Node(c.Name) { Tag = c.Tag, Layer = c.Layer, Static = true, Position = c.Place, Euler = c.Euler, LocalScale = c.Scale };
            MeshCollider collider = node.Add<MeshCollider>();
            (collider.Mesh, collider.TwoSided) = (mesh, c.Layer == (int)ELayer.Water);
            authored[node] = c.At;
            return node;
        }
        Node made = new Template(c.ToSource(), near: null) { Name = c.Name }.Copy();
        authored[made] = c.At;
        return made;
    }

    void Follow(MapNode from, Node node)
    {
        authored[node] = from.At;
        for (int i = 0; i < from.Children.Count; i++)
            Follow(from.Children[i], node.Children[i]);
    }

    // Moving things are not part of the walkable ground, and their meshes are not at hand here.
    static MapNode WithoutMeshes(MapNode n) => n.With(n.Components.Where(static c => c["type"]?.Text is not nameof(MeshCollider)), n.Children.Select(WithoutMeshes));

    /// <summary>Parachutes come down anywhere, so open ground needs a way out, be it a gorge or a ledge.</summary>
    void CheckPits(NavData whole, NavData ways)
    {
        const float Roomy = 30;
        HashSet<int> open = [.. ways.Parts];
        foreach (NavPart part in NavPart.OnTerrain(whole).Where(p => !open.Contains(p.Number) && p.Area > Roomy && p.Middle.Y > ground!.Water))
            root.At.Complain(FormattableString.Invariant($"no way leads out of {part.Area:0} square metres round {part.Middle.X:0}, {part.Middle.Y:0}, {part.Middle.Z:0}"));
    }

    void CheckSpawns(List<Node> spawns)
    {
        V3? first = null;
        foreach (Node spawn in spawns)
        {
            if (!OnGround(spawn.Position, out V3 on))
                Wrong(spawn, $"'{spawn.Name}' is not on walkable ground");
            else if (first is not null && NavMesh.Path(first.Value, on, corners) != PathState.Complete)
                Wrong(spawn, $"no way leads to '{spawn.Name}'");
            else
                first ??= on;
        }
    }

    void CheckRoads()
    {
        foreach (Node road in Tagged(TagHelper.Road))
        {
            List<PatrolPosDisplay> points = [];
            road.AllBelow(points, inactive: false);
            if (points.Exists(p => !int.TryParse(p.Node.Name, out _)))
            {
                Wrong(road, $"the points of '{road.Name}' need numbers for names");
                continue;
            }
            GameSceneManager.SortPatrolPosDisplay(points);
            for (int i = 0; i < points.Count; i++)
            {
                Node p = points[i].Node;
                if (!OnGround(p.Position, out V3 on))
                    Wrong(p, $"point {p.Name} of '{road.Name}' is not on walkable ground");
                else if (i > 0 && OnGround(points[i - 1].Node.Position, out V3 before) && NavMesh.Path(before, on, corners) != PathState.Complete)
                    Wrong(p, $"no way leads to point {p.Name} of '{road.Name}'");
            }
        }
    }

    void CheckLadders()
    {
        foreach (Node ladder in Tagged(TagHelper.Ladder))
        {
            if (ladder.Layer != (int)ELayer.Ladder || ladder.Get<BoxCollider>() is not { } box)
            {
                Wrong(ladder, $"a ladder is a box on layer {(int)ELayer.Ladder}");
                continue;
            }
            // Climbers end a step ahead of the top.
            V3 top = new(ladder.Position.X + ladder.Forward.X, box.Bounds.Max.Y + 0.8f, ladder.Position.Z + ladder.Forward.Z);
            V3 foot = new(ladder.Position.X - ladder.Forward.X * 0.6f, box.Bounds.Min.Y + 0.6f, ladder.Position.Z - ladder.Forward.Z * 0.6f);
            if (!Physics.Ray(top, -V3.UnitY, out _, 1.2f, LayerHelper.GetGroundLayerMask()))
                Wrong(ladder, "nothing to stand on at the top of the ladder; its forward axis is the way the climber looks");
            if (!Physics.Ray(foot, -V3.UnitY, out _, 1.2f, LayerHelper.GetGroundLayerMask()))
                Wrong(ladder, "nothing to stand on at the foot of the ladder");
        }
    }

    void CheckObjects()
    {
        Unique(All<SceneDoor>(), d => d.SyncId);
        Unique(All<MoveCube>(), c => c.SyncId);
        foreach (IGrouping<int, Portal> pair in All<Portal>().GroupBy(p => p.Id))
        {
            if (pair.Count() != 2)
                Wrong(pair.First().Node, $"a portal needs exactly one other end; {pair.Count()} have the number {pair.Key}");
        }
        foreach (Portal portal in All<Portal>())
        {
            if (!OnGround(portal.Node.ToWorld(portal.m_Offset), out _))
                Wrong(portal.Node, "people would not come out of this portal on walkable ground");
        }
        foreach (Component part in All<Board>().Concat<Component>(All<SceneDoor>()).Concat(All<MoveCube>()).Concat(All<AutoCube>()))
        {
            if (part.Get<Collider>() is not { IsTrigger: true } || part.Node.Layer != (int)ELayer.Trigger)
                Wrong(part.Node, $"a {part.GetType().Name} needs a trigger on its own node, on layer {(int)ELayer.Trigger}");
        }
    }

    void CheckWater(List<Collider> all)
    {
        foreach (Collider water in all.Where(c => c.Node.Layer == (int)ELayer.Water))
        {
            float surface = water.Node.Position.Y;
            if (!Physics.Ray(water.Bounds.Center with { Y = surface + 100 }, -V3.UnitY, out _, 150, LayerHelper.GetGroundLayerMask()))
                Wrong(water.Node, "the bottom of a water lies less than 50 below its surface");
        }
    }

    /// <summary>Who wants a find must be able to walk there, which also tries every door and stair of the houses.</summary>
    void CheckLoot(List<Node> spawns)
    {
        if (spawns.Count == 0 || !OnGround(spawns[0].Position, out V3 home))
            return;
        foreach (Find find in build.Loot.All)
        {
            string what = FormattableString.Invariant($"the {(find.IsChest ? "chest" : "item")} at {find.At.X:0.0}, {find.At.Y:0.0}, {find.At.Z:0.0}");
            if (!Physics.Ray(find.At + new V3(0, 0.4f, 0), -V3.UnitY, out _, 0.9f, LayerHelper.GetGroundLayerMask()))
                find.From!.Complain($"{what} hangs in the air");
            else if (!Physics.Ray(find.Stand + V3.UnitY, -V3.UnitY, out Hit floor, 2, LayerHelper.GetGroundLayerMask()) || !NavMesh.Nearest(floor.Point, Arm, out V3 on)
                || MathF.Abs(on.Y - floor.Point.Y) > Near || NavMesh.Path(home, on, corners) != PathState.Complete)
                find.From!.Complain($"nobody gets to {what}");
        }
    }

    void Unique<T>(List<T> parts, Func<T, int> number) where T : Component
    {
        foreach (IGrouping<int, T> alike in parts.GroupBy(number).Where(g => g.Count() > 1))
            Wrong(alike.Last().Node, $"{alike.Count()} of {typeof(T).Name} have the number {alike.Key}");
    }

    static List<T> All<T>() where T : Component
    {
        List<T> found = [];
        Component.All(found, inactive: true);
        return found;
    }

    static List<Node> Tagged(string tag)
    {
        List<Node> found = [];
        Node.WithTag(tag, found);
        return found;
    }

    static bool OnGround(V3 p, out V3 on) => NavMesh.Nearest(p, Near, out on);

    void Wrong(Node node, string what)
    {
        Node? known = node;
        while (known is not null && !authored.ContainsKey(known))
            known = known.Parent;
        (known is null ? root.At : authored[known]).Complain(what);
    }
}
