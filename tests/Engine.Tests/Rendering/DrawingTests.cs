/*
 * Checks which draw orders a frame gives and in what sequence. Easel supplies a camera, a lit
 * material and a Gpu that records its orders as lines of text; tests put named cubes before the
 * camera, run frames and read the names back through Things, or through Shadowed and Drawn. Shadow
 * orders come before the first "aim color" line, which is how they are told from the picture.
 * Lines gather until Forget, so tests call it where only later frames count.
 */
namespace LastCamp.Engine.Tests.Rendering;

public class DrawingTests
{
    [Fact]
    public void Passes_run_by_their_numbers_round_what_is_solid_and_what_is_transparent()
    {
        using var easel = new Easel();
        using Peer.Scope _ = easel.Enter();
        Material glass = easel.Lit.Copy();
        glass.Queue = 3000;
        easel.Put("NearGlass", 3, glass);
        easel.Put("FarGlass", 9, glass);
        easel.Put("FarRock", 20);
        easel.Put("NearRock", 5);
        easel.Drawing.Features.Add(new Marking(easel.Lit, (1000, "Last"), (300, "AfterSolid"), (500, "AfterGlass")));
        easel.Drawing.Features.Add(new Marking(easel.Lit, (300, "AlsoAfterSolid"), (0, "First")));

        // Solid things go near to far and transparent ones far to near, whatever order they were
        // put in. Passes with the same number, here 300, keep the order in which their features
        // were added.
        Assert.Equal(["First", "NearRock", "FarRock", "AfterSolid", "AlsoAfterSolid", "FarGlass", "NearGlass", "AfterGlass", "Last"], easel.Things());
        List<string> lines = easel.Frame();
        Assert.InRange(lines.FindIndex(l => l.Contains("Hidden/Finish")), lines.FindIndex(l => l.Contains("AfterGlass")), lines.FindIndex(l => l.Contains("Last")));
        Assert.Equal("aim window", lines[^2]);
    }

    [Fact]
    public void Only_what_the_camera_can_see_is_drawn_but_what_stands_behind_it_throws_shadows()
    {
        using var easel = new Easel();
        using Peer.Scope _ = easel.Enter();
        // The sun shines along +z and down, so what stands behind the camera throws its shadow
        // into view. Turned by 180 degrees further down, it sends that same shadow away from the
        // view.
        Light sun = new Node("Sun") { Euler = new V3(20, 0, 0) }.Add<Light>();
        sun.Kind = LightKind.Sun;
        easel.Camera.Mask = ~(1 << 4);
        easel.Camera.LayerDistance[5] = 30;
        easel.Put("Ahead", 10);
        easel.Put("Behind", -2);
        // Scaled by 50 it looks far larger than Speck, so distance and not smallness leaves it
        // out.
        easel.Put("BeyondSight", 1200).Node.LocalScale = new V3(50);
        easel.Put("Speck", 500);
        easel.Put("Hidden", 10).ForcedOff = true;
        easel.Put("Masked", 10).Node.Layer = 4;
        // Layer 5 ends at 30, for shadows as well: the pebble at 29 stays and the one at 32 goes.
        easel.Put("NearPebble", 29).Node.Layer = 5;
        easel.Put("FarPebble", 32).Node.Layer = 5;
        easel.Put("OnlyShadow", 4).Shadows = Shadows.Only;
        easel.Put("NoShadow", 4).Shadows = Shadows.Off;

        Assert.Equal(["NoShadow", "Ahead", "NearPebble"], easel.Things());
        Assert.Equal(["Ahead", "Behind", "NearPebble", "OnlyShadow"], Shadowed(easel.Frame()).Order());

        sun.Node.Euler = new V3(20, 180, 0);
        Assert.Equal(["Ahead", "NearPebble", "OnlyShadow"], Shadowed(easel.Frame()).Order());

        easel.Camera.Shadows = false;
        Assert.Empty(Shadowed(easel.Frame()));
    }

    [Fact]
    public void Equal_things_are_one_order_unless_they_have_values_of_their_own()
    {
        using var easel = new Easel();
        using Peer.Scope _ = easel.Enter();
        Mesh crate = Easel.Cube("Crate");
        MeshRenderer[] crates = [.. Enumerable.Range(1, 50).Select(i => easel.Put(crate, new V3(0, 0, 2 * i)))];
        easel.Put("Barrel", 31);
        // The place at -50 is behind the camera and is dropped from the order, which leaves three
        // of four.
        new Node("Fence").Add<Instances>().Set(Easel.Cube("Post"), easel.Lit, [.. new[] { -50, 40, 41, 42 }.Select(z => M4.Place(new V3(0, 0, z), Q.Identity, V3.One))]);
        Assert.Equal(["Crate x 50", "Barrel", "Post x 3"], easel.Things());

        (crates[0].Overrides = new Overrides()).Set(Shader.Id("_BaseColor"), Color.White);
        // Values of its own take the first crate out of the shared order. It stands at z = 2 and
        // is drawn first; the rest, from z = 4 on, still come before the barrel at 31.
        Assert.Equal(["Crate", "Crate x 49", "Barrel", "Post x 3"], easel.Things());
    }

