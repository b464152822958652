using LastCamp.Game.Render;

namespace LastCamp.Bench;

/// <summary>Shows what the game adds to a camera's picture: a scan, shining rivals, a shadow without light, somebody in air of his own.</summary>
sealed class EffectsBench : IBench
{
    const int SettlingFrames = 60, DrawnFrames = 5;

    static readonly V3 Watcher = new(86.6f, 5, 111.6f);

    public string Name => "effects";
    public string About => "[--tier 3] [--size 1280x720] [--out .]: scan, highlight, projected shadow and preview, a picture each";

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
        PreviewCameraFeature.Override(camera, new(true, PreviewCameraFeature.FogMode.Linear, new Color(0.30f, 0.42f, 0.44f, 1), fogStartDistance: 3.2f, fogEndDistance: 8.5f));
        shoot("preview");
        PreviewCameraFeature.Override(camera, null);
    }

    static Node Pose(Stage stage, int who, V3 at, float yaw, string state, bool enemy = false) => new Extra(who, [at.X, at.Y, at.Z], yaw, state, Enemy: enemy).Pose(stage, at);

    static void Look(Stage stage, Camera camera, V3 at, float pitch, float yaw)
    {
        (camera.Node.Position, camera.Node.Euler, camera.Fov) = (at, new V3(pitch, yaw, 0), 50);
        stage.Skip(SettlingFrames);
    }
}
