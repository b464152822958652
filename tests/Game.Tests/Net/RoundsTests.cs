/*
 * Plays a fighter's own device against the battle server over a slow, uneven network and checks
 * that rounds are neither lost nor made. The two programs hold separate copies of the player, so
 * each deed or reading goes through In with the program it is meant for. Do carries out random
 * deeds, a calm stretch lets both sides settle, and then Holds must read the same on both, while
 * Rounds on the server plus Fired on the device must equal the sum taken before. The second test
 * follows a single reload that the device alone knows of.
 */
using static LastCamp.Game.Tests.Net.OnePerson;

namespace LastCamp.Game.Tests.Net;

/// <summary>On the Island rounds are found, loaded, fired and dropped. Somebody's own device does so before the battle has heard of it, and both count.</summary>
public sealed class RoundsTests
{
    /// <summary>
    /// Eight rounds of 14 deeds make 112 deeds for each seed.
    /// </summary>
    const int Wren = 101060000, Deeds = 14;

    /// <summary>A second gun with the same rounds, one that is loaded shell by shell, one that fires bursts.</summary>
    [Theory]
    [InlineData(1, 201102000)]
    [InlineData(2, 201601000)]
    [InlineData(3, 201103000)]
    public void However_somebody_hurries_no_round_is_lost_or_made_and_all_count_the_same(int seed, int second)
    {
        // No draw depends on what the player holds, so a seed gives the same deeds and pauses each
        // time. It also sets the delay: 30, 60 or 90.
        var dice = new Random(seed);
        using var battle = new SharedBattle(bots: 0, delay: 30 * seed, jitter: 60);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer, server = battle.Server.Peer;
        battle.AwaitFight();
        foreach (Peer program in (Peer[])[own, server])
        {
            // Both copies start alike, or a difference from the start would look like a lost
            // round. CurrentBackMagzine is 0 because Rounds doesn't count it.
            In(program, static player =>
            {
                (GameSettings.Instance.modeType, InputSetting.Instance.NeedAutoPick) = (GameEnum.BattleModeType.BattleRoyale, false);
                (Guns(player)[0].gunD.CurrentMagzine, Guns(player)[0].gunD.CurrentBackMagzine) = (3, 0);
            });
        }
        In(server, player => SyncServerGameFrame.Instance!.addCreatOneWeapon(GameSceneManager.Instance!.getItemPvpId(), second, (int)GameEnum.ItemType.Gun, player.nodeTrans.Position, 0));
        battle.Run(1);
        In(own, static player => player.GetCmdPart().On_KeyState(GameEnum.KeyInput.PickUp, ObjManager.Instance.GetWeaponOnList().Find(static gun => gun.itemData.isOnGround)!.getItemPvpId(), 0));
        battle.Run(2);

        for (int round = 0; round < 8; round++)
        {
            (int found, int gun) = (dice.Next(1, 60), dice.Next(2));
            // Lays down 1 to 59 rounds that fit one of the two guns. Index 1 exists only if the
            // pick-up above has worked.
            In(server, player => SyncServerGameFrame.Instance!.addCreatItem(GameSceneManager.Instance!.getItemPvpId(), ExcelData.GunWp[Guns(player)[gun].getItemId()].BulletID,
                player.nodeTrans.Position, 0, found, 0, 0, 0, 0));
            battle.Run(1);
            // Taken once the new stack is lying there, so that it is part of the sum. With 43
            // rounds held or lying and none fired, five shots must leave 38 and 5.
            int before = In(server, Rounds) + In(own, Fired);
            var done = new List<string>();
            for (int i = 0; i < Deeds; i++)
            {
                done.Add(In(own, player => Do(player, dice.Next(15))));
                // One pause in five may last up to three seconds, the others stay under 0.4, so
                // many deeds come while the last is still under way.
                battle.Run(dice.NextDouble() * (dice.Next(5) == 0 ? 3 : 0.4));
            }
            // Lets go of the trigger, or a gun might go on firing while the counts are compared.
            In(own, static player => player.GetCmdPart().On_Attack(0, 0));
            // A gun whose reload was broken off is counted when it is in hand again.
            foreach (int slot in (int[])[WeaponSystem.MeleePos, 2, 1])
            {
                battle.Run(4);
                In(own, player => Choose(player, slot));
            }
            battle.Run(2);
            // Stands on both sides of each comparison, so it can't change the outcome, but a
            // failure then shows which deeds led to it.
            string course = $"Round {round}: {string.Join(", ", done)}: ";
            Assert.Equal(course + In(server, Holds), course + In(own, Holds));
            Assert.Equal(course + before, course + (In(server, Rounds) + In(own, Fired)));
        }
    }

