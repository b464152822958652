/*
 * Tests loading, joining and unloading of scenes and the numbers their nodes get. Content writes a
 * battle scene, a server's copy with fewer nodes and a scene with equal names. Loads and unloads
 * take effect when the peer runs a frame, so each test asks, runs and then looks.
 */
namespace LastCamp.Engine.Tests;

public class SceneTests
{
    static TestFolder Content()
    {
        var folder = new TestFolder();
        folder.Write("Resources/Scene/Battle/Pit.scene", """
            [{"name":"Gate","children":[{"name":"Knob"},{"name":"Lamp"}]},
             {"name":"Stone","components":[{"type":"Recorder"}]}]
            """);
        // The server's copy has no lamps, and its nodes must bear the same numbers.
        folder.Write("Resources/Scene/Server/Pit.scene", """[{"name":"Gate","children":[{"name":"Knob"}]}]""");
        folder.Write("Resources/Scene/Battle/Twins.scene", """[{"name":"a"},{"name":"a"}]""");
        return folder;
    }

    [Fact]
    public void Scenes_replace_or_join_each_other_and_end_with_their_nodes()
    {
        using TestFolder folder = Content();
        using var test = new TestPeer(folder.Path);
        using (test.Peer.Enter())
        {
            var seen = new List<string>();
            // Must be called before any component starts, which the count of 0 shows.
            App.AtFirstScene(() => seen.Add($"first scene, {Recorder.Lines.Count(l => l.EndsWith("start"))} started"));
            var loose = new Node("loose");
            var kept = new Node("kept") { KeepOnLoad = true };
            // The short name finds "Scene/Battle/Pit".
            AsyncOp op = Scenes.Load("Pit", additive: false);
            op.Ended += () => seen.Add("loaded");
            Assert.False(op.Done);
            test.Run();
            Assert.True(op.Done);
            Assert.Equal(["first scene, 0 started", "loaded"], seen);

            Scene pit = Scenes.Get("Scene/Battle/Pit")!;
            Assert.Same(pit, Scenes.Current);
            Assert.Equal(["Gate", "Stone"], pit.Roots.Select(r => r.Name));
            // Loading without additive ends the loose node; KeepOnLoad spares the other.
            Assert.True(kept && !loose);
            // A node made without a parent becomes a root of the current scene, the third here.
            new Node("made later").SetParent(null);
            Assert.Equal(3, pit.Roots.Count);
            pit.Take(kept);
            Assert.Same(pit, kept.Scene);

            Scenes.Load("Scene/Server/Pit", additive: true);
            test.Run();
            Assert.Same(pit, Scenes.Current);
            Assert.Equal(3, Scenes.All.Count);

            Node stone = pit.Roots[1];
            Scenes.Unload("Scene/Battle/Pit");
            test.Run();
            // The kept node survives even though the unloaded scene had taken it over.
            Assert.True(kept && !stone);
            Assert.Null(Scenes.Get("Scene/Battle/Pit"));
            Assert.Equal("Scene/Server/Pit", Scenes.Current.Path);
            Assert.Empty(test.Problems);

            AsyncOp none = Scenes.Load("Nowhere", additive: false);
            test.Run();
            Assert.True(none.Done);
            // A scene that cannot be found still ends its operation and reports one problem, but
            // what was loaded stays.
            Assert.NotNull(Scenes.Get("Pit"));
            Assert.Single(test.Problems);
        }
    }

    [Fact]
    public void Scene_nodes_bear_the_same_negative_number_on_every_peer()
    {
        using TestFolder folder = Content();
        using var client = new TestPeer(folder.Path);
        using var server = new TestPeer(folder.Path);
        // Loads the scene on one peer and returns its knob's number.
        int Knob(TestPeer peer, string scene)
        {
            using (peer.Peer.Enter())
            {
                new Node("shifts all counters");
                Scenes.Load(scene, additive: true);
                peer.Run();
                return Node.Find("Knob")!.Id;
            }
        }
        int id = Knob(client, "Scene/Battle/Pit");
        // Nodes made at run time count upwards from above 0, so negative numbers cannot meet
        // theirs.
        Assert.True(id < 0);
        Assert.Equal(id, Knob(server, "Scene/Server/Pit"));
        // The number follows from the scene's short name and the node's path, so folder and
        // missing lamp do not matter.
        Assert.Equal(Scenes.NodeId("Pit", "Gate/Knob"), id);

        using (client.Peer.Enter())
        {
            Scenes.Load("Twins", additive: true);
            client.Run();
            // Equal paths give equal numbers; the clash is reported and the two still end up with
            // different ones.
            Assert.Equal(2, Scenes.Get("Twins")!.Roots.Select(r => r.Id).Distinct().Count());
            Assert.Contains("'a' and 'a' get the same number", Assert.Single(client.Problems));
        }
    }
}
