using static LastCamp.Game.Tests.Net.OnePerson;

namespace LastCamp.Game.Tests.Net;

public sealed class HealthTests
{
    const int Bandage = 300600001;

    /// <summary>The hit tells him what the server had before his bandage ended there.</summary>
    [Fact]
    public void Whoever_is_hit_as_his_bandage_ends_has_the_same_health_on_his_own_device()
    {
        using var battle = new SharedBattle(bots: 0, delay: 75);
        Peer own = battle.Join("Ada").Program.Peer, server = battle.Server.Peer;
        battle.AwaitFight();
        // Nobody can be hurt at first.
        battle.Run(3);
        foreach (Peer program in (Peer[])[own, server])
            In(program, static _ => GameSettings.Instance.modeType = GameEnum.BattleModeType.BattleRoyale);
        In(server, Belongings.Supply);
        battle.Run(1);
        int hurt = In(own, Health);
        In(own, static player => player.GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.UseItem, player.GetBagPart().GetItemById(Bandage)!.getItemPvpId(), 0));
        battle.RunUntil(() => In(own, Health) > hurt);
        Assert.Equal(hurt, In(server, Health));
        In(server, static player => SyncServerGameFrame.Instance!.addDeadDamageCmd(
            new SynHurtInfo { hpCur = player.charData.HPCur - 10, shieldCur = player.charData.ShieldCur, damage = 10 }, player.charData.PvpId, false, 0));
        battle.Run(3);
        Assert.InRange(In(server, Health), hurt, 100);
        Assert.Equal(In(server, Health), In(own, Health));
    }

    static int Health(Player player) => player.charData.HPCur;
}