    [Fact]
    public void Rounds_of_a_reload_that_the_battle_never_saw_go_back_to_where_they_were()
    {
        using var battle = new SharedBattle(bots: 0);
        Peer own = battle.Join("Ada", fighter: Wren).Program.Peer, server = battle.Server.Peer;
        battle.AwaitFight();
        // The device has 25 loaded and 70 behind, the server 5 and 90. Both make 95, and it is the
        // server's split that must remain.
        foreach ((Peer program, int loaded) in ((Peer, int)[])[(own, 20), (server, 0)])
            In(program, player => (Guns(player)[0].gunD.CurrentMagzine, Guns(player)[0].gunD.CurrentBackMagzine) = (5 + loaded, 90 - loaded));
        In(own, static player => player.GetCmdPart().On_Rounds(Guns(player)[0]));
        battle.Run(1);
        Assert.Equal((5, 90), In(own, static player => (Guns(player)[0].gunD.CurrentMagzine, Guns(player)[0].gunD.CurrentBackMagzine)));
        Assert.Equal((5, 90), In(server, static player => (Guns(player)[0].gunD.CurrentMagzine, Guns(player)[0].gunD.CurrentBackMagzine)));
    }

    /// <summary>
    /// Of 15 deeds 0 to 2 take, 3 to 5 reload, 6 to 10 press or release the trigger, 11 drops and
    /// 12 to 14 choose slots 1 to 3. The word comes back even when there was nothing to take or
    /// drop.
    /// </summary>
    static string Do(Player player, int deed)
    {
        CmdPart cmd = player.GetCmdPart();
        switch (deed)
        {
            case < 3:
                if (Lying.FirstOrDefault() is { } rounds)
                    cmd.On_KeyState(GameEnum.KeyInput.PickUp, rounds.getItemPvpId(), 0);
                return "takes";
            case < 6:
                cmd.On_KeyStateClientFirst(GameEnum.KeyInput.Reload, 0, 0);
                return "reloads";
            case < 11:
                cmd.On_Attack(player.charData.Btn_Fire ? 0 : 1, 0);
                return "trigger";
            case 11:
                if (player.GetBagPart().itemBag.Find(IsAmmunition) is { } stack)
                    player.GetBagPart().SendDropItem(stack.getItemPvpId());
                return "drops";
            default:
                Choose(player, deed - 11);
                return $"slot {deed - 11}";
        }
    }

    static void Choose(Player player, int slot) => player.GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.CgWeapon, slot, 0);

    /// <summary>
    /// A null item is no ammunition, so whatever passes this test can be read without another
    /// check.
    /// </summary>
    static bool IsAmmunition(Item? item) => item?.itemType == GameEnum.ItemType.Bullet;
    static IEnumerable<Item> Lying => ObjManager.Instance.ItemDic.Values.Where(static item => IsAmmunition(item) && item.itemData.isOnGround && !item.hasOwner());
    /// <summary>
    /// Empty slots are left out, so index 0 means slot 1 only while a gun is there.
    /// </summary>
    static Gun[] Guns(Player player) => [.. ((int[])[1, 2]).Select(player.weaponSystem.getWeaponByPos).OfType<Gun>()];
    static int Fired(Player player) => Guns(player).Sum(static gun => gun.RoundsFired);

    /// <summary>
    /// Dropping moves rounds from bag to ground and reloading from bag to magazine, so neither
    /// changes this sum, while firing lowers it.
    /// </summary>
    static int Rounds(Player player) => Guns(player).Sum(static gun => gun.gunD.CurrentMagzine)
        + Lying.Concat(player.GetBagPart().itemBag.Where(IsAmmunition)).Sum(static item => item!.getItemCount());

    static string Holds(Player player) =>
        string.Join(" and ", Guns(player).Select(gun => $"{gun.GetWeaponCount()} with {player.GetBagPart().GetBagMagazine(gun.getItemId())} in the bag"));
}
