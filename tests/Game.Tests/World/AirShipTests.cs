using ProtoNet;

namespace LastCamp.Game.Tests.World;

public class AirShipTests
{
    const int Island = 1;

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void Doors_open_over_the_course_circle_and_whoever_stays_is_pushed_out(int pictures)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale, pictures);
        using Peer.Scope _ = arena.Enter();
        ParachutingManager sky = Fly(speed: 40);
        AirShip ship = sky.Ship!;
        Player jumper = arena.Join(new V3(500, 0, 500)), stayer = arena.Join(new V3(510, 0, 500), camp: 2);
        foreach (Player player in (Player[])[jumper, stayer])
            sky.PlayerBoard(player.charData.PvpId, ship.TakeFreeSeatId());
        var events = new List<string>();
        EventCenter.eventDispatcher.addListener(SystemEvent.ON_AIR_SHIP_PARACHUTING_START, () => events.Add($"opens {Along(ship)}"));
        EventCenter.eventDispatcher.addListener(SystemEvent.ON_AIR_SHIP_PARACHUTING_END, () => events.Add($"closes {Along(ship)}"));
        EventCenter.eventDispatcher.addListener(SystemEvent.ON_AIR_SHIP_MOVE_FINISHED, () => events.Add($"ends {Along(ship)}"));
        EventCenter.eventDispatcher.addListener<int>(SystemEvent.CMD_SHIP_PLAYER_REMOVED, sky.PlayerRemoveFromShip);

        while (!sky.Parachutable)
            arena.Run();
        Assert.Equal((ship.Node, GameEnum.CharState.Char_AirShip), (jumper.nodeTrans.Parent, jumper.GetCurStateID()));
        sky.PlayerRemoveFromShip(jumper.charData.PvpId);
        Assert.Equal((GameEnum.ActionLabel.Parachuting, 1), (jumper.charData.currentBaseAction, ship.playerSeats.Count));
        while (ship.MovedTime * ship.Speed < 1300 - 0.01f)
            arena.Run();
        arena.Run(2);
        Assert.Equal(["opens 200", "closes 1050", "ends 1300"], events);
        Assert.Empty(ship.playerSeats);
        Assert.NotEqual(ship.Node, stayer.nodeTrans.Parent);
    }

    [Fact]
    public void The_view_of_the_ship_stays_far_where_it_crosses_the_border_of_the_map()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        ParachutingManager sky = Fly(speed: 40);
        new Node("Border") { Layer = (int)ELayer.IgnoreShot, Position = new V3(0, 250, 512) }.Add<BoxCollider>().Size = new V3(1, 200, 1000);
        Player player = arena.Join(new V3(500, 0, 500));
        sky.PlayerBoard(player.charData.PvpId, sky.Ship!.TakeFreeSeatId());
        arena.Run(30);
        while (!sky.Parachutable)
        {
            arena.Run();
            Assert.InRange(SimMath.Distance(player.cameraCtrl.Node.Position, player.trans.Position), 55, 70);
        }
    }

    /// <summary>The first of the squad leads, the second follows, the third has chosen to go alone.</summary>
    [Theory]
    [InlineData(0, "Parachuting ParachutingFollow Stand")]
    [InlineData(1, "Stand Stand Stand")]
    [InlineData(2, "Stand Stand Parachuting")]
    public void A_leader_takes_the_followers_along(int jumper, string expected)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        ParachutingManager sky = Fly(speed: 40);
        Player[] squad = Board(arena, sky, 3);
        squad[2].Info!.FollowParachut = false;
        while (!sky.Parachutable)
            arena.Run();
        squad[jumper].GetCmdPart().On_KeyState(GameEnum.KeyInput.Parachuting, 0, 0);
        Assert.Equal(expected, string.Join(' ', squad.Select(p => p.charData.currentBaseAction)));
    }

    [Fact]
    public void Followers_fly_down_side_by_side()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        ParachutingManager sky = Fly(speed: 40);
        Player[] squad = Board(arena, sky, 4);
        while (!sky.Parachutable)
            arena.Run();
        squad[0].GetCmdPart().On_KeyState(GameEnum.KeyInput.Parachuting, 0, 0);
        arena.Run(30);
        foreach (Player one in squad)
        {
            foreach (Player other in squad)
                Assert.True(one == other || SimMath.Distance(one.trans.Position, other.trans.Position) is > 1 and < 6);
        }
    }

    /// <summary>He has looked down all the way; who fell for himself looks up, too.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Whoever_lands_looks_ahead_whether_he_leads_or_follows(int own)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        ParachutingManager sky = Fly(speed: 40);
        Player[] squad = Board(arena, sky, 2);
        squad[own].charData.isMyPlayer = true;
        while (!sky.Parachutable)
            arena.Run();
        squad[0].GetCmdPart().On_KeyState(GameEnum.KeyInput.Parachuting, 0, 0);
        arena.Run(30);
        CameraCtrl eye = squad[own].cameraCtrl;
        eye.SetHV(eye.angleH, -70);
        for (int frame = 0; frame < 600 && ParachutingManager.Dives(squad[own]); frame++)
            arena.Run();
        Assert.False(ParachutingManager.Dives(squad[own]));
        Assert.InRange(eye.angleV, -15, 0);
    }

    [Fact]
    public void Seats_are_given_again_the_last_one_first()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        AirShip ship = Fly(speed: 40).Ship!;
        Assert.Equal([1, 2, 3], [ship.TakeFreeSeatId(), ship.TakeFreeSeatId(), ship.TakeFreeSeatId()]);
        ship.ReleaseSeat(2);
        ship.ReleaseSeat(3);
        ship.ReleaseSeat(-1); // of somebody who found the ship full
        Assert.Equal([3, 2, 4], [ship.TakeFreeSeatId(), ship.TakeFreeSeatId(), ship.TakeFreeSeatId()]);
        ship.TakeSeat(7);
        Assert.Equal([6, 5, 8], [ship.TakeFreeSeatId(), ship.TakeFreeSeatId(), ship.TakeFreeSeatId()]);
    }

    [Fact]
    public void Passengers_outlive_the_ship()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        ParachutingManager sky = Fly(speed: 40);
        Player player = arena.Join(new V3(500, 0, 500));
        sky.PlayerBoard(player.charData.PvpId, 1);
        sky.DestroyAirShip();
        arena.Run(3);
        Assert.True(player.nodeTrans);
        Assert.Null(sky.Ship);
    }

    /// <summary>Whoever comes late runs all frames, so he must not be told beforehand what they bring about.</summary>
    [Fact]
    public void Latecomers_hear_how_a_squad_came_and_not_what_became_of_it()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player[] squad = Board(arena, Fly(speed: 40), 3);
        foreach (Player player in squad)
            player.Info!.Status = PlayerBattleStatus.None;
        PlayerInfo[] came = [.. squad.Select(p => p.Info!.ToRoster())];

        squad[0].GetCmdPart().On_KeyState(GameEnum.KeyInput.ChangeParachutLeader, squad[1].charData.PvpId, 0);
        squad[1].GetCmdPart().On_KeyState(GameEnum.KeyInput.ChangeParachutLeader, squad[2].charData.PvpId, 0);
        squad[0].GetCmdPart().On_KeyState(GameEnum.KeyInput.BreakFollowing, 0, 0);
        PlayerBattleInfo fallen = squad[1].Info!;
        (fallen.Status, fallen.battleCoinCount, fallen.ReviveTime, fallen.RevivePosition) = (PlayerBattleStatus.Exited, 300, 4, V3.One);
        (fallen.IsRevenge, fallen.RevengeTargetPvpId, fallen.RevengeStartFrameId) = (true, 7, 900);
        fallen.outsideItems.Add(5);

        Assert.Equal("False False True", string.Join(' ', squad.Select(p => p.Info!.IsLeader)));
        Assert.Equal(came, squad.Select(p => p.Info!.ToFirstRoster()));
    }

    /// <summary>A squad whose first member leads.</summary>
    static Player[] Board(Arena arena, ParachutingManager sky, int size)
    {
        Player[] squad = [.. Enumerable.Range(0, size).Select(i => arena.Join(new V3(500 + 10 * i, 0, 500)))];
        for (int i = 0; i < size; i++)
        {
            int id = squad[i].charData.PvpId;
            PlayerBattleInfo info = BattleData.Instance.AddPlayer($"{id}", 1, 1, "", false, 0, 0, 0, 0, 0);
            (info.PvpId, info.OrderInTeam, info.IsLeader) = (id, i, i == 0);
            info.Status = PlayerBattleStatus.Entered;
            squad[i].InitPlayerBattleInfo();
            sky.PlayerBoard(id, sky.Ship!.TakeFreeSeatId());
        }
        return squad;
    }

    /// <summary>Along the middle of the island, 1300 m; its course circle has a radius of 410.</summary>
    static ParachutingManager Fly(float speed)
    {
        BattleData.Instance.SceneID = Island;
        ParachutingManager sky = new Node("Sky").Add<ParachutingManager>();
        sky.CreateAirShip(new V3(512 - 650, 250, 512), new V3(512 + 650, 250, 512), speed);
        return sky;
    }

    static int Along(AirShip ship) => (int)(ship.MovedTime * ship.Speed / 50) * 50;
}
