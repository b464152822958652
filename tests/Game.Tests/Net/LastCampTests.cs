using LastCamp.Game.Tests.Ui;

namespace LastCamp.Game.Tests.Net;

/// <summary>How a battle royale among several programs ends.</summary>
public sealed class LastCampTests
{
    [Fact]
    public void Winners_get_up_stop_where_they_stand_and_cheer_alike_for_everybody()
    {
        using var battle = new SharedBattle(bots: 7, mode: 10001);
        Peer own = LandAda(battle);
        using (own.Enter())
            Ada!.GetCmdPart().On_Joy_Move(V3.UnitX, true, false, 90, false);
        using (battle.Server.Peer.Enter())
        {
            Player mate = ObjManager.Instance.GetCharOnList().OfType<Player>().First(static p => p != Ada && p.charData.camp == Ada!.charData.camp);
            mate.DoHurt(new HurtInfo { damage = 1000, hitPoint = mate.trans.Position }, true, 0);
            battle.Run(0.2f);
            Assert.Equal(GameEnum.CharState.Char_NearDeath, mate.GetCurStateID());
            foreach (int camp in (int[])[.. ObjManager.Instance.GetCharOnList().Select(static p => p.charData.camp).Distinct()])
            {
                if (camp != Ada!.charData.camp)
                    Battles.WipeOut(camp, by: Ada);
            }
        }
        battle.RunUntil(static () => BattleManager.Instance!.BattlePhase == BattlePhase.Finished);
        battle.Run(2);
        string[] decided = Deeds(battle.Server.Peer);
        Assert.Equal(decided, Deeds(own));
        Assert.All(decided, static deed => Assert.EndsWith(GameEnum.ActionLabel.Display.ToString(), deed));
    }

    [Fact]
    public void Whoever_falls_in_shallow_water_is_lifted_up_by_his_mates()
    {
        using var battle = new SharedBattle(bots: 7, mode: 10001);
        Peer own = LandAda(battle);
        battle.Run(1);
        foreach (Peer program in (Peer[])[own, battle.Server.Peer])
        {
            using Peer.Scope _ = program.Enter();
            new Node("lake") { Layer = (int)ELayer.Water, Position = Ada!.nodeTrans.Position + new V3(0, 0.7f, 0) }.Add<BoxCollider>().Size = new V3(30, 0.01f, 30);
        }
        battle.RunUntil(static () => Ada!.GetCurStateID() == GameEnum.CharState.Char_Swimming);
        using (battle.Server.Peer.Enter())
            Ada!.DoHurt(new HurtInfo { damage = 1000, hitPoint = Ada.trans.Position, type = GameEnum.DamageType.PoisonCircle }, true, 0);
        battle.RunUntil(static () => Ada!.GetCurStateID() is GameEnum.CharState.Char_NearDeath or GameEnum.CharState.Char_Dead);
        battle.RunUntil(static () => Ada!.GetCurStateID() != GameEnum.CharState.Char_NearDeath);
        battle.Run(1);
        foreach (Peer program in (Peer[])[own, battle.Server.Peer])
        {
            using Peer.Scope _ = program.Enter();
            Assert.Equal((GameEnum.CharState.Char_Swimming, GameEnum.CharDeadState.Live), (Ada!.GetCurStateID(), Ada.charData.serverDead));
        }
    }

    /// <summary>A rival's hit must not cost a mate the seconds that somebody has knelt beside him.</summary>
    [Fact]
    public void Whoever_lifts_a_mate_up_goes_on_when_he_is_hit()
    {
        using var battle = new SharedBattle(bots: 7, mode: 10001);
        LandAda(battle);
        using (battle.Server.Peer.Enter())
            Ada!.DoHurt(new HurtInfo { damage = 1000, hitPoint = Ada.trans.Position, type = GameEnum.DamageType.PoisonCircle }, true, 0);
        battle.RunUntil(static () => Ada!.charData.currentBaseAction == GameEnum.ActionLabel.BeRescued);
        using (battle.Server.Peer.Enter())
        {
            Player helper = ObjManager.Instance.GetCharOnList().First(static p => p.charData.LiftedPvpId == Ada!.charData.PvpId);
            Player rival = ObjManager.Instance.GetCharOnList().First(static p => p.charData.camp != Ada!.charData.camp);
            helper.DoHurt(new HurtInfo { damage = 10, atkerPvpId = rival.charData.PvpId, hitPoint = helper.trans.Position }, false, 0);
        }
        battle.RunUntil(static () => Ada!.charData.currentBaseAction != GameEnum.ActionLabel.BeRescued);
        using (battle.Server.Peer.Enter())
            Assert.Equal(GameEnum.CharDeadState.Live, Ada!.charData.serverDead);
    }

    static Peer LandAda(SharedBattle battle)
    {
        Peer own = battle.Join("Ada").Program.Peer;
        battle.RunUntil(static () => Ada?.GetCurStateID() == GameEnum.CharState.Char_AirShip);
        battle.RunUntil(static () => Ada is { charData.currentBaseAction: GameEnum.ActionLabel.Stand } ada && ada.GetCurStateID() == GameEnum.CharState.Char_Idle);
        return own;
    }

    static Player? Ada => BattleData.Instance.GetPlayer("Ada") is { } ada ? ObjManager.Instance.GetCharacterByPvpId(ada.PvpId) as Player : null;

    static string[] Deeds(Peer program)
    {
        using Peer.Scope _ = program.Enter();
        return [.. ObjManager.Instance.GetCharOnList().Where(static p => p.charData.camp == Ada!.charData.camp).OrderBy(static p => p.charData.PvpId)
            .Select(static p => $"{p.charData.PvpId} at {p.nodeTrans.Position:0.0} {p.charData.currentBaseAction}")];
    }
}
