using LastCamp.Game.Render;
using LastCamp.Game.Tests.Battle;
using LastCamp.Game.Tests.GameData;
using static LastCamp.Game.Render.GameQualitySettings;

namespace LastCamp.Game.Tests.Render;

public sealed class QualityTests : IDisposable
{
    readonly BattleProgram program = new(Tables.Packaged, windowed: true);
    readonly RecordingGpu gpu = new();

    public QualityTests()
    {
        using Peer.Scope _ = program.Enter();
        Peer.Current.Get<Drawing>().Gpu = gpu;
        Controls.CameraManager.Instance!.CheckMainCamera();
        new Node("Moods") { Layer = (int)ELayer.PostProcessing }.Add<Volume>();
        SetQualityLevel(3);
    }

    static float[] Distances => Camera.Main!.LayerDistance;

    [Theory]
    [InlineData(nameof(RealtimeShadow), "aim shadows")]
    [InlineData(nameof(GrassEnabled), "Hidden/Grass")]
    [InlineData(nameof(BloomEnabled), "Hidden/Soften")]
    [InlineData(nameof(PostProcessEnabled), "Hidden/Occlusion")]
    [InlineData(nameof(GameQualitySettings.RadialBlur), "Hidden/RadialBlur")]
    [InlineData(nameof(MSAAEnabled), "!Hidden/Edges")]
    public void A_switch_shows_in_the_next_frame(string name, string order)
    {
        using Peer.Scope _ = program.Enter();
        TerrainRenderer ground = new Node("Ground") { Position = Camera.Main!.Node.Position - new V3(32, 2, 32) }.Add<TerrainRenderer>();
        ground.Terrain = new Terrain(32, 2, 0, 1, new ushort[33 * 33]);
        ground.Shared = [new Material(Shader.Find("Project/Ground"))];
        CameraEffectManager.SetRadialBlurActive(true);
        program.Run();
        var choice = (Switch)typeof(GameQualitySettings).GetProperty(name)!.GetValue(null)!;

        foreach (bool on in new[] { true, false, true })
        {
            choice.Value = on;
            gpu.Forget();
            program.Run();
            // Other samples begin with a picture that nobody sees.
            int last = gpu.Lines.FindLastIndex(l => l == "aim shadows");
            Assert.Equal(on != order.StartsWith('!'), gpu.Lines.Skip(last).Any(l => l.Contains(order.TrimStart('!'))));
        }
    }

    [Fact]
    public void A_tier_decides_what_is_offered_and_remembers_its_own_shadows()
    {
        using Peer.Scope _ = program.Enter();
        int changes = 0;
        EventCenter.eventDispatcher.addListener(SystemEvent.ON_QUALITY_LEVEL_CHANGED, () => changes++);
        (RealtimeShadow.Value, MSAAEnabled.Value) = (false, true);
        SetLodBiasFactor(0.5f);

        SetQualityLevel(1);
        Assert.True(BloomEnabled is { Value: true, RealValue: false });
        Assert.True(Camera.Main is { Shadows: true, Msaa: false });

        SetQualityLevel(3);
        Assert.True(BloomEnabled.RealValue);
        Assert.True(Camera.Main is { Shadows: false, Msaa: true });
        Assert.Equal((2, 0.5f), (changes, Quality.LodBias));
    }

    [Theory]
    [InlineData(1, 3, false)]
    [InlineData(3, -1, false)]
    [InlineData(3, 2, true)]
    public void A_tier_may_draw_with_simpler_shaders_and_blunter_textures(int tier, int shaders, bool builds)
    {
        using Peer.Scope _ = program.Enter();
        TerrainRenderer ground = new Node("Ground") { Position = Camera.Main!.Node.Position - new V3(32, 2, 32) }.Add<TerrainRenderer>();
        (ground.Terrain, ground.Shared) = (new Terrain(32, 2, 0, 1, new ushort[33 * 33]), [new Material(Shader.Find("Project/Ground"))]);
        ground.Shared[0]!.Set(Shader.Id("_Control"), Texture.Of(2, 2));
        SetQualityLevel(tier);
        program.Run();
        gpu.Forget();
        QualityProperty own = Instance.GetQualityProperty(tier)!;
        (own.globalShaderLOD, own.streamingMipmapBias) = (shaders, 1.5f);
        SetQualityLevel(tier);
        program.Run();
        Assert.Equal((builds, true), (gpu.Lines.Contains("build Project/Ground"), gpu.Lines.Exists(static line => line.StartsWith("blunt") && line.EndsWith(" 1.5"))));
    }