    [Theory]
    [InlineData(3, 4, -1, "Fine")]
    [InlineData(3, 12, -1, "Plain")]
    [InlineData(3, 60, -1, "Coarse")]
    [InlineData(3, 200, -1, "")]
    [InlineData(3, 200, 0, "Fine")]
    [InlineData(0, 2, -1, "Plain")]
    [InlineData(0, 0.28f, -1, "Fine")]
    public void Detail_follows_size_on_the_screen_and_tier(int tier, float away, int forced, string shown)
    {
        using var easel = new Easel(tier);
        using Peer.Scope _ = easel.Enter();
        LodGroup group = new Node("Thing") { Position = new V3(0, 0, away) }.Add<LodGroup>();
        group.Levels = [Level("Fine", 0.2f), Level("Plain", 0.05f), Level("Coarse", 0.01f)];
        // -1 leaves the choice to size; 0 holds the first level, even at 200 m where no level
        // would be shown. The lowest tier turns coarser earlier: Plain at 2 m, where tier 3 still
        // shows Fine at 4 m.
        group.Forced = forced;
        Assert.Equal(shown, string.Join(' ', easel.Things()));

        LodLevel Level(string name, float height) => new() { Height = height, Renderers = [easel.Put(name, away)] };
    }

    [Fact]
    public void Things_change_their_levels_softly_and_so_do_their_shadows_all_that_stand_in_a_square_and_what_ends_with_its_layer()
    {
        using var easel = new Easel();
        using Peer.Scope _ = easel.Enter();
        new Node("Sun") { Euler = new V3(40, 0, 0) }.Add<Light>().Kind = LightKind.Sun;
        new Node("Thing").Add<LodGroup>().Levels = [Level(0.2f, "Fine"), Level(0, "Coarse")];
        LodGroup square = new Node("Square").Add<LodGroup>();
        // The first level has no renderers of its own: while it holds, the groups below this node
        // are seen, and the second level takes their place.
        square.Levels = [Level(0.2f), Level(0, "Village")];
        Node house = new("House", square.Node);
        house.Add<LodGroup>().Levels = [Level(0, "House")];
        easel.Camera.LayerDistance[5] = 6.6f;
        new Node("Tuft") { Layer = 5 }.Add<LodGroup>().Levels = [Level(0, "Grass")];
        easel.Test.Run(3);
        Assert.Equal(["Fine", "Grass", "House"], Seen());

        easel.Camera.Node.Position -= V3.UnitZ;
        // One metre back passes the 0.2 height and the 6.6 limit, but old and new are drawn
        // together while they change. After 30 more frames the old are gone, Grass with nothing in
        // its place.
        Assert.Equal(["Coarse", "Fine", "Grass", "House", "Village"], Seen());
        easel.Test.Run(30);
        Assert.Equal(["Coarse", "Village"], Seen());

        LodLevel Level(float height, params string[] things) => new() { Height = height, Renderers = [.. things.Select(name => easel.Put(name, 7))] };

        string[] Seen()
        {
            // Each call runs a frame and so also moves a running change on. It demands the same
            // names among the shadows as in the picture.
            easel.Gpu.Forget();
            easel.Test.Run();
            string[] shadows = [.. Shadowed(easel.Gpu.Lines).Order()];
            Assert.Equal(shadows, Drawn(easel.Gpu.Lines.SkipWhile(l => l != "aim color")).Order());
            return shadows;
        }
    }

