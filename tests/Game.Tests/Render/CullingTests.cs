using LastCamp.Game.Render;
using LastCamp.Game.Tests.Battle;
using LastCamp.Game.Tests.GameData;

namespace LastCamp.Game.Tests.Render;

public sealed class CullingTests : IDisposable
{
    /// <summary>Within so many frames everybody has heard of a change.</summary>
    const int Heard = 6;

    readonly BattleProgram program = new(Tables.Packaged, windowed: true);

    public CullingTests()
    {
        using Peer.Scope _ = program.Enter();
        Peer.Current.Get<Drawing>().Gpu = new RecordingGpu { Writes = false };
        CameraManager.Instance!.CheckMainCamera();
        Camera.Main!.Node.Position = default;
        Camera.Main.Node.Euler = default;
        GameQualitySettings.SetQualityLevel(3);
        TerrainRenderer ground = new Node("Ground") { Position = new V3(-32, -2, -32) }.Add<TerrainRenderer>();
        ground.Terrain = new Terrain(32, 2, 0, 1, new ushort[33 * 33]);
        ground.Shared = [new Material(Shader.Find("Project/Ground"))];
        new Node("Sun") { Euler = new V3(80, 0, 0) }.Add<Light>().Kind = LightKind.Sun;
        new Node("Wall") { Position = new V3(0, 0, 10) }.Add<Occluders>().Boxes = [new Occluder { Half = new V3(9, 3, 1) }];
    }

    [Theory]
    [InlineData(EnumCullingSystemType.Auto, "behind the wall")]
    [InlineData(EnumCullingSystemType.Builtin, "behind the eye")]
    [InlineData(EnumCullingSystemType.None, "behind the eye")]
    public void A_moving_thing_hears_when_it_can_be_seen_and_when_not(EnumCullingSystemType type, string hidden)
    {
        using Peer.Scope _ = program.Enter();
        CameraCulling.Instance!.cullingType = type;
        var places = new Dictionary<string, V3> { ["above the wall"] = new(0, 8, 20), ["behind the wall"] = new(0, 0, 20), ["behind the eye"] = new(0, 0, -300) };
        Node walker = new("Walker") { Position = places["above the wall"] };
        DynamicCullingObject culling = walker.Add<DynamicCullingObject>();
        List<RenderMode> heard = [];
        culling.onRenderModeChanged = heard.Add;
        culling.SetBounds(new Box(walker.Position, new V3(0.4f, 1, 0.4f)));

        program.Run(Heard);
        Assert.Empty(heard);
        walker.Position = places[hidden];
        program.Run(Heard);
        Assert.Equal([RenderMode.None], heard);
        walker.Position = places["above the wall"];
        program.Run(Heard);
        Assert.Equal([RenderMode.None, RenderMode.Normal], heard);
    }

    [Fact]
    public void Still_things_are_as_they_were_once_nobody_culls_them()
    {
        using Peer.Scope _ = program.Enter();
        CameraCulling culling = CameraCulling.Instance!;
        culling.cullingType = EnumCullingSystemType.Builtin;
        MeshRenderer far = new Node("Far") { Position = new V3(0, 0, -900) }.Add<MeshRenderer>();
        far.Shadows = Shadows.Off;
        culling.AddCullingObject(far.Node);
        program.Run(Heard);
        Assert.True(far.ForcedOff);

        culling.cullingType = EnumCullingSystemType.Auto;
        program.Run(Heard);
        Assert.Equal((false, Shadows.Off), (far.ForcedOff, far.Shadows));
    }

    [Theory]
    [InlineData(10, 5, 20)]
    [InlineData(3, 5, 6)]
    [InlineData(0, 5, 0)]
    [InlineData(10, 500, 0)]
    public void As_many_small_things_are_drawn_as_density_and_distance_allow(int density, float eye, int drawn)
    {
        using Peer.Scope _ = program.Enter();
        GameAssetRequest tuft = GameAssetManager.Instance!.LoadAsset<Template>("Props/Tuft");
        program.RunUntil(() => tuft.IsLoadComplete());
        InstancedPropSet props = new Node("Props").Add<InstancedPropSet>();
        float[] places = [.. Enumerable.Range(0, 20).SelectMany(i => new[] { 1 + i % 8, 0f, 2, i * 10, 1 })];
        props.protypes = [new PropEntry { template = tuft.GetAsset(0) as Template, places = places }];
        program.Run();
        Camera.Main!.Node.Position = new V3(eye, 1, 5);
        props.DensityLevel = density;
        program.Run();
        Assert.Equal(drawn, props.Node.Children.ToArray().Sum(static c => c.Get<Instances>()!.Count));
    }

    public void Dispose() => program.Dispose();
}
