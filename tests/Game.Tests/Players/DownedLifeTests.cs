/*
 * Follows a player from the knock-down through bleeding, drowning and rescue, in BattleRoyale
 * mode. The Fell helpers bring a player down with one huge hit; a teammate then helps him either
 * through the Rescue key and some frames or through RescueComplete, which skips the wait. Water is
 * a thin box on the water layer, and its height decides between dry land, wading and drowning.
 */
using LastCamp.Game.Tests.Moves;
using State = LastCamp.Game.GameEnum.CharState;

namespace LastCamp.Game.Tests.Players;

/// <summary>What becomes of players between the knock-down and the end.</summary>
public class DownedLifeTests
{
    /// <summary>
    /// One frame passes between joining and the hit, so that he has been through an update before
    /// he falls.
    /// </summary>
    static Player Fell(Arena arena, V3 at, int camp = 1)
    {
        Player player = arena.Join(at, camp);
        arena.Run();
        Fell(player);
        return player;
    }

    /// <summary>
    /// The damage is far beyond any health used here, so one hit is enough. It comes from the
    /// poison circle, which needs no shooter.
    /// </summary>
    static void Fell(Player player) =>
        player.DoHurt(new HurtInfo { damage = 100000, hitPoint = player.trans.Position, type = GameEnum.DamageType.PoisonCircle }, true, 0);

    [Fact]
    public void Later_falls_are_harder_up_to_the_last_row()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player helper = arena.Join(new V3(100, 0, 100)), player = arena.Join(new V3(101, 0, 100));
        int rows = ExcelData.Fall_Rescue.Count;
        // Goes one fall beyond the table, for which Math.Min keeps the last row: with 5 rows the
        // sixth fall starts with the InitialHP of row 5.
        for (int fall = 1; fall <= rows + 1; fall++)
        {
            while (player.charData.beGod) // whoever was brought down is safe for a moment
                arena.Run();
            Fell(player);
            Assert.Equal((State.Char_NearDeath, ExcelData.Fall_Rescue[Math.Min(fall, rows)].InitialHP), (player.GetCurStateID(), player.charData.HPCur));
            // Completes the rescue directly, so the loop does not have to wait out the helping
            // time after each fall.
            helper.RescueComplete(player.charData.PvpId);
            Assert.Equal(State.Char_Idle, player.GetCurStateID());
        }
    }

    [Fact]
    public void Bleeding_pauses_while_somebody_helps()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player helper = arena.Join(new V3(100, 0, 100)), player = Fell(arena, new V3(101, 0, 100));
        int start = player.charData.HPCur;
        arena.Run(32);
        int bled = player.charData.HPCur;
        Assert.True(bled < start);
        // From here on 32 frames pass without a loss, the same span that has just cost him health.
        helper.Key(GameEnum.KeyInput.Rescue, player.charData.PvpId);
        arena.Run(32);
        Assert.Equal(("BeRescued", bled), (player.Base(), player.charData.HPCur));
        // Walking away breaks off the help, and the bleeding goes on from where it paused.
        helper.Push(new V3(1, 0, 0));
        arena.Run(32);
        Assert.True(player.charData.HPCur < bled);
    }

    /// <summary>
    /// He lies at height 0, so the surface is 1 or 4 above him: in the shallow case he can still be
    /// helped, in the deep one he is dead at once.
    /// </summary>
    [Theory]
    [InlineData(1, State.Char_NearDeath)]
    [InlineData(4, State.Char_Dead)]
    public void Whoever_falls_in_deep_water_drowns(float surface, int state)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        arena.Join(new V3(150, 0, 150));
        new Node("water") { Layer = (int)ELayer.Water, Position = new V3(100, surface, 100) }.Add<BoxCollider>().Size = new V3(20, 0.01f, 20);
        Assert.Equal(state, Fell(arena, new V3(100, 0, 100)).GetCurStateID());
    }

    [Fact]
    public void Whoever_wades_lifts_up_a_mate_who_fell_beside_him()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        new Node("water") { Layer = (int)ELayer.Water, Position = new V3(100, 1, 100) }.Add<BoxCollider>().Size = new V3(20, 0.01f, 20);
        Player helper = arena.Join(new V3(100, 0, 100)), player = arena.Join(new V3(101, 0, 100));
        helper.charData.Is_AI = player.charData.Is_AI = true;
        arena.Run(5);
        Fell(player);
        arena.Run(5);
        // At this depth the helper counts as swimming, while the fallen one stays in near-death
        // instead of changing to swimming or drowning.
        Assert.Equal((State.Char_Swimming, State.Char_NearDeath), (helper.GetCurStateID(), player.GetCurStateID()));
        helper.Key(GameEnum.KeyInput.Rescue, player.charData.PvpId);
        arena.Run(5);
        Assert.Equal(("Rescue", "BeRescued"), (helper.Base(), player.Base()));
        arena.Run(90);
        // He gets up into the state that the water calls for, Char_Swimming, and not into
        // Char_Idle as on land.
        Assert.Equal((GameEnum.CharDeadState.Live, State.Char_Swimming, "Stand"), (player.charData.serverDead, player.GetCurStateID(), player.Base()));
    }

    /// <summary>Only teammates who lie within reach and are not helped already, on land and in shallow water.</summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void The_nearest_fallen_teammate_is_offered(float surface)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        // A surface at -1 lies below the players and leaves them on land; at 1 they stand in
        // shallow water.
        new Node("water") { Layer = (int)ELayer.Water, Position = new V3(100, surface, 100) }.Add<BoxCollider>().Size = new V3(50, 0.01f, 50);
        Player player = arena.Join(new V3(100, 0, 100));
        player.cameraCtrl.setMainCamera(new Node("eye").Add<Camera>());
        arena.Join(new V3(150, 0, 150), camp: 2);
        // Both are within reach, 1.4 and 1.2 away. The enemy 0.5 away is nearer than either but of
        // another camp, and the teammate 20 away is too far.
        Player far = Fell(arena, new V3(101.4f, 0, 100)), near = Fell(arena, new V3(100, 0, 101.2f));
        Fell(arena, new V3(99.5f, 0, 100), camp: 2);
        Fell(arena, new V3(120, 0, 100));
        arena.Run();
        Assert.Equal((near.charData.PvpId, true), (player.RescuePvpId, player.needRescueTeammate));
        // Another teammate begins to help the nearer one, who is then no longer offered, so the
        // choice moves on to the one 1.4 away.
        arena.Join(new V3(100, 0, 102)).Key(GameEnum.KeyInput.Rescue, near.charData.PvpId);
        arena.Run();
        Assert.Equal(far.charData.PvpId, player.RescuePvpId);
        // From here the nearest one lies 8.6 away, out of reach, so the id goes back to 0 and the
        // offer ends.
        player.trans.Position = new V3(110, 0, 100);
        arena.Run();
        Assert.Equal((0, false), (player.RescuePvpId, player.needRescueTeammate));
    }
}