    [Fact]
    public void Overlay_cameras_draw_after_their_base_in_the_order_of_its_stack_and_share_its_finish()
    {
        using var easel = new Easel();
        using Peer.Scope _ = easel.Enter();
        easel.Camera.Mask = 1;
        easel.Put("World", 2);
        Camera hands = Overlay("Hands", 1), signs = Overlay("Signs", 2);
        Overlay("Unlisted", 3);
        // The stack decides, not the order of making: signs come before hands, and a camera that
        // is not listed is not drawn.
        easel.Camera.Stack = [signs, hands];

        Assert.Equal(["World", "Signs", "Hands"], easel.Things());
        Assert.Single(easel.Frame(), l => l.Contains("Hidden/Finish"));

        // The destroyed camera is still listed in the stack and must be passed over without a
        // reported problem.
        signs.Node.DestroyNow();
        Assert.Equal(["World", "Hands"], easel.Things());
        Assert.Empty(easel.Test.Problems);

        Camera Overlay(string name, int layer)
        {
            easel.Put(name, 9).Node.Layer = layer;
            Camera camera = new Node(name).Add<Camera>();
            (camera.Kind, camera.Mask) = (CameraKind.Overlay, 1 << layer);
            return camera;
        }
    }

    [Theory]
    [InlineData(0, 1280, 720, "picture color 960 x 540 Color")]
    [InlineData(0, 2560, 1440, "picture color 960 x 540 Color")]
    [InlineData(1, 1280, 720, "picture color 1280 x 720 Light")]
    public void The_lowest_tier_draws_a_small_world_and_widgets_at_the_size_of_the_window(int tier, int width, int height, string world)
    {
        using var easel = new Easel(tier);
        using Peer.Scope _ = easel.Enter();
        App.ScreenSize = new V2(width, height);
        V2 widgets = default;
        // The callback runs during the frame, so widgets holds a size only after Run. It is the
        // window's size even where the world is drawn at 960 x 540.
        easel.Drawing.Overlay += flat => widgets = flat.Size;
        easel.Test.Run();
        Assert.Contains(world, easel.Gpu.Lines);
        Assert.Equal(App.ScreenSize, widgets);
    }

    [Fact]
    public void Far_shadows_are_renewed_a_piece_a_frame_and_only_after_a_change()
    {
        using var easel = new Easel(tier: 0);
        using Peer.Scope _ = easel.Enter();
        Mesh rock = Easel.Cube("Rock");
        for (int i = 0; i < 2500; i++)
            easel.Put(rock, new V3(i % 50 - 25, -5, i / 50)).Node.Static = true;
        Assert.Empty(Shadowed(easel.Frame()));

        easel.Camera.Node.Position = new V3(15, 0, 0);
        easel.Gpu.Forget();
        easel.Test.Run(10);
        // Looks at three neighbouring lines at a time and keeps the rock orders that directly
        // follow an aim at shadows, with or without a clear between. The last word of such an
        // order is its number of rocks.
        int[] pieces = [.. easel.Gpu.Lines.Zip(easel.Gpu.Lines.Skip(1), easel.Gpu.Lines.Skip(2))
            .Where(l => l.Third.Contains("Rock") && (l.Second.StartsWith("aim shadows") || (l.Second == "clear" && l.First.StartsWith("aim shadows"))))
            .Select(l => int.Parse(l.Third.Split(' ')[^1]))];
        // The pieces add up to exactly one drawing of all rocks within the ten frames, and none
        // exceeds the tier's triangle limit.
        Assert.Equal(2500, pieces.Sum());
        Assert.All(pieces, rocks => Assert.InRange(rocks * rock.TriangleCount, 1, Tier.Of(0).FarShadowTriangles));
    }

