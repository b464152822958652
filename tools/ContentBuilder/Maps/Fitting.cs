namespace LastCamp.ContentBuilder;

/// <summary>What people use on their way. Authors write one number, and get its looks, its trigger and what makes it work.</summary>
static class Fitting
{
    /// <summary>So far ahead of a portal people come out, with room for the camera behind them.</summary>
    const float WayOut = 3.6f;

    internal static void Add(MapNode node, SourceValue source)
    {
        if (source["ladder"]?.Number is { } height)
            AddLadder(node, (float)height);
        if (source["springboard"]?.Number is { } power)
            Equip(node, nameof(Springboard), "SpringPad", new V3(0, 0.5f, 0), new V3(1.6f, 1, 1.6f), (nameof(Springboard.UpPower), (float)power));
        if (source["portal"]?.Number is { } id)
            Equip(node, nameof(Portal), "PortalArch", new V3(0, 1, 0), new V3(1.7f, 2, 0.9f), (nameof(Portal.Id), (int)id), (nameof(Portal.m_Offset), new V3(0, 0, WayOut)));
    }

    /// <summary>Climbers look along z and end a step ahead of its top. It is wider than it looks: whoever has it under his crosshair walks up to its left.</summary>
    static void AddLadder(MapNode node, float height)
    {
        node.Children.Add(new MapNode
        {
            At = node.At, Name = "Ladder", Tag = TagHelper.Ladder, Layer = (int)ELayer.Ladder, Place = new V3(0, height / 2, 0),
            Components = [Trigger(node, default, new V3(1.3f, height, 0.2f), ("Surface", HitMatType.Metal))],
        });
        node.Children.Add(new MapNode { At = node.At, Name = "LadderShown", Place = new V3(0, 0, 0.05f), Piece = Piece(node, "Ladder", ("height", height)) });
    }

    static void Equip(MapNode node, string type, string looks, V3 middle, V3 size, params ReadOnlySpan<(string, object)> settings)
    {
        (node.Name, node.Layer, node.Piece) = (type, (int)ELayer.Trigger, Piece(node, looks));
        node.Components = [node.Component(type, settings), Trigger(node, middle, size)];
    }

    /// <summary>
    /// A leaf that swings away from whoever comes through a house's doorway. It stops shots, but nobody's way: on each device it opens when
    /// somebody is seen to come, and all the same everybody must get equally far.
    /// </summary>
    internal static MapNode Door(in Doorway doorway, int number, SourceValue at)
    {
        const float Hinge = 0.62f;
        var door = new MapNode { At = at, Name = nameof(SceneDoor), Layer = (int)ELayer.Trigger, Place = doorway.At, Euler = new V3(0, doorway.Yaw, 0) };
        door.Components = [door.Component(nameof(SceneDoor), (nameof(SceneDoor.SyncId), number), (nameof(SceneDoor.doortrans), "#Leaf")), Trigger(door, new V3(0, 1, 0), new V3(1.4f, 2, 2.4f))];
        door.Children.Add(new MapNode
        {
            At = at, Name = "Leaf", Layer = (int)ELayer.IgnorePlayCanShot, Place = new V3(-Hinge, 0, 0),
            Piece = Piece(door, "DoorLeaf", ("size", new V3(Hinge * 2, 2.12f, 0.07f)), ("color", doorway.Color.ToString("X6", System.Globalization.CultureInfo.InvariantCulture))),
        });
        return door;
    }

    static SourceValue Trigger(MapNode node, V3 middle, V3 size, params ReadOnlySpan<(string, object)> more) =>
        node.Component(nameof(BoxCollider), [(nameof(BoxCollider.IsTrigger), true), (nameof(BoxCollider.Center), middle), (nameof(BoxCollider.Size), size), .. more]);

    static SourceValue Piece(MapNode node, string generator, params ReadOnlySpan<(string, object)> recipe) =>
        new Recipe(node.At).Of([("generator", generator), .. recipe]).Source;
}
