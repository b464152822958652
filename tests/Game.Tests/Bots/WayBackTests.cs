using LastCamp.Game.Bots;

namespace LastCamp.Game.Tests.Bots;

public sealed class WayBackTests
{
    /// <summary>The nearest walkable ground is the room below. A way that begins there leads nowhere.</summary>
    [Fact]
    public void Whoever_stands_on_a_roof_first_gets_down_from_it()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        V3 house = new(500, 0, 500), goal = house + new V3(1, 0, 20), aside = new(1, 0, 0);
        Solid(house + new V3(0, 2.9f, 0), new V3(8, 0.2f, 8));
        Solid(house + new V3(-3.9f, 1.4f, 0), new V3(0.2f, 2.8f, 8));
        Solid(house + new V3(3.9f, 1.4f, 0), new V3(0.2f, 2.8f, 8));
        Solid(house + new V3(0, 1.4f, -3.9f), new V3(8, 2.8f, 0.2f));
        Solid(house + new V3(0, 3.6f, 0), new V3(1, 1.2f, 1));
        NavMesh.Add(NavPruner.Keep(NavBaker.Bake(), [goal]), default, Q.Identity);
        Assert.True(NavMesh.Nearest(house, 0.5f, out V3 _));
        List<V3> way = [];
        foreach (V3 place in (ReadOnlySpan<V3>)[new(1.5f, 3, 0), new(-3, 3, -3), new(0, 4.2f, 0)])
        {
            NavMeshSceneInstance.FindWay(way, house + place, goal, true, 10, true, 100, true);
            V3 first = way[0] - house;
            Assert.True(MathF.Max(MathF.Abs(first.X), MathF.Abs(first.Z)) > 4, $"from {place} to {first}");

            // What is near on the same roof needs no way.
            NavMeshSceneInstance.FindWay(way, house + place, house + place + aside, false, 1, true, 10, false);
            Assert.Equal([house + place + aside], way);
        }

        // What lies in the room below him is near, too, but not there.
        NavMeshSceneInstance.FindWay(way, house + new V3(1.5f, 3, 0), house + new V3(1.5f, 0, 0), true, 10, true, 100, true);
        Assert.True(MathF.Abs(way[0].X - house.X) > 4 || MathF.Abs(way[0].Z - house.Z) > 4, $"to {way[0] - house}");
    }

    static void Solid(V3 middle, V3 size) =>
        new Node("Solid") { Layer = (int)ELayer.Bound, Static = true, Position = middle }.Add<BoxCollider>().Size = size;
}