    [Fact]
    public void Own_distances_hold_on_foot_but_not_in_flight()
    {
        using Peer.Scope _ = program.Enter();
        const int Stones = (int)ELayer.Stones;
        float usual = Distances[Stones];
        SetLayerCullingDistance(Stones, 77);
        SetLayerCullingDistance(32, 77);
        SetLayerCullingDistanceOverride(Stones, true);
        Assert.Equal(usual, Distances[Stones]);

        UseCustomLayerCullingDistance = true;
        Assert.Equal(77, Distances[Stones]);

        Flying = true;
        SetLayerCullingDistance(Stones, 88);
        Assert.Equal(GetAirShipLayerCullingDistances(), Distances);

        Flying = false;
        Camera.Main!.Node.Get<CameraLayerCullDistance>()!.CullingFactor = 5;
        Assert.Equal(88 * 2, Distances[Stones]);
    }

    [Fact]
    public void Whoever_leaves_in_flight_sees_the_next_map_from_the_ground()
    {
        using Peer.Scope _ = program.Enter();
        float[] onFoot = Distances;
        Look.Fog = false;
        Flying = true;
        SetLodBiasFactor(0.5f);

        OnSwitchBattle();

        Assert.Equal((true, 1f), (Look.Fog, Quality.LodBias));
        Assert.Equal(onFoot, Distances);
    }

    /// <summary>Whoever comes back gets his outfit from the body that wore it last. That body has glowed and faded in it.</summary>
    [Fact]
    public void Nobody_fades_with_the_body_that_has_worn_his_outfit_before()
    {
        using Peer.Scope _ = program.Enter();
        GameAssetManager assets = GameAssetManager.Instance!;
        bool isLoaded = false;
        assets.StartRoutine(assets.LoadAllShadersAsync(step => isLoaded = step >= GameAssetManager.ShaderProgressTotal));
        program.RunUntil(() => isLoaded);
        (ViewObj before, MeshRenderer outfit) = Body();
        (ViewObj now, MeshRenderer others) = Body();
        before.SetTransparent(0.5f);
        before.Riming = true;
        Assert.Equal("Project/RimDissolve", outfit.Shared[0]!.Shader!.Name);
        before.SetTransparent(1);
        before.ReverseShaders();

        before.TradeCopies(now);
        before.SetRenderers([others]);
        now.SetRenderers([outfit]);
        before.SetTransparent(0.3f);
        Assert.Equal((0.3f, 1), (Alpha(others), Alpha(outfit)));

        static float Alpha(MeshRenderer worn) => worn.Shared[0]!.Get(ShaderPropertyName.BaseColorID).W;

        static (ViewObj, MeshRenderer) Body()
        {
            MeshRenderer cloth = new Node("Body").Add<MeshRenderer>();
            cloth.Shared = [new Material(Shader.Find("Project/Lit")) { Name = "Cloth" }];
            ObjBase body = ObjManager.Instance.CreatObjBase("Props/Barrel", null, 0, GameEnum.ObjType.Obj, true, false);
            body.initView(cloth.Node, true);
            return (body.viewNode!, cloth);
        }
    }

    [Fact]
    public void Loaded_shaders_are_found_by_the_names_that_bodies_ask_for()
    {
        using Peer.Scope _ = program.Enter();
        GameAssetManager assets = GameAssetManager.Instance!;
        List<int> steps = [];
        assets.StartRoutine(assets.LoadAllShadersAsync(steps.Add));
        program.RunUntil(() => steps.Count >= GameAssetManager.ShaderProgressTotal);

        Assert.Equal(Enumerable.Range(1, 50), steps);
        Assert.All(["Project/Lit", "Project/NoLOD/Lit", "Project/RimDissolve"], name => Assert.Equal(name, assets.FindShader(name)?.Name));
        Assert.Contains("build Project/RimDissolve", gpu.Lines);
    }

    public void Dispose() => program.Dispose();
}
