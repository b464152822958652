/*
 * Tests how text files become node templates and records, and how these are cached and let go.
 * Content writes the files into a folder of resources, a peer loads them by path without
 * extension, and the tests look at the copies and at the peer's list of problems. Gate and Leaf
 * together cover the format: nested nodes, settings, links and a file included in another. Faulty
 * input must end in a reported problem or a null, never in an exception.
 */
namespace LastCamp.Engine.Tests;

public class TemplateTests
{
    const string Gate = """
        {"v":1,"name":"any","tag":"T","layer":8,"pos":[4,0,2],"euler":[0,90,0],
         "components":[
          {"type":"Door","set":{"SyncId":3,"Note_":"#plain @text","Mood":"Angry","Way":[1,2,3],"OldSecret":5,
            "Leaf":"#Hinge/Leaf","LeafBox":"#Hinge/Leaf","Stops":["#","#Hinge"],"Spare":"@Props/Leaf",
            "Prizes":[{"Name":"gold","At":"#Hinge"},{"Count":4}],"Counts":{"a":1,"b":2}}}],
         "children":[{"name":"Hinge","children":[
          // the leaf comes from a file of its own
          {"template":"@Props/Leaf","name":"Leaf","components":[{"type":"BoxCollider","set":{"Size":[2,1,1]}}]},]}]}
        """;

    /// <summary>
    /// Gate includes this file and changes the name and the box's size; layer, trigger, surface and
    /// knob must come through.
    /// </summary>
    const string Leaf = """
        {"name":"x","layer":13,"components":[{"type":"BoxCollider","set":{"IsTrigger":true,"Surface":"Wood"}},{"type":"Recorder"}],
         "children":[{"name":"Knob","pos":[0,1,0]}]}
        """;

    /// <summary>
    /// The caller owns the folder and must keep it until the peer is done with it.
    /// </summary>
    static TestFolder Content(params (string Name, string Text)[] files)
    {
        var folder = new TestFolder();
        foreach ((string name, string text) in files)
            folder.Write("Resources/" + name, text);
        return folder;
    }

    [Fact]
    public void A_copy_is_filled_and_linked_before_anything_is_created()
    {
        using TestFolder folder = Content(("Gate.node", Gate), ("Props/Leaf.node", Leaf));
        using var test = new TestPeer(folder.Path);
        using (test.Peer.Enter())
        {
            Template template = Resources.Load<Template>("Gate")!;
            Node first = template.Copy(), second = template.Copy(first);
            Assert.Empty(test.Problems);
            Assert.Same(first, second.Parent);
            Assert.True(first.Id > 0 && second.Id > first.Id);

            foreach (Node node in new[] { first, second })
            {
                Door door = node.Get<Door>()!;
                // The name is the file's, not the "any" written in it.
                Assert.Equal(("Gate", "T", 8, new V3(4, 0, 2)), (node.Name, node.Tag, node.Layer, node.LocalPosition));
                Assert.Equal((3, 1.5f, "#plain @text", Mood.Angry, new V3(1, 2, 3), 5),
                    (door.SyncId, door.Speed, door.Note_, door.Mood, door.Way, door.Secret));
                Node leaf = node.Child("Hinge/Leaf")!;
                Assert.Same(leaf, door.Leaf);
                // A field for a component takes the one of its type on the linked node.
                Assert.Same(leaf.Get<BoxCollider>(), door.LeafBox);
                // "#" alone means the root of the copy itself.
                Assert.Equal([node, node.Child("Hinge")], door.Stops);
                // What a prize leaves out keeps its default: the first has a count of 1, the
                // second neither name nor node.
                Assert.Equal(["gold 1 Hinge", " 4 "], door.Prizes.Select(p => $"{p.Name} {p.Count} {p.At?.Name}"));
                Assert.Equal(2, door.Counts["b"]);
                // Assets are shared between copies, unlike the lists and their items, which are
                // checked further down.
                Assert.Same(Resources.Load<Template>("Props/Leaf"), door.Spare);
                Assert.True(door.LeafKnownAtCreate);

                // The included file keeps what the outer one did not change.
                Assert.True(door.LeafBox!.IsTrigger);
                Assert.Equal(("Wood", new V3(2, 1, 1), 13), (door.LeafBox.Surface, door.LeafBox.Size, leaf.Layer));
                Assert.NotNull(leaf.Child("Knob"));
            }
            Assert.NotSame(first.Get<Door>()!.Prizes, second.Get<Door>()!.Prizes);
            Assert.NotSame(first.Get<Door>()!.Prizes[0], second.Get<Door>()!.Prizes[0]);
            // These are the lines of the first copy: all its components are created, from the root
            // down, before one is activated.
            Assert.Equal(["Gate create", "Leaf create", "Gate activate", "Leaf activate"], Recorder.Lines.Take(4));
        }
    }

