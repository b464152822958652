using System.Text.RegularExpressions;
using LastCamp.Game.Render;

namespace LastCamp.Engine.Desktop.Tests;

/// <summary>With the machine's real OpenGL; a program has one window system, so these run one after the other.</summary>
public sealed partial class PictureTests : IDisposable
{
    const int Side = 128;

    readonly Easel easel = new();
    readonly DesktopProgram program;

    public PictureTests()
    {
        program = DesktopProgram.Open(easel.Test.Peer, new DesktopOptions { Width = Side, Height = Side, FixedRate = 30 }, out string problem)
            ?? throw new InvalidOperationException(problem);
    }

    [Fact]
    public void Every_shader_compiles_in_every_tier_pass_and_variant()
    {
        using Peer.Scope _ = easel.Enter();
        ShaderLibrary library = Peer.Current.Get<ShaderLibrary>();
        using var painter = new Painter(program.Gpu, library);
        foreach (Shader shader in library.All)
        {
            int passes = PassNumber().Matches(shader.Source).Select(m => int.Parse(m.Groups[1].Value) + 2).DefaultIfEmpty(1).Max();
            List<Variant> variants = library.Includes(shader, "model") ? [.. Enumerable.Range(0, 8).Select(static v => (Variant)v)] : [Variant.None];
            if (shader.FeelsWind)
                variants.Add(Variant.Breeze | Variant.WindView);
            foreach ((int tier, int pass, Variant variant, int keywords) in
                from tier in Enumerable.Range(0, Quality.Levels)
                from pass in Enumerable.Range(0, passes)
                from variant in variants
                from keywords in Enumerable.Range(0, 1 << shader.Keywords.Length)
                select (tier, pass, variant, keywords))
            {
                painter.Use(Tier.Of(tier));
                Assert.True(painter.Program(shader, variant, pass, (ulong)keywords) is not null, $"Tier {tier}: {string.Join('\n', easel.Test.Problems)}");
            }
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void A_small_world_has_warm_light_cool_shade_lamps_and_things_that_dissolve(int tier)
    {
        using Peer.Scope _ = easel.Enter();
        Quality.Level = tier;
        easel.Camera.Node.Position = new V3(0, 3, -6);
        easel.Camera.Node.Euler = new V3(15, 0, 0);
        new Node("Sun") { Euler = new V3(20, 90, 0) }.Add<Light>();
        easel.Put(Easel.Cube("Floor"), new V3(0, -10, 0)).Node.LocalScale = new V3(20);
        MeshRenderer crate = easel.Put(Easel.Cube("Crate", 0xC02010), new V3(0, 0.5f, 0));
        V3 inSun = new(-2, 0, 0), inShade = new(1.6f, 0, 0), onCrate = new(0, 0.5f, -0.5f), inSky = new(0, 30, 110);

        Rgba sunny = Look(inSun), shady = Look(inShade), sky = Look(inSky), red = Look(onCrate);
        Assert.True(sunny.R > sunny.B + 15 && sunny.R < 250, $"sun {sunny}");
        Assert.True(shady.B > shady.R + 10 && shady.R < sunny.R - 25 && shady.R > 90, $"shade {shady}");
        Assert.True(sky.B > 120, $"sky {sky}");
        Assert.True(red.R > red.G * 2, $"crate {red}");

        // An overlay camera's thing is in front although it stands far behind the crate.
        Camera overlay = new Node("Overlay", easel.Camera.Node).Add<Camera>();
        overlay.Node.World = easel.Camera.Node.World;
        (overlay.Kind, overlay.Mask, easel.Camera.Mask) = (CameraKind.Overlay, 2, 1);
        easel.Put(Easel.Cube("Sign", 0x10C020), onCrate * 2 - easel.Camera.Node.Position).Node.Layer = 1;
        easel.Camera.Stack = [overlay];
        Assert.True(Look(onCrate) is var green && green.G > green.R, $"overlay {green}");
        easel.Camera.Stack = [];

        Light lamp = new Node("Lamp") { Position = inShade + V3.UnitY }.Add<Light>();
        (lamp.Kind, lamp.Color, lamp.Range) = (LightKind.Point, new Color(1, 0.3f, 0), 3);
        Assert.True(Look(inShade).R > shady.R + 20, "lamp");
        lamp.Enabled = false;

        var fading = new Material(Shader.Find("Project/RimDissolve"));
        fading.Set(Shader.Id("_DissolveAmount"), 1);
        crate.Shared = [fading];
        Assert.InRange(Look(onCrate).G, red.G - 3, red.G + 3);
        fading.Keyword("_DISSOLVE_ON", true);
        Assert.True(Look(onCrate).G > red.G * 2 && Look(inShade).R > shady.R + 20, "the crate and its shadow are gone");
        Assert.Empty(easel.Test.Problems);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Paint_that_arrives_after_the_first_frames_takes_the_grass_off_the_street(int tier)
    {
        using Peer.Scope _ = easel.Enter();
        Quality.Level = tier;
        easel.Camera.Node.Euler = new V3(30, 0, 0);
        new Node("Sun") { Euler = new V3(50, 0, 0) }.Add<Light>();
        TerrainRenderer ground = new Node("Ground") { Position = new V3(-128, -2, -128) }.Add<TerrainRenderer>();
        var material = new Material(Shader.Find("Project/Ground"));
        (ground.Terrain, ground.Shared) = (new Terrain(128, 2, 0, 1, new ushort[129 * 129]), [material]);
        V3[] ahead = [.. Enumerable.Range(-8, 17).Select(step => new V3(step * 0.2f, -2, 5))];
        Assert.All(ahead.Select(Look), meadow => Assert.True(meadow.G > meadow.R, $"meadow {meadow}"));

        material.Set(Shader.Id("_Control"), Texture.Of(1, 1, [new Rgba(0, 255, 255, 0)]));
        Assert.All(ahead.Select(Look), street => Assert.True(street.R > street.G, $"street {street}"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Leaves_make_room_before_whom_the_camera_follows_and_walls_do_not(int tier)
    {
        using Peer.Scope _ = easel.Enter();
        Quality.Level = tier;
        easel.Put(Easel.Cube("Fighter", 0xC02010), new V3(0, 0, 5));
        Mesh leaves = Easel.Cube("Leaves", 0x10C020), wall = Easel.Cube("Wall", 0x10C020);
        leaves.Finishes = [.. leaves.Vertices.Select(static _ => Finish.Of(wind: 0.1f))];
        var sheets = new Material(Shader.Find("Project/Lit"));
        sheets.Set(Shader.Id("_Cull"), 0);
        MeshRenderer before = easel.Put(leaves, new V3(0, 0, 2), sheets);
        before.Node.Static = true;
        V3 onFighter = new(0, 0, 4.5f);
        Assert.True(Look(onFighter) is var hidden && hidden.G > hidden.R, $"hidden {hidden}");

        easel.Camera.Clearing = 4;
        Assert.True(Look(onFighter) is var seen && seen.R > seen.G, $"seen {seen}");
        before.Mesh = wall;
        Assert.True(Look(onFighter) is var walled && walled.G > walled.R, $"walled {walled}");
    }

    [Fact]
    public void A_rival_behind_a_wall_leaves_no_trace_in_the_line_of_a_teammate_who_is_seen_through_it()
    {
        using Peer.Scope _ = easel.Enter();
        RenderFeatures.Install();
        easel.Put(Easel.Cube("Wall"), new V3(0, 0, 13)).Node.LocalScale = new V3(20);
        easel.Put("Teammate", 5).RenderLayers = (uint)Outlines.OutlineMode.TeammateHidden;
        Rgba[] alone = Picture();
        MeshRenderer rival = easel.Put(Easel.Cube("Rival"), new V3(0.5f, 0, 6));
        rival.RenderLayers = (uint)Outlines.OutlineMode.Enemy;
        Assert.Equal(alone, Picture());

        rival.Node.Position = new V3(0.5f, 0, 2);
        Assert.NotEqual(alone, Picture());

        Rgba[] Picture()
        {
            easel.Test.Run(3);
            return easel.Drawing.Screenshot().Pixels;
        }
    }

    /// <summary>With one sample a point, and with four.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void The_depth_pyramid_tells_the_farthest_of_all_that_a_point_covers(int tier)
    {
        using Peer.Scope _ = easel.Enter();
        (Quality.Level, easel.Camera.Near) = (tier, 1);
        // Two metres ahead a wall fills the left half of the picture.
        easel.Put(Easel.Cube("Wall"), new V3(-10, 0, 12)).Node.LocalScale = new V3(20);
        RenderTexture whole = new(Side, Side), halves = new(2, 2), all = new(1, 1);
        easel.Drawing.Features.Add(new PyramidPictures([whole, halves, all]));
        easel.Test.Run();

        const int Wall = 128, Sky = 255;
        Assert.InRange(Farthest(whole, 0), Wall - 1, Wall + 1);
        Assert.Equal(Sky, Farthest(whole, Side - 1));
        Assert.InRange(Farthest(halves, 0), Wall - 1, Wall + 1);
        Assert.Equal((Sky, Sky), (Farthest(halves, 1), Farthest(all, 0)));
        Assert.Empty(easel.Test.Problems);

        static int Farthest(RenderTexture picture, int x) => picture.Copy().Pixels[x].R;
    }

    public void Dispose()
    {
        program.Dispose();
        easel.Dispose();
    }

    Rgba Look(V3 at)
    {
        easel.Test.Run();
        V3 point = easel.Camera.ToScreen(at);
        return easel.Drawing.Screenshot().Pixels[(int)point.Y * Side + (int)point.X];
    }

    /// <summary>Builds the pyramid, and fills each picture with the copy in it that has the same size.</summary>
    sealed class PyramidPictures(RenderTexture[] pictures) : Feature
    {
        readonly HZBRenderPass pyramid = new();

        public override void AddPasses(PassQueue queue, Camera camera)
        {
            queue.Add(PassQueue.BeforeTransparent, pyramid);
            queue.Add(PassQueue.BeforeTransparent, new Copying(pyramid, pictures));
        }

        sealed class Copying(HZBRenderPass hzb, RenderTexture[] pictures) : Pass
        {
            public override void Run(PassContext x)
            {
                RenderTexture pyramid = x.Temp(Shader.Id("_HiZMap"), new V2(Side), Format.Number, copies: true);
                foreach (RenderTexture picture in pictures)
                    hzb.CopyTexture(x, pyramid, int.Log2(Side / picture.Width), picture);
            }
        }
    }

    [GeneratedRegex(@"PASS == (\d)")]
    private static partial Regex PassNumber();
}
