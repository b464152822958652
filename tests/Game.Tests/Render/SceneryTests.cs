using LastCamp.Game.Render;

namespace LastCamp.Game.Tests.Render;

public sealed class SceneryTests : IDisposable
{
    readonly Easel easel = new();

    [Fact]
    public void A_map_has_its_own_wind_as_long_as_it_is_there()
    {
        using Peer.Scope _ = easel.Enter();
        easel.Put("Tree", 5);
        easel.Frame();
        V3 usual = Look.Wind;
        EnvironmentManager wind = new Node("Wind").Add<EnvironmentManager>();
        (wind.baseWindPower, wind.burstsPower, wind.renderDistance) = (6, 0, 15);

        easel.Gpu.Forget();
        easel.Test.Run(2);
        Assert.Equal((usual.X * 2, 0.5f), (Look.Wind.X, Look.Breeze!.Value.GrassReach));
        // Without gusts leaves tremble all the same.
        Assert.True(Look.Wind.Z > 0);
        Assert.Contains("build Project/Lit", easel.Gpu.Lines);

        wind.Node.Active = false;
        easel.Gpu.Forget();
        easel.Test.Run(2);
        Assert.Equal((usual, 1, null), (Look.Wind, Look.WindSpeed, Look.Breeze));
        Assert.DoesNotContain(easel.Gpu.Lines, static line => line.StartsWith("build"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(4)]
    public void Shells_of_clouds_lie_by_turns_outside_and_inside_of_the_middle(int shells)
    {
        using Peer.Scope _ = easel.Enter();
        var node = new Node("Clouds") { Active = false };
        CloudsVolume clouds = node.Add<CloudsVolume>();
        (clouds.cloudsThickness, clouds.cloudsSamples, clouds.cloudsMaterial) = (0.2f * shells, shells, new Material(Shader.Find("Project/Clouds")));
        node.Active = true;
        Assert.Equal(shells, easel.Frame().Count(static line => line.Contains("Project/Clouds")));
        float[] radii = [1000.001f, 1000.041f, 999.961f, 1000.081f];
        for (int i = 0; i < shells; i++)
            Assert.Equal(radii[i], clouds.Radius(i), 0.001f);

        node.Active = false;
        Assert.DoesNotContain(easel.Frame(), static line => line.Contains("Project/Clouds"));
    }

    [Theory]
    [InlineData(PreviewCameraFeature.FogMode.Linear, 10, 110, 10, 110)]
    [InlineData(PreviewCameraFeature.FogMode.Exponential, 10, 110, 0, 60)]
    public void A_camera_has_air_of_its_own_only_while_it_is_told_to(PreviewCameraFeature.FogMode mode, float start, float end, float from, float to)
    {
        using Peer.Scope _ = easel.Enter();
        PreviewCameraFeature preview = easel.Camera.Node.Add<PreviewCameraFeature>();
        preview.data = new() { fogEnabled = true, fogMode = mode, fogDensity = 0.05f, fogStartDistance = start, fogEndDistance = end };
        easel.Test.Run();
        Assert.Null(easel.Camera.Air);

        preview.overrideEnvironment = true;
        easel.Test.Run();
        Assert.Equal((from, to, 1f), (easel.Camera.Air!.Value.Start, easel.Camera.Air.Value.End, easel.Camera.Air.Value.Most));
        preview.Enabled = false;
        Assert.Null(easel.Camera.Air);
    }

    /// <summary>The sun looks along the same way as the camera, or comes from its left.</summary>
    [Theory]
    [InlineData(0, -1, 1)]
    [InlineData(90, -1, 0)]
    public void Shaders_learn_which_part_of_the_suns_view_the_camera_sees(float yaw, float left, float right)
    {
        using Peer.Scope _ = easel.Enter();
        Engine.App.ScreenSize = new V2(500, 500);
        easel.Camera.Fov = 90;
        new Node("Sun") { Euler = new V3(0, yaw, 0) }.Add<Light>();
        var pass = new Notes(easel.Camera);
        HZBRenderPass.SetMainLightShadowCasterParameters(pass);
        V4 seen = pass.Values[Shader.Id("_LightSpaceFrustumRect")] / Quality.ShadowReach;
        Assert.Equal([left, -1, right, 1], [seen.X, seen.Y, seen.Z, seen.W], static (a, b) => MathF.Abs(a - b) < 0.001f);
    }

    public void Dispose() => easel.Dispose();

    /// <summary>Keeps the values that a pass publishes.</summary>
    sealed class Notes(Camera camera) : PassContext
    {
        internal Dictionary<int, V4> Values { get; } = [];

        public override Camera Camera => camera;
        public override RenderTexture Color => throw new NotSupportedException();
        public override RenderTexture DepthTexture => throw new NotSupportedException();
        public override void DrawCulled(Filter filter, Material? material, int pass) { }
        public override void Draw(Renderer renderer, int sub, Material material) { }
        public override void Draw(Mesh mesh, M4 at, Material material) { }
        public override void Blit(RenderTexture from, RenderTexture to, Material? material = null, int pass = 0) { }
        public override void Cover(Material material) { }
        public override RenderTexture Temp(int id, V2 size, Format format = Format.Color, bool copies = false) => throw new NotSupportedException();
        public override void Shrink(RenderTexture picture, int level, Material material) { }
        public override void Global(int id, V4 value) => Values[id] = value;
        public override void Global(int id, M4 value) { }
        public override void Global(int id, Texture value) { }
    }
}