    [Fact]
    public void The_lamps_that_matter_most_are_chosen()
    {
        using var easel = new Easel();
        using Peer.Scope _ = easel.Enter();
        (float Z, float Strength)[] all = [(60, 4), (5, 4), (-40, 50), (6, 0), (20, 4), (30, 400)];
        foreach ((float z, float strength) in all)
        {
            Light lamp = new Node("Lamp") { Position = new V3(0, 0, z) }.Add<Light>();
            (lamp.Kind, lamp.Strength) = (LightKind.Point, strength);
        }
        var view = new Viewpoint();
        view.Look(easel.Camera, App.ScreenSize, Tier.Of(2));
        FrameBlock frame = default;

        new Lamps().Describe(ref frame, view, most: 2);
        // Strength weighs against distance: 400 at z = 30 comes before 4 at z = 5, and the lamps
        // of strength 4 at 20 and 60 miss the two places.
        Assert.Equal((2, 30, 5), (frame.LampCount.X, frame.LampPlaces[0].Z, frame.LampPlaces[1].Z));
        new Lamps().Describe(ref frame, view, most: 8);
        // With room for eight, four of the six are taken, so lack of room is not the only reason
        // to leave a lamp out.
        Assert.Equal(4, frame.LampCount.X);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void After_the_first_picture_nothing_is_compiled_sent_or_allocated(int tier)
    {
        using var easel = new Easel(tier);
        using Peer.Scope _ = easel.Enter();
        TerrainRenderer ground = new Node("Ground") { Position = new V3(-128, -2, -128) }.Add<TerrainRenderer>();
        // 128 cells need 129 corners a side. At 2 m a cell the level ground is 256 m wide, and its
        // node's place centres it on the origin.
        ground.Terrain = new Terrain(128, 2, 0, 1, new ushort[129 * 129]);
        ground.Shared = [new Material(Shader.Find("Project/Ground"))];
        MeshRenderer behind = easel.Put("Behind", -100);
        Volume volume = new Node("Moods").Add<Volume>();
        easel.Test.Run();
        easel.Gpu.Forget();

        // All this is new since the first frame: another shader with a keyword, a mood, a focus
        // and a view turned to what stood behind. It has to work with what was prepared before.
        behind.Shared = [new Material(Shader.Find("Project/RimDissolve"))];
        behind.Shared[0]!.Keyword("_RIM_ON", true);
        volume.Profile.Get<ScreenMood>()!.Sepia = 1;
        easel.Camera.Focus = 3;
        easel.Camera.Node.Euler = new V3(0, 180, 0);
        easel.Test.Run();
        // These two orders show that the changes were really drawn; without them the next check
        // could pass on an empty picture.
        Assert.Contains(easel.Gpu.Lines, l => l.StartsWith("draw Project/RimDissolve Behind"));
        Assert.Contains(easel.Gpu.Lines, l => l.StartsWith("draw Hidden/Grass"));
        Assert.DoesNotContain(easel.Gpu.Lines, l => l.Split(' ')[0] is "build" or "send" or "picture");

        easel.Gpu.Writes = false;
        Assert.Equal(0, Garbage.Of(() =>
        {
            // 40 degrees and 0.4 m a frame keep changing what is in sight, over more than four
            // full turns, so the count does not rest on one still view.
            for (int i = 0; i < 40; i++)
            {
                easel.Camera.Node.Euler = new V3(0, i * 40, 0);
                easel.Camera.Node.Position += new V3(0.4f, 0, 0);
                easel.Test.Run();
            }
        }));
    }

    [Fact]
    public void Who_leaves_a_shared_device_takes_along_all_that_he_brought_and_letters_are_brought_anew()
    {
        using var host = new Easel();
        using Peer.Scope _ = host.Enter();
        host.Put("Crate", 5);
        Texture letters = Texture.Of(8, 8);
        letters.Name = "letters";
        host.Test.Run(3);
        // The set is copied because the guest's frames change what is living on the device.
        HashSet<GpuThing> own = [.. host.Gpu.Living];

        using (var guest = new Easel())
        using (guest.Enter())
        {
            guest.Drawing.Gpu = host.Gpu;
            guest.Drawing.Overlay += Write;
            guest.Put("Barrel", 5);
            guest.Test.Run(3);
            Assert.Contains(host.Gpu.Living, thing => thing.Name == "Barrel");
            guest.Drawing.Gpu = null;
        }
        Assert.Equal(own, [.. host.Gpu.Living]);

        // The letters were sent, and removed again, through the guest. The host must send the same
        // texture anew and not rely on that earlier sending.
        host.Drawing.Overlay += Write;
        host.Test.Run();
        Assert.Single(host.Gpu.Living, thing => thing.Name == "letters");

        void Write(FlatPainter painter) => painter.Draw(new FlatBatch { Corners = new FlatVertex[3], Triangles = [0, 1, 2], Picture = letters });
    }

    static IEnumerable<string> Shadowed(List<string> frame) => Drawn(frame.TakeWhile(l => l != "aim color"));

    /// <summary>
    /// The third word of an order, as in "draw Project/Lit Crate", is the name, so names compared
    /// here must hold no spaces. A thing drawn several times counts once.
    /// </summary>
    static IEnumerable<string> Drawn(IEnumerable<string> orders) => orders.Where(l => l.StartsWith("draw Project/Lit ")).Select(l => l.Split(' ')[2]).Distinct();

    /// <summary>Draws a named cube at each of some places in the frame.</summary>
    sealed class Marking(Material material, params (int At, string Name)[] marks) : Feature
    {
        public override void AddPasses(PassQueue queue, Camera camera)
        {
            foreach ((int at, string name) in marks)
                queue.Add(at, new Mark(Easel.Cube(name), material));
        }

        sealed class Mark(Mesh mesh, Material material) : Pass
        {
            public override void Run(PassContext x) => x.Draw(mesh, M4.Identity, material);
        }
    }
}
