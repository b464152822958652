namespace LastCamp.ContentBuilder.Tests;

[Collection(nameof(Project))]
public class MapTests(Project project)
{
    const string Map = "maps/Yard/map.json";

    /// <summary>A floor with a raised half, and steps that lead up.</summary>
    const string Ground = """
        {"name":"Floor","pos":[0,-1,0],"piece":{"generator":"Box","size":[40,1,40]}},
        {"name":"Raised","pos":[0,0,15],"piece":{"generator":"Box","size":[40,3,10]}},
        {"name":"Steps","pos":[0,0,5.6],"piece":{"generator":"Stairs","size":[2,3,4.5]}},
        {"name":"BornPoint_Blue_1","tag":"BornPoint","pos":[-5,0,-5]},
        {"name":"BornPoint_Red_1","tag":"BornPoint","pos":[5,3,15]},
        """;

    public static TheoryData<string, string> Mistakes => new()
    {
        { """{"name":"BornPoint_Red_2","tag":"BornPoint","pos":[5,2,-5]}""", "'BornPoint_Red_2' is not on walkable ground" },
        { """{"name":"Block","pos":[15,0,-15],"piece":{"generator":"Box","size":[4,2,4]}},{"name":"BornPoint_Red_2","tag":"BornPoint","pos":[15,2,-15]}""", "no way leads to 'BornPoint_Red_2'" },
        { """{"name":"Road","tag":"Road","children":[{"name":"first","components":[{"type":"PatrolPosDisplay"}]}]}""", "the points of 'Road' need numbers for names" },
        { """{"name":"Ladder","tag":"Ladder","layer":6,"pos":[8,1.5,9.9],"euler":[0,90,0],"components":[{"type":"BoxCollider","set":{"IsTrigger":true,"Size":[0.8,3,0.2]}}]}""", "nothing to stand on at the top of the ladder" },
        { """{"name":"Gate","layer":8,"components":[{"type":"Portal","set":{"Id":4}},{"type":"BoxCollider","set":{"IsTrigger":true}}]}""", "a portal needs exactly one other end; 1 have the number 4" },
        { """{"name":"Board","layer":8,"components":[{"type":"Springboard"},{"type":"BoxCollider"}]}""", "a Springboard needs a trigger on its own node, on layer 8" },
        { """{"name":"A","layer":8,"components":[{"type":"SceneDoor"},{"type":"BoxCollider","set":{"IsTrigger":true}}]},{"name":"B","layer":8,"components":[{"type":"SceneDoor"},{"type":"BoxCollider","set":{"IsTrigger":true}}]}""", "2 of SceneDoor have the number 1" },
        { """{"name":"Me","tag":"Player"}""", "no node of a map has the tag 'Player'" },
        { """{"name":"Crate","prop":"Crait"}""", "there is no prop 'Crait'" },
        { """{"name":"Crate","piece":{"generator":"Crate","sise":[1,1,1]}}""", "Crate has no 'sise'" },
        { """{"name":"Crate","piece":{"generator":"Crait"}}""", "there is no generator 'Crait'" },
        { """{"name":"Crate","position":[1,1,1]}""", "this does not fit 'position' of a map's node" },
    };

    [Theory]
    [MemberData(nameof(Mistakes))]
    public void A_marker_that_breaks_a_rule_stops_the_build(string nodes, string message)
    {
        project.Write(Map, $$"""{"v":1,"name":"Yard","children":[{{Ground}}{{nodes}}]}""");
        string[] errors = project.Build();
        project.Delete(Map);
        Assert.All(errors, e => Assert.StartsWith($"content/{Map}(", e));
        Assert.Contains(errors, e => e.Contains(message));
    }

    [Theory]
    [InlineData(3.0, true)]
    [InlineData(4.1, false)]
    public void A_gap_through_which_one_sees_below_the_ground_stops_the_build(double lid, bool leaks)
    {
        const string Terrain = "maps/Yard/terrain.json";
        project.Write(Terrain, """{"at":[-48,0,-48],"cells":48,"holes":[[0,0,4,4]]}""");
        project.Write(Map, FormattableString.Invariant($$$"""
            {"v":1,"name":"Yard","children":[{"name":"BornPoint_Blue_1","tag":"BornPoint","pos":[-5,0,-5]},
            {"name":"Lid","pos":[2,-0.5,2],"piece":{"generator":"Box","size":[{{{lid}}},0.6,4.1]}}]}
            """));
        string[] errors = project.Build();
        project.Delete(Map);
        project.Delete(Terrain);
        Assert.All(errors, e => Assert.Contains("one sees below the ground", e));
        Assert.Equal(leaks, errors.Length > 0);
    }

    [Fact]
    public void The_other_side_of_a_mirrored_map_is_red_and_has_numbers_of_its_own()
    {
        const string Half = """
            {"name":"Half","mirror":0,"children":[
              {"name":"BornPoint_Blue_2","tag":"BornPoint","pos":[-12,0,-5],"euler":[0,90,0]},
              {"name":"Gate","layer":8,"pos":[-15,0,-15],"components":[{"type":"Portal","set":{"Id":4}},{"type":"BoxCollider","set":{"IsTrigger":true}}]},
              {"name":"Lift","layer":8,"pos":[-15,0,0],"components":[{"type":"MoveCube","set":{"SyncId":7,"MovePos":[-15,3,0]}},{"type":"BoxCollider","set":{"IsTrigger":true}}]}]}
            """;
        project.Write(Map, $$"""{"v":1,"name":"Yard","children":[{{Ground}}{{Half}}]}""");
        Assert.Empty(project.Build());
        project.Delete(Map);

        using var peer = new Peer(new PeerSettings { Headless = true });
        using Peer.Scope _ = peer.Enter();
        ComponentTypes.Register(typeof(Game.World.MoveCube).Assembly);
        string file = Directory.GetFiles(Path.Combine(project.Output, "Packaged/Android"), "scene_server_yard-*").Single();
        BundleFetch fetch = Bundles.Fetch(file, "scene_server_yard", "", cache: false);
        while (!fetch.Done)
            peer.RunFrame(0.1);
        AsyncOp load = Scenes.Load("Yard", additive: true);
        while (!load.Done)
            peer.RunFrame(0.1);

        Node red = Node.Find("BornPoint_Red_2")!;
        Assert.Equal(new V3(12, 0, -5), red.Position);
        Assert.Equal(270, red.Euler.Y, 0.01f);
        List<Game.World.MoveCube> lifts = [];
        Component.All(lifts);
        Assert.Equal([(7, -15f), (107, 15f)], lifts.Select(l => (l.SyncId, l.MovePos.X)));
    }
}
