using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Tells whether people glide or jerk between logic frames: how much the steps from picture to picture differ while somebody runs.</summary>
sealed class SmoothBench : IBench
{
    public string Name => "smooth";
    public string About => "[--fps 60] [--seconds 40]: how evenly people move in a battle of bots";

    public void Run(string[] args)
    {
        int fps = (int)Args.Number(args, "fps", 60), pictures = (int)(fps * Args.Number(args, "seconds", 40));
        using var peer = new Peer(new PeerSettings { Headless = false, Packaged = AppContext.GetData("LastCamp.Content") as string ?? "" });
        using Peer.Scope _ = peer.Enter();
        ComponentTypes.Register(typeof(GameSettings).Assembly);
        GameSettings settings = GameSettings.Instance;
        settings.FrameRate = fps;
        settings.ResetFrame();
        BattleBoot boot = new Node("Boot").Add<BattleBoot>();
        while (!boot.Ready)
            peer.RunFrame(1.0 / fps);
        DebugLog.setLogSwitcher(false, true, true);
        new BotBattle { Seed = 1 }.Start();
        while (!BattleManager.Instance!.LogicStarted)
            peer.RunFrame(1.0 / fps);

        var last = new Dictionary<Player, (V3 Place, float Step)>();
        int steps = 0, uneven = 0, still = 0;
        for (int i = 0; i < pictures && BattleManager.Instance!.LogicStarted; i++)
        {
            peer.RunFrame(1.0 / fps);
            foreach (Player player in ObjManager.Instance.playerOnList)
            {
                V3 at = player.nodeTrans.Position;
                (V3 before, float stepBefore) = last.GetValueOrDefault(player);
                float step = SimMath.Length((at - before) with { Y = 0 }), usual = player.moveSpeed / fps;
                last[player] = (at, step);
                // Only who is on the way, and was before.
                if (!player.charData.isMoving || stepBefore < usual * 0.5f || step > 1)
                    continue;
                steps++;
                still += step < usual * 0.1f ? 1 : 0;
                uneven += MathF.Abs(step - stepBefore) > usual * 0.25f ? 1 : 0;
            }
        }
        Console.WriteLine($"{steps} steps, {100f * uneven / Math.Max(1, steps):0.0} % differ by more than a quarter from the one before, {100f * still / Math.Max(1, steps):0.0} % stand still");
    }
}
