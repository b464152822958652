namespace LastCamp.Engine.Tests.Rendering;

public class HidingTests
{
    [Fact]
    public void What_stands_wholly_behind_something_big_is_not_drawn_unless_it_is_seen_through_walls()
    {
        using var easel = new Easel();
        using Peer.Scope _ = easel.Enter();
        Light sun = new Node("Sun") { Euler = new V3(30, 90, 0) }.Add<Light>();
        sun.Kind = LightKind.Sun;
        TerrainRenderer ground = new Node("Ground") { Position = new V3(-32, -2, -32) }.Add<TerrainRenderer>();
        ground.Terrain = new Terrain(32, 2, 0, 1, new ushort[33 * 33]);
        ground.Shared = [new Material(Shader.Find("Project/Ground"))];
        new Node("Wall") { Position = new V3(0, 0, 10) }.Add<Occluders>().Boxes = [new Occluder { Half = new V3(4, 3, 0.2f) }];
        Put("Before", new V3(0, 0, 9));
        Put("Behind", new V3(1, 0, 20));
        Put("Peeping", new V3(8, 0, 20));
        Put("Shading", new V3(6, 0, 20));
        Put("Outlined", new V3(0, 0, 24)).OccludeWhileMoving = false;

        Assert.Equal(["Before", "Peeping", "Outlined"], easel.Things());
        // Its shadow falls to where one can see it.
        List<string> shadows = [.. easel.Frame().TakeWhile(l => l != "aim color")];
        Assert.Contains(shadows, l => l.Contains("Shading"));
        Assert.DoesNotContain(shadows, l => l.Contains("Behind"));

        Quality.Hiding = false;
        Assert.Equal(5, easel.Things().Count);

        MeshRenderer Put(string name, V3 at) => easel.Put(Easel.Cube(name), at);
    }

    [Fact]
    public void Grass_behind_something_big_is_left_out_only_when_asked()
    {
        using var easel = new Easel();
        using Peer.Scope _ = easel.Enter();
        TerrainRenderer ground = new Node("Ground") { Position = new V3(-32, -2, -32) }.Add<TerrainRenderer>();
        ground.Terrain = new Terrain(32, 2, 0, 1, new ushort[33 * 33]);
        ground.Shared = [new Material(Shader.Find("Project/Ground"))];
        new Node("Wall") { Position = new V3(0, 0, 3) }.Add<Occluders>().Boxes = [new Occluder { Half = new V3(20, 10, 0.2f) }];
        int all = Grass();
        Quality.GrassHiding = true;
        Assert.InRange(Grass(), 1, all / 2);

        // Plots are sown over some frames.
        int Grass()
        {
            easel.Test.Run(30);
            return easel.Frame().Where(static line => line.StartsWith("draw Hidden/Grass")).Sum(static line => int.Parse(line[(line.LastIndexOf(' ') + 1)..]));
        }
    }

    /// <summary>Whatever the boxes and the eye: a thing of which any point can be seen counts as seen.</summary>
    [Fact]
    public void Nothing_is_hidden_of_which_a_ray_reaches_the_eye()
    {
        using var easel = new Easel();
        using Peer.Scope _ = easel.Enter();
        var dice = new Random(4);
        var screen = new BoxScreen();
        var view = new Viewpoint();
        int hidden = 0;
        for (int round = 0; round < 300; round++)
        {
            easel.Camera.Node.Position = Place(3);
            easel.Camera.Node.Euler = new V3(dice.Next(-30, 30), dice.Next(360), 0);
            view.Look(easel.Camera, App.ScreenSize, Tier.Of(2));
            screen.Begin(view.ToClip);
            M4[] walls = [.. Enumerable.Range(0, 12).Select(_ => M4.Place(Place(25), SimMath.Euler(0, dice.Next(360), 0), new V3(dice.Next(1, 6), dice.Next(1, 5), 0.2f + dice.Next(3))))];
            foreach (M4 wall in walls)
                screen.Add(wall);
            M4[] inverse = [.. walls.Select(w => w.Inverse())];
            for (int i = 0; i < 40; i++)
            {
                var thing = new Box(Place(60), new V3(0.2f + dice.NextSingle(), 0.5f + dice.NextSingle(), 0.3f));
                if (!screen.Hides(thing))
                    continue;
                hidden++;
                for (int corner = 0; corner < 8; corner++)
                {
                    V3 point = thing.Center + thing.Half * new V3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner >> 1 & 2) - 1);
                    V2 onScreen = new V2(easel.Camera.ToViewport(point).X, easel.Camera.ToViewport(point).Y);
                    if (onScreen is { X: > 0 and < 1, Y: > 0 and < 1 })
                        Assert.Contains(inverse, w => Meets(w.Point(view.Eye), w.Point(point)));
                }
            }
        }
        Assert.InRange(hidden, 100, 100_000);

        V3 Place(float reach) => new((dice.NextSingle() * 2 - 1) * reach, dice.NextSingle() * 4 - 2, (dice.NextSingle() * 2 - 1) * reach);
    }

    /// <summary>Whether a line meets the cube between -1 and 1.</summary>
    static bool Meets(V3 from, V3 to)
    {
        (float enter, float leave) = (0, 1);
        for (int axis = 0; axis < 3; axis++)
        {
            float way = to[axis] - from[axis], a = (-1 - from[axis]) / way, b = (1 - from[axis]) / way;
            (enter, leave) = (MathF.Max(enter, MathF.Min(a, b)), MathF.Min(leave, MathF.Max(a, b)));
        }
        return enter <= leave;
    }
}