    /// <summary>
    /// Each case has one mistake. The number in brackets is the line within the text, so "Missing"
    /// in the third line gives T(3).
    /// </summary>
    [Theory]
    [InlineData("""{"name":"a","wrong":1}""", "T(1): a node has no 'wrong'")]
    [InlineData("""{"layer":99}""", "T(1): a number does not fit 'layer' of a node")]
    [InlineData("""{"pos":[1,2]}""", "T(1): a list does not fit 'pos' of a node")]
    [InlineData("""
        {"components":[
          {"type":"Nothing"}]}
        """, "T(2): no component class is called 'Nothing'")]
    [InlineData("""
        {"components":[{"type":"Door","set":{
          "SyncId":1,
          "Missing":2}}]}
        """, "T(3): Door has no setting 'Missing'")]
    [InlineData("""{"components":[{"type":"Door","set":{"SyncId":"three"}}]}""", "T(1): a text does not fit Int32")]
    [InlineData("""{"components":[{"type":"Door","set":{"SyncId":1.5}}]}""", "T(1): a number does not fit Int32")]
    [InlineData("""{"components":[{"type":"Door","set":{"Mood":"Sad"}}]}""", "T(1): a text does not fit Mood (Calm, Angry)")]
    [InlineData("""{"components":[{"type":"Door","set":{"Leaf":"#nowhere"}}]}""", "T(1): no node 'nowhere' below 'T'")]
    [InlineData("""{"components":[{"type":"Door","set":{"LeafBox":"#"}}]}""", "T(1): 'T' has no BoxCollider")]
    [InlineData("""{"components":[{"type":"Door","set":{"Spare":"@gone"}}]}""", "T(1): no Template 'gone'")]
    [InlineData("""{"template":"@gone"}""", "T(1): no template '@gone'")]
    [InlineData("""{"components":[{"type":"Door","SyncId":1}]}""", "T(1): a component has no 'SyncId'; its settings stand in 'set'")]
    public void A_mistake_is_reported_with_its_place_and_the_rest_still_loads(string text, string problem)
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Node copy = Template.Read(text, "T")!.Copy();
            // Exactly one problem: a mistake must not set off further messages.
            Assert.Equal(problem, Assert.Single(test.Problems));
            // The name given to Read wins over the "a" in the first case.
            Assert.Equal("T", copy.Name);
            if (text.Contains("Door"))
                Assert.Equal(1.5f, copy.Get<Door>()!.Speed);
        }
    }

    [Fact]
    public void Broken_files_are_reported_and_leave_the_others_alone()
    {
        using TestFolder folder = Content(
            ("Cut.node", "{\"name\":\"a\",\n\"children\":[{\"name\":"),
            ("Empty.node", ""),
            ("Loop.node", """{"template":"@Loop","children":[{"name":"in","template":"@Loop"}]}"""),
            ("Whole.node", """{"children":[{"name":"a","template":"@Cut"},{"name":"b"}]}"""));
        using var test = new TestPeer(folder.Path);
        using (test.Peer.Enter())
        {
            Assert.Null(Resources.Load<Template>("Cut"));
            // The text breaks off in its second line, and that is the line reported.
            Assert.Contains("Cut.node(2): ", Assert.Single(test.Problems));
            Assert.Null(Resources.Load<Template>("Empty"));
            Assert.Contains("Empty.node(1): ", test.Problems[1]);

            // The child whose template is broken still appears, under the name that the outer file
            // gives it.
            Assert.Equal(["a", "b"], Resources.Load<Template>("Whole")!.Copy().Children.Select(c => c.Name));
            test.Problems.Clear();
            // Both the root and its child start from the file itself; these references are
            // dropped, so the copy ends after one child.
            Assert.Equal("in", Assert.Single(Resources.Load<Template>("Loop")!.Copy().Children).Name);
            Assert.All(test.Problems, p => Assert.Contains("'Loop' starts from itself", p));
            Assert.Null(Resources.Load<Template>("Nothing"));
            // The file exists, but a template is no GunRecord, so this is null like a missing one.
            Assert.Null(Resources.Load<GunRecord>("Whole"));
        }
    }

    [Fact]
    public void Records_start_from_a_base_and_take_assets()
    {
        using TestFolder folder = Content(
            ("Data/_Rifle.json", """{"Damage":[24,20],"Magazine":25}"""),
            ("Data/Kestrel.json", """{"base":"@Data/_Rifle","Label":"Kestrel","Model":"@Model"}"""),
            ("Data/Badger.json", """{"base":"_Rifle","Damage":[31]}"""),
            ("Model.node", "{}"));
        using var test = new TestPeer(folder.Path);
        using (test.Peer.Enter())
        {
            GunRecord kestrel = Resources.Load<GunRecord>("Data/Kestrel")!, badger = Resources.Load<GunRecord>("Data/Badger")!;
            // Kestrel takes the magazine of 25 and both damage values from its base, in place of
            // the class's 30 and empty list.
            Assert.Equal(("Kestrel", "Kestrel", 25, 2), (kestrel.Name, kestrel.Label, kestrel.Magazine, kestrel.Damage.Length));
            Assert.Same(Resources.Load<Template>("Model"), kestrel.Model);
            // A list in the record replaces that of the base and is not joined to it: [31], not
            // [24, 20, 31]. Its base "_Rifle" is found in the record's own folder.
            Assert.Equal([31], badger.Damage);
            Assert.Equal(25, badger.Magazine);
            // The same path can be loaded as plain text, and that does not push the record out of
            // the cache.
            Assert.Contains("_Rifle", Resources.Load<TextFile>("Data/Badger")!.Text);
            Assert.Same(badger, Resources.Load<GunRecord>("Data/Badger"));
            Assert.Empty(test.Problems);
        }
    }

    [Fact]
    public void A_sweep_lets_go_of_what_nobody_holds()
    {
        using TestFolder folder = Content(("Held.node", "{}"), ("Loose.txt", "text"));
        using var test = new TestPeer(folder.Path);
        using (test.Peer.Enter())
        {
            Template held = Resources.Load<Template>("Held")!;
            // Only a weak reference comes back, so nothing here keeps the text alive, while the
            // template stays in a variable that is used after the sweep.
            WeakReference loose = LoadLoose();
            AsyncOp sweep = Resources.Sweep();
            test.Run();
            Assert.True(sweep.Done);
            Assert.False(loose.IsAlive);
            Assert.Same(held, Resources.Load<Template>("Held"));
            // What was swept away is simply read again from its file.
            Assert.Equal("text", Resources.Load<TextFile>("Loose")!.Text);
        }

        // Inlined, the loaded text could linger in a slot of the test's own stack frame and
        // survive the collection.
        [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
        static WeakReference LoadLoose() => new(Resources.Load<TextFile>("Loose"));
    }
}
