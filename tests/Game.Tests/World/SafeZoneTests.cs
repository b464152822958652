using Google.Protobuf;
using ProtoNet;

namespace LastCamp.Game.Tests.World;

public class SafeZoneTests
{
    const int Island = 1, RoyaleMode = 10001;

    [Fact]
    public void A_zone_closes_stage_by_stage_around_circles_that_everybody_draws_alike()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        PoisonCircle zone = Begin();
        List<PoisonCircleParameters> stages = zone.parameters;
        Assert.Equal(2 * (stages.Count - 1), RandomSeed.inst.GetSeedIndex(GameEnum.RandomType.PoisonCircle));
        for (int i = 1; i < stages.Count; i++)
        {
            (SafeArea before, SafeArea now) = (zone.safeAreas[i - 1], zone.safeAreas[i]);
            Assert.InRange(MathHelper.HorizontalDistance(before.center, now.center), 0, before.radius - now.radius);
        }

        var steps = new List<(PoisonCircleStatus, int, int)>();
        for (int frame = 0; frame < 200_000 && steps.Count < 3 * (stages.Count - 1); frame++)
        {
            PoisonCircleStatus before = zone.Status;
            arena.Run();
            if (zone.Status != before)
                steps.Add((zone.Status, zone.CurrentIndex, zone.LastActionFrameId));
        }
        int at = steps[0].Item3;
        Assert.Equal(Frames(stages[0].SafeTime), at);
        for (int i = 1; i < stages.Count; i++)
        {
            int shrinks = at + Frames(stages[i].SafeTime), ends = shrinks + Frames(stages[i].ShrinkTime);
            Assert.Equal([(PoisonCircleStatus.Stay, i, at), (PoisonCircleStatus.Shrink, i, shrinks), (PoisonCircleStatus.ShrinkEnd, i, ends)], steps.GetRange(3 * i - 3, 3));
            at = ends + 1;
        }
        Assert.Equal((stages[^1].Radius, 0f), (zone.OutterRadius, zone.StatusRestTime));
    }

    [Fact]
    public void The_border_itself_is_inside_and_moves_evenly()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        PoisonCircle zone = Begin();
        Assert.True(PoisonCircleManager.Instance!.InCircle(new V3(-5000, 0, 0)));
        while (zone.Status != PoisonCircleStatus.Shrink)
            arena.Run();
        float whole = zone.OutterRadius;
        arena.Run(Frames(zone.ShrinkTime / 2));
        Assert.InRange(zone.OutterRadius, (whole + zone.InnerRadius) / 2 - 0.5f, (whole + zone.InnerRadius) / 2 + 0.5f);
        V3 border = zone.OutterCenter + new V3(zone.OutterRadius, 50, 0);
        Assert.True(PoisonCircleManager.Instance.InCircle(border));
        Assert.False(PoisonCircleManager.Instance.InCircle(border + new V3(0.1f, 0, 0)));
        V3 safe = zone.getSecurityZonesPoint(zone.InnerCenter + new V3(0, 0, 900), 10, 20);
        Assert.InRange((safe - zone.InnerCenter).Z, zone.InnerRadius - 30, zone.InnerRadius - 10);
    }

    [Fact]
    public void The_battle_server_waits_for_its_own_order()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        PoisonCircle zone = Begin();
        arena.Settings.isServer = true;
        arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        for (int frame = 0; frame < 10_000; frame++)
        {
            arena.Registry.LogicUpdate();
            ObjManager.CurrRenderFrameId++;
        }
        Assert.Equal(PoisonCircleStatus.None, zone.Status);
        Assert.Single(SyncServerGameFrame.Instance!.CloseFrame().CmdList);
        Assert.Equal((PoisonCircleStatus.Stay, 1), (zone.Status, zone.CurrentIndex));
    }

    [Fact]
    public void Clients_follow_the_server_frame_by_frame()
    {
        using var server = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using var client = new Arena(GameEnum.BattleModeType.BattleRoyale);
        PoisonCircle decided = Join(server, isServer: true), followed = Join(client, isServer: false);
        for (int frame = 0; frame < 6000; frame++)
        {
            byte[] sent;
            using (server.Enter())
            {
                sent = SyncServerGameFrame.Instance!.CloseFrame().ToByteArray();
                Step(server);
            }
            using (client.Enter())
            {
                foreach (BattleCmdMsg order in CharBattleCmdList.Parser.ParseFrom(sent).CmdList)
                    SyncCmd.Execute(order);
                Step(client);
            }
            Assert.Equal((decided.Status, decided.CurrentIndex, decided.OutterCenter, decided.OutterRadius), (followed.Status, followed.CurrentIndex, followed.OutterCenter, followed.OutterRadius));
        }
        Assert.True(decided.CurrentIndex > 1);

        static PoisonCircle Join(Arena arena, bool isServer)
        {
            using Peer.Scope _ = arena.Enter();
            PoisonCircle zone = Begin();
            arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
            arena.Settings.isServer = isServer;
            if (!isServer)
                SyncServerGameFrame.Instance!.DestroyNow();
            return zone;
        }

        static void Step(Arena arena)
        {
            arena.Registry.LogicUpdate();
            ObjManager.CurrRenderFrameId++;
        }
    }

    internal static PoisonCircle Begin()
    {
        BattleData.Instance.ModeID = RoyaleMode;
        BattleData.Instance.SceneID = Island;
        PoisonCircleManager zones = new Node("Zones").Add<PoisonCircleManager>();
        PoisonCircle zone = zones.CreateCircle(Island, zones.GetNextCircleID())!;
        zone.Init();
        return zone;
    }

    /// <summary>The first logic frame at which so many seconds are over.</summary>
    static int Frames(float seconds)
    {
        int frames = 0;
        while (0.06666f * frames < seconds)
            frames++;
        return frames;
    }
}
