using LastCamp.Engine.Desktop;
using LastCamp.Game.Animation;
using LastCamp.Game.App;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;

namespace LastCamp.Bench;

/// <summary>A small piece of ground in the evening sun on which people stand, with a camera that takes pictures of them.</summary>
sealed class Stage
{
    readonly Peer peer;
    readonly DesktopProgram program;
    readonly Node ground, eye;
    readonly Camera camera;

    Stage(Peer peer, DesktopProgram program)
    {
        (this.peer, this.program) = (peer, program);
        ComponentTypes.Register(typeof(GameSettings).Assembly);
        BattleBoot boot = new Node("Boot").Add<BattleBoot>();
        while (!boot.Ready)
            peer.RunFrame(1 / 60.0);
        DebugLog.setLogSwitcher(false, true, true);
        Quality.Level = 3;
        Look.Fog = false;
        ground = Ground();
        new Node("Sun").Add<Light>();
        eye = new Node("Eye") { Tag = "MainCamera" };
        camera = eye.Add<Camera>();
    }

    /// <summary>Opens a window of this size and lets something happen on the stage.</summary>
    internal static void Play(int width, int height, Action<Stage> play)
    {
        using var peer = new Peer(new PeerSettings { Headless = false, Packaged = AppContext.GetData("LastCamp.Content") as string ?? "" });
        using DesktopProgram? program = DesktopProgram.Open(peer, new DesktopOptions { Width = width, Height = height, FixedRate = 60 }, out string problem);
        if (program is null)
        {
            Console.Error.WriteLine(problem);
            return;
        }
        using Peer.Scope _ = peer.Enter();
        play(new Stage(peer, program));
    }

    /// <summary>Dresses one of the six characters and waits until it is there.</summary>
    internal AvatarSystem Dress(int character, V3 at)
    {
        AvatarSystem avatar = new Node("Character") { Position = at }.Add<AvatarSystem>();
        Game.GameData.ExcelData.AvatarItem row = Game.GameData.ExcelData.Avatar[101010001 + character * 10000];
        avatar.Init(row.BoneName, [.. row.PartPathList.Select(p => AvatarSystem.getAvatarUrlNamePath(row.BoneName, p))], false, null, null, null);
        while (!avatar.inited)
            Step();
        return avatar;
    }

    internal void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
            program.Step();
    }

    /// <summary>Looks at a point from a yaw and a pitch, so that this many metres fit into the picture's height.</summary>
    internal void Aim(V3 at, float yaw, float pitch, float metres, float fov = 16)
    {
        camera.Fov = fov;
        Q turn = SimMath.Euler(pitch, yaw, 0);
        eye.Rotation = turn;
        eye.Position = at - turn * new V3(0, 0, metres / 2 / SimMath.Tan(fov * SimMath.Radians / 2));
        Node.Find("Sun")!.Forward = SimMath.Euler(0, yaw, 0) * new V3(0.75f, -0.62f, 0.62f);
    }

    internal void MoveGround(V3 to) => ground.Position = to;

    internal Texture Shoot() => peer.Get<Drawing>().Screenshot();

    static Node Ground()
    {
        var shaper = new Shaper();
        for (int x = -12; x < 12; x++)
        {
            for (int z = -12; z < 12; z++)
            {
                shaper.Paint((x + z) % 2 == 0 ? 0x8C9A5C : 0x7D8C51);
                shaper.Box(new V3(x * 0.5f + 0.25f, -0.05f, z * 0.5f + 0.25f), new V3(0.5f, 0.1f, 0.5f));
            }
        }
        var node = new Node("Ground");
        MeshRenderer renderer = node.Add<MeshRenderer>();
        renderer.Mesh = shaper.ToMesh("ground");
        renderer.Shared = [new Material(Shader.Find("Project/Lit"))];
        return node;
    }
}
