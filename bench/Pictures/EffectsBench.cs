using LastCamp.Game.Animation;
using LastCamp.Game.Render;

namespace LastCamp.Bench;

/// <summary>Shows what the game adds to a camera's picture, and what it offers to maps: wind, clouds, bodies that wear pictures.</summary>
sealed class EffectsBench : IBench
{
    const int SettlingFrames = 60, DrawnFrames = 5, NoPart = 12;

    static readonly V3 Watcher = new(86.6f, 5, 111.6f);

    public string Name => "effects";
    public string About => "[--tier 3] [--size 1280x720] [--out .]: scans, highlight, wind, clouds, projected shadow, preview and painted clothes, a picture each";

    public void Run(CommandLine options) => Stage.Play(options.Size("size", 1280, 720), stage =>
    {
        Quality.Level = options.Number("tier", 3);
        RenderFeatures.Install();
        stage.Visit("Quarry", camera => ShowRivals(stage, camera, Shoot));
        stage.Visit("Lobby", camera => ShowFriends(stage, camera, Shoot));

        void Shoot(string name)
        {
            stage.Step(DrawnFrames);
            File.WriteAllBytes(Path.Combine(options.Text("out", "."), name + ".png"), stage.Shoot().Png());
        }
    });

    static void ShowRivals(Stage stage, Camera camera, Action<string> shoot)
    {
        Pose(stage, 0, Watcher, 125, "AimIdle");
        Node[] rivals =
        [
            Pose(stage, 3, new V3(101, 3, 98), 300, "AimIdle", enemy: true), Pose(stage, 5, new V3(99.5f, 0, 92), 250, "Run", enemy: true),
            Pose(stage, 4, new V3(108, 0, 104), 260, "Idle", enemy: true), Pose(stage, 1, new V3(92.5f, 0, 105.5f), 300, "AimIdle", enemy: true),
        ];
        Look(stage, camera, new V3(83.4f, 7.2f, 111.8f), 5, 110);
        ScanEffectObj scan = new Node("Scan") { Position = Watcher }.Add<ScanEffectObj>();
        (scan.endRadius, scan.width, scan.mainColor) = (21, 14, new Color(0.36f, 0.84f, 0.87f, 1));
        shoot("scan");
        (scan.useFlatColorMask, scan.useSobelMask, scan.useFresnelMask, scan.scanMaskIntensity) = (false, true, true, 0);
        (scan.useGradientColor, scan.middleColor, scan.trailColor) = (true, new Color(0.95f, 0.75f, 0.2f, 1), new Color(0.9f, 0.15f, 0.1f, 1));
        shoot("scan-creases");
        (scan.useSobelMask, scan.useFresnelMask, scan.useTextureOverlayMask, scan.textureOverlayMask, scan.textureOverlayMaskScale) = (false, false, true, Chequers(), 0.5f);
        (scan.useHorizontalBar, scan.horizontalBarScale) = (true, 40);
        shoot("scan-pattern");
        scan.Node.Destroy();
        foreach (Node rival in rivals)
        {
            List<Renderer> body = [];
            rival.AllBelow(body, inactive: true);
            Highlight shine = Highlight.EnableHighlight(rival);
            shine.SetRenderers(body);
            shine.Mode = Highlight.HighlightMode.AllRed;
        }
        shoot("highlight");
        Node weather = new("Weather");
        weather.Add<EnvironmentManager>().showWind = true;
        weather.Add<CloudsVolume>().cloudsMaterial = stage.Load<Material>("Materials/Clouds");
        weather.Active = false;
        weather.Active = true;
        Look(stage, camera, new V3(83.4f, 9, 111.8f), -8, 60);
        shoot("weather");
        weather.Destroy();
    }

    static void ShowFriends(Stage stage, Camera camera, Action<string> shoot)
    {
        Node[] friends = [Pose(stage, 4, default, 195, "UI_Show_Stand_01"), Pose(stage, 1, new V3(1.25f, 0, 0.5f), 215, "UI_Show_Stand_01")];
        Look(stage, camera, new V3(0.3f, 1.35f, -3.9f), 6, 2);
        Quality.Shadows = false;
        foreach (Node friend in friends)
        {
            ProjectionShadow shadow = friend.Add<ProjectionShadow>();
            (shadow.ShadowRotation, shadow.ShadowColor) = (SimMath.Euler(27, 62, 0), new Color(0.09f, 0.10f, 0.24f, 0.74f));
        }
        shoot("shadow");
        Quality.Shadows = true;
        PreviewCameraFeature preview = camera.Node.Add<PreviewCameraFeature>();
        preview.overrideEnvironment = true;
        preview.data = new() { fogEnabled = true, fogColor = new Color(0.30f, 0.42f, 0.44f, 1), fogStartDistance = 3.2f, fogEndDistance = 8.5f };
        shoot("preview");
        preview.Enabled = false;
        foreach (Node friend in friends)
            Paint(friend);
        shoot("painted");
    }

    /// <summary>Every second part of the body wears a picture, which all of them then share.</summary>
    static void Paint(Node body)
    {
        var painted = new Material(new Shader { Name = "Painted", Source = "#define PICTURE\n#include \"surface\"" });
        painted.Set(ShaderPropertyName.BaseColorID, Color.White);
        painted.Set(Shader.Id("_MainTex"), Chequers());
        AvatarSystem avatar = body.Get<AvatarSystem>()!;
        List<SkinnedRenderer> parts = [];
        avatar.mainObj!.AllBelow(parts, inactive: false);
        for (int i = 0; i < parts.Count; i += 2)
        {
            parts[i].Shared = [painted];
            parts[i].Mesh!.SetUV(0, [.. parts[i].Mesh!.Vertices.Select(static v => new V2(v.X * 2 + 0.5f, v.Y * 0.6f))]);
        }
        // What changes nothing puts the body together anew.
        avatar.combineMesh = true;
        avatar.HidePartById(NoPart);
    }

    static Texture Chequers() => Texture.Of(64, 64, [.. Enumerable.Range(0, 64 * 64).Select(static i => (i / 8 + i / 512) % 2 == 0 ? new Rgba(250, 240, 220) : new Rgba(20, 30, 60))]);

    static Node Pose(Stage stage, int who, V3 at, float yaw, string state, bool enemy = false) => new Extra(who, [at.X, at.Y, at.Z], yaw, state, Enemy: enemy).Pose(stage, at);

    static void Look(Stage stage, Camera camera, V3 at, float pitch, float yaw)
    {
        (camera.Node.Position, camera.Node.Euler, camera.Fov) = (at, new V3(pitch, yaw, 0), 50);
        stage.Skip(SettlingFrames);
    }
}
