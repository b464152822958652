using System.Globalization;
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Controls;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.Objects;
using LastCamp.Game.Render;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>
/// Plays a battle as a window would, without one, and tells how evenly people and the camera move from picture to picture:
/// the usual and the worst change of speed between two pictures, as a share of the speed.
/// </summary>
sealed class SmoothBench : IBench
{
    const float Walking = 1.5f;

    public string Name => "smooth";
    public string About => "--fps 60 [--unsteady 10] [--seconds 30]: how evenly things move at a rate of pictures";

    public void Run(string[] args)
    {
        int fps = Option(args, "--fps", 60), unsteady = Option(args, "--unsteady", 0), seconds = Option(args, "--seconds", 30);
        using var peer = new Peer(new PeerSettings { Headless = false, Packaged = AppContext.GetData("LastCamp.Content") as string ?? "" });
        using Peer.Scope _ = peer.Enter();
        ComponentTypes.Register(typeof(GameSettings).Assembly);
        GameSettings settings = GameSettings.Instance;
        settings.FrameRate = fps;
        settings.ResetFrame();
        BattleBoot boot = new Node("Boot").Add<BattleBoot>();
        while (!boot.Ready)
            peer.RunFrame(1.0 / fps);
        DebugLog.setLogSwitcher(false, false, false);
        new BotBattle { Seed = 1 }.Start();
        while (!BattleManager.Instance!.LogicStarted || BattleManager.Instance.BattlePhase != BattlePhase.Battle)
            peer.RunFrame(1.0 / fps);

        SmoothMotion.Install();
        double dt = 0;
        var random = new Random(3);
        Dictionary<Player, (V3 Place, V3 Speed)> last = [];
        List<float> people = [], camera = [];
        (V3 Place, V3 Speed) eye = default;
        Camera.Begin += Look;
        for (int i = 0; i < seconds * fps; i++)
        {
            dt = (1 + unsteady / 100.0 * (random.NextDouble() * 2 - 1)) / fps;
            if (CameraManager.Instance!.target is not { isRecycleState: false } target || target.IsDeadState())
            {
                CameraManager.Instance.FocusPlayer(ObjManager.Instance.playerOnList.Find(static p => !p.IsDeadState()));
                eye = default;
            }
            peer.RunFrame(dt);
        }
        Print("people", people);
        Print("camera", camera);

        void Look(Camera _)
        {
            foreach (Player p in ObjManager.Instance.playerOnList)
            {
                if (p.ViewGameObj is { } body && !p.IsDeadState())
                    last[p] = Compare(last.GetValueOrDefault(p), body.Position, (float)dt, people);
            }
            if (CameraManager.Instance!.mainCameraTrans is { } lens)
                eye = Compare(eye, lens.Position, (float)dt, camera);
        }
    }

    static (V3, V3) Compare((V3 Place, V3 Speed) before, V3 now, float dt, List<float> changes)
    {
        V3 speed = (now - before.Place) / dt;
        float fast = SimMath.Length(before.Speed);
        if (before.Place != default && fast is > Walking and < 12 && SimMath.Length(speed) < 20)
            changes.Add(SimMath.Length(speed - before.Speed) / fast);
        return (now, speed);
    }

    static void Print(string name, List<float> changes)
    {
        changes.Sort();
        if (changes.Count == 0)
            return;
        Measure.Print($"{name}-median-change", changes[changes.Count / 2] * 100, "%");
        Measure.Print($"{name}-95th-change", changes[(int)(changes.Count * 0.95)] * 100, "%");
    }

    static int Option(string[] args, string name, int usual)
    {
        int at = Array.IndexOf(args, name);
        return at >= 0 && at + 1 < args.Length && int.TryParse(args[at + 1], NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : usual;
    }
}
