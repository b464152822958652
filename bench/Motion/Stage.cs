using LastCamp.Engine.Desktop;
using LastCamp.Game.Animation;
using LastCamp.Game.App;
using LastCamp.Game.Controls;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>A small piece of ground in the evening sun on which people stand, with a camera that takes pictures of them.</summary>
sealed class Stage
{
    internal const string Rifle = "AR/Kestrel/Kestrel";

    const int Rate = 60;

    /// <summary>As far as the game's own camera sees.</summary>
    const float Horizon = 3000;

    readonly Peer peer = Peer.Current;
    readonly DesktopProgram program;
    readonly Node ground, sun, eye;
    readonly Camera camera;

    Stage(DesktopProgram program)
    {
        this.program = program;
        ComponentTypes.Register(typeof(GameSettings).Assembly);
        BattleBoot boot = new Node("Boot").Add<BattleBoot>();
        while (!boot.Ready)
            peer.RunFrame(1.0 / Rate);
        Quality.Level = 3;
        Look.Fog = false;
        ground = Ground();
        sun = new Node("Sun");
        sun.Add<Light>();
        eye = new Node("Eye") { Tag = "MainCamera" };
        camera = eye.Add<Camera>();
    }

    /// <summary>Opens a window of this size and lets something happen on the stage.</summary>
    internal static void Play((int Width, int Height) size, Action<Stage> play) => BenchWindow.Open(size, Rate, program => play(new Stage(program)));

    /// <summary>Dresses one of the six characters and waits until it is there.</summary>
    internal AvatarSystem Dress(int character, V3 at, int outfit = 0)
    {
        AvatarSystem avatar = new Node("Character") { Position = at }.Add<AvatarSystem>();
        Game.GameData.ExcelData.AvatarItem row = Game.GameData.ExcelData.Avatar[101010001 + character * 10000 + outfit];
        avatar.Init(row.BoneName, [.. row.PartPathList.Select(p => AvatarSystem.getAvatarUrlNamePath(row.BoneName, p))], false, null, null, null);
        while (!avatar.inited)
            Skip(1);
        return avatar;
    }

    internal void Step(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
            program.Step();
    }

    internal T? Load<T>(string path) where T : Asset
    {
        GameAssetRequest request = GameAssetManager.Instance!.LoadAsset<T>(path);
        while (!request.IsLoadComplete())
            Skip(1);
        return request.GetAsset(0) as T;
    }

    /// <summary>One frame of any length.</summary>
    internal void Pass(double seconds) => peer.RunFrame(seconds);

    /// <summary>Hands somebody a rifle, and lets the body take a state.</summary>
    internal void Arm(AvatarSystem avatar, string state, string model = Rifle)
    {
        Node gun = Load<Template>($"Gun/{model}")!.Copy();
        gun.SetParent(avatar.mainObj!.Get<BonePos>()!.W_Hand_R);
        gun.SetLocal(default, Q.Identity);
        Animator animator = avatar.mainObj.Get<Animator>()!;
        animator.Set(AnimConst.m_WeaponTypeHashId, 1);
        animator.Fade(0, Animator.Id(state), 0, 0);
    }

    /// <summary>Looks at a point from a yaw and a pitch, so that this many metres fit into the picture's height.</summary>
    internal void Aim(V3 at, float yaw, float pitch, float metres, float fov = 16)
    {
        camera.Fov = fov;
        Q turn = SimMath.Euler(pitch, yaw, 0);
        eye.Rotation = turn;
        eye.Position = at - turn * new V3(0, 0, metres / 2 / SimMath.Tan(fov * SimMath.Radians / 2));
        sun.Forward = SimMath.Euler(0, yaw, 0) * new V3(0.75f, -0.62f, 0.62f);
    }

    /// <summary>Gives up the stage's own ground and sun for a map, which stays as long as something happens in it.</summary>
    internal void Visit(string map, Action<Camera> happen)
    {
        ground.Active = sun.Active = false;
        Look.Fog = true;
        camera.Far = Horizon;
        var loader = new MapLoader($"Scene/Battle/{map}", loadMaterialsBackground: false);
        foreach (float _ in loader.StartLoad())
            Skip(1);
        if (CameraManager.Instance?.mainCameraTrans is { } other)
            other.Active = false;
        happen(camera);
        foreach (float _ in loader.StartUnload())
            Skip(1);
    }

    /// <summary>Lets frames pass without drawing them.</summary>
    internal void Skip(int frames)
    {
        peer.Get<Drawing>().Paused = true;
        Step(frames);
        peer.Get<Drawing>().Paused = false;
    }

    /// <summary>Who runs never leaves the ground, and its squares seem to lie still.</summary>
    internal void KeepGroundBelow(V3 body) => ground.Position = new V3(MathF.Round(body.X), 0, MathF.Round(body.Z));

    internal Texture Shoot() => peer.Get<Drawing>().Screenshot();

    static Node Ground()
    {
        const int Half = 12;
        (Mesh, M4)[] tiles = [.. from x in Enumerable.Range(-Half, Half * 2)
            from z in Enumerable.Range(-Half, Half * 2)
            select (Tile((x + z) % 2 == 0 ? 0x8C9A5C : 0x7D8C51), M4.Place(new V3(x, 0, z) / 2, Q.Identity, V3.One / 2))];
        var node = new Node("Ground");
        MeshRenderer renderer = node.Add<MeshRenderer>();
        renderer.Mesh = Mesh.Combine(tiles);
        renderer.Shared = [new Material(Shader.Find("Project/Lit"))];
        return node;
    }

    static Mesh Tile(int color)
    {
        var tile = new Mesh { Vertices = [default, V3.UnitZ, new V3(1, 0, 1), V3.UnitX], Normals = [.. Enumerable.Repeat(V3.UnitY, 4)], Colors = [.. Enumerable.Repeat(Rgba.Hex(color), 4)] };
        tile.SetTriangles(0, [0, 1, 2, 0, 2, 3]);
        return tile;
    }
}
