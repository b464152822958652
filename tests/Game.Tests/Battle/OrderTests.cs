/*
 * Checks the orders that a battle server sends to its clients. The main test gives one order on a
 * server arena, compares its fields with a line of text, and then runs the same bytes on a
 * separate client arena. The others cover values that are packed and unpacked again, item contents
 * that are filled in late, and failures in the middle of a list. Written turns messages into the
 * text of the table, and Cursor hides the one value that is not fixed.
 */
using Google.Protobuf;
using LastCamp.Game.Tests.Items;
using ProtoNet;
using Orders = LastCamp.Game.FrameSync.SyncServerGameFrame;

namespace LastCamp.Game.Tests.Battle;

public class OrderTests
{
    /// <summary>
    /// The x value tells rounding from cutting off: 1000.9 thousandths travel as 1001 in orders
    /// such as 41 and 203, but as 1000 in 206, 216 and 219. Changing either shows in the table.
    /// </summary>
    static readonly V3 At = new(1.0009f, -2.5f, 3);

    /// <summary>What travels, by kind: six values, and what follows them. New battle ids begin at 1001 and 20001.</summary>
    public static TheoryData<string, Action<Orders>> Layouts => new()
    {
        { "0: 7 8", o => o.addBattleBeginCmd(7, 8) },
        { "1:", o => o.AddBattleReadyCmd() },
        { "2:", o => o.AddBattleStartCmd() },
        { "3: 5000", o => o.AddBattleStopCmd(5000) },
        { "4:", o => o.AddBattleEndCmd() },
        { "11: 150500 2 30000 1 30 5000 | 1000 10000 1 0 5000", o => o.addRoundEnter(Rules) },
        { "12:", o => o.addRoundStart() },
        { "13: 30000", o => o.AddRoundExtraTime(30000) },
        { "14: 2 5000", o => o.addRoundEnd(2, 5000) },
        { "15:", o => o.addRoundExit() },
        { "21: 101", o => o.addPlayerEnterCmd(101) },
        { "22: 101 20001 1001", o => o.addPlayerExitCmd(101) },
        { "26: 101", o => o.addPlayerConnected(101) },
        { "27: 101", o => o.addPlayerDisconnected(101) },
        { "31: 7 3", o => o.AddPoisonCircleInit(7, 3) },
        { "32: 3 1 10 20 30", o => o.AddPoisonCircleCreate(3, 1, 10, 20, 30) },
        { "33: 3 1", o => o.AddPoisonCircleShrinkStart(3, 1) },
        { "34: 3 1", o => o.AddPoisonCircleShrinkEnd(3, 1) },
        { "35: 3", o => o.AddPoisonCircleDestroy(3) },
        { "41: 1001 -2500 3000 4000 5000 6000 | 25500", o => o.addCreateAirShip(At, new V3(4, 5, 6), 25.5f) },
        { "42: 101 12", o => o.addAirShipPlayerBorad(101, 12) },
        { "43: 101", o => o.addAirShipRemovePlayer(101) },
        { "44:", o => o.addAirShipDestroy() },
        { "50: 17", o => o.AddRavlenBuffGenerate() },
        { "51: 17 2", o => o.AddRavlenBuffRound(2) },
        { "52: 17", o => o.addSyncSteryShop() },
        { "54: 101 102", o => o.AddPlayerRescueComplete(101, 102) },
        { "55:", o => o.AddAirDropBoxComeIn() },
        { "106: 101 1 0 0 3 1 | 1 1 1 4102; 107: 101 4102 4102 4102 4102 4102 | 4102 4102 4102", o => o.addAiSettingCmd(101) },
        { "116: 101 300400001 1005 12", o => o.addOutOfFronMagazine(101, 300400001, 1005, 12) },
        { "121: 101 1005 3 1006", o => o.addDecomposeRavlenStone(101, 1005, 3, 1006) },
        { "203: 101 2 1001 -2500 3000 90500 | 4242; 204: 101 1001 1002 1", o => o.addCreatCharCmd(101, 2, true, At, 90.5f, false, false, 0) },
        { "203: 101 2 1001 -2500 3000 0 | 4242; 204: 101 1001 1002 0 1 1; 280: 101 1003 1004 1005 201101001 1006", o => o.addCreatCharCmd(101, 2, false, At, 0, true, true, 0) },
        { "205: 101 20 0 102 30 201101000 | 2 201101000 7 196865 1001 -2500 3000", o => o.addDeadDamageCmd(Hit(GameEnum.CharDeadState.Live), 101, false, 0) },
        { "276: 101 1 -1500 1 20001 1001 | 0 0 0 1; 205: 101 20 1 102 30 201101000 | 2 201101000 7 196865 1001 -2500 3000", o => o.addDeadDamageCmd(Hit(GameEnum.CharDeadState.Dead), 101, true, -1.5f) },
        { "206: 1005 201101000 201 1000 -2500 3000 | -500", o => o.addCreatOneWeapon(1005, 201101000, 201, At, -0.5f) },
        { "207: 1005 300600001", o => o.addItemDead(1005, 300600001) },
        { "208: 1005", o => o.addSyncItemCmd(1005) },
        { "208: 1001; 210: 101 1001 1", o => o.addEquipItem(101, Finds.Make(Finds.Bandage), true) },
        { "208: 1001; 209: 101 1001", o => o.addAutoPickUpItemCmd(101, Finds.Make(Finds.Bandage)) },
        { "211: 101 1 1005", o => o.addDropItem(101, 1, 1005) },
        { "213: 101 201101000 11 12 13", o => o.addPlayerInfoWeaponSlotChangeCmd(101, 201101000, [11, 12, 13], false) },
        { "213: 101 201101000 0 0 0 0 | 0 0 1", o => o.addPlayerInfoWeaponSlotChangeCmd(101, 201101000, null, true) },
        { "214: 101 201101000 1001", o => o.addChangeWeaponCmd(101, 201101000) },
        { "215: 2", o => o.addSyncKillTimesCmd(2) },
        { "216: 1005 300600001 3 1000 -2500 3000 | 0 1 2868 101 2", o => o.addCreatItem(1005, 300600001, At, 0, 3, 1, 2868, 101, 2) },
        { "218: 1005 2", o => o.addItemUse(1005, 2) },
        { "219: 20005 500100001 0 1000 -2500 3000 | 90000", o => o.addCreatOneBuilding(20005, 500100001, At, 90) },
        { "221: 1005 300100003", o => o.addSyncUpgradeCmd(1005, 300100003) },
        { "222: 4 1000 -2500 3000 1 0 | 1", o => o.addSyncSceneMoveCubeCmd(4, At, true, false, true) },
        { "225: 1005 300600001 3 1000 -2500 3000 | 90000 20005", o => o.addCreatBuildingItem(1005, 300600001, At, 90, 3, 20005) },
        { "272: 20005 1000 -2500 3000 0 1", o => o.addSyncBuildingCmd(20005, At, false, true) },
        { "273: 20005", o => o.addBuildingDead(20005) },
        { "274: 101 108001002 102", o => o.addCreatBuff(101, 108001002, 102) },
        { "277: 101 40 1 25", o => o.addSyncBattleCoin(101, 40, 1) },
        { "278: 101 2", o => o.addSyncRevengel(101, 2) },
        { "279: 300600001 101 60 1 17", o => o.SpendSyncBattleCoin(300600001, 101, 60, 1) },
        { "281: 101", o => o.addSyncHelpReive(101) },
        { "282: 101 102 30 40", o => o.addSyncOpenMiniMap(101, 102, 30, 40) },
        { "283: 101 0 2", o => o.addSyncBagItem(101, 2) },
        { "284: 101 9", o => o.addSyncKillKingCmd(101, 9) },
        { "285: 101 101020000 1", o => o.addSyncServerOverSelectCmd(101, 101020000, true) },
    };

    /// <summary>A server gives each order as it is to travel; a client that has nobody and nothing yet knows it, and bears it.</summary>
    [Theory]
    [MemberData(nameof(Layouts))]
    public void Every_order_travels_in_its_own_layout_and_is_known_to_clients(string expected, Action<Orders> give)
    {
        // Only these bytes pass from server to client. The server's arena is gone before the
        // client's is made, so the client cannot lean on objects left over from it.
        byte[] sent;
        using (Arena server = Finds.Island())
        {
            using Peer.Scope _ = server.Enter();
            Told.Everybody(server);
            // The table speaks of this player as 101.
            BattleData.Instance.AddPlayer("uid", 2, 2, "name", false, 101010000, 0, 0, 0, 0).PvpId = 101;
            // Order 277 also tells the change: a new count of 40 against these 15 gives its last
            // value, 25.
            BattleData.Instance.GetPlayerByPvpId(101)!.battleCoinCount = 15;
            // Sets the streams from PoisonCircle up to -1 to a known place, which is the 17 in
            // orders such as 50, 51 and 52.
            for (int stream = GameEnum.RandomType.PoisonCircle; stream < 0; stream++)
                RandomSeed.inst.SetSeedIndex(stream, 17);
            give(Orders.Instance!);
            // One call may give several orders, which are joined by "; " in the order given. The
            // random place of a new character is replaced by 4242; without such an order Cursor
            // gives "none", which does not occur in the text, and nothing is replaced.
            Assert.Equal(expected, string.Join("; ", Orders.Instance!.Ordered.Select(Written)).Replace(Cursor(), "4242"));
            sent = Orders.Instance.CloseFrame().ToByteArray();
        }
        using Arena client = Finds.Island();
        using Peer.Scope entered = client.Enter();
        // The arena comes with a giver of orders, which is taken away so that this side only
        // receives.
        Orders.Instance!.DestroyNow();
        new Node("zones").Add<PoisonCircleManager>();
        client.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        // A failing order does not throw out of this call but is logged, as
        // An_order_that_fails_ends_only_itself shows. The check therefore looks for SyncCmd in the
        // log; other problems are let pass.
        SyncCmd.ExecuteOneSynStateCmd(CharBattleCmdList.Parser.ParseFrom(sent));
        // The arena has no models.
        Assert.DoesNotContain(client.Problems, line => line.Contains(nameof(SyncCmd)));
    }

    [Fact]
    public void What_orders_carry_in_many_values_is_read_as_it_was_written()
    {
        // Rules makes a new object at each use, so this compares by value and not by reference.
        Assert.Equal(Rules, RoundEnter.With(Rules).Options);
        // The point gets an x of 1, since 1.0009 would come back as 1.001 after travelling in
        // thousandths and the two would not be equal.
        SynHurtInfo hit = Hit(GameEnum.CharDeadState.NearDead) with { hitPoint = new V3(1, -2.5f, 3) };
        Assert.Equal(hit, DeadDamage.Of(101, hit).Hit);
        // A second set of values for the same fields: no health left, and the miracle and
        // execution values set.
        hit = hit with { hpCur = 0, miracleKill = true, executed = 45 };
        Assert.Equal(hit, DeadDamage.Of(101, hit).Hit);

        // Writer and reader share this message, so what the first puts in is what the second takes
        // out.
        var m = new BattleCmdMsg();
        foreach (SynCmdType kind in (SynCmdType[])[SynCmdType.InputSetting, SynCmdType.InputSetting2])
        {
            var write = new CmdValues(m, reads: false);
            var read = new CmdValues(m, reads: true);
            var player = new PlayerBattleInfo { PvpId = 1, AutoAimmingHelp = 2, SR_DownFire = true, AR_FireMode = GameEnum.FireMode.AutoFire, Pistol_FireMode = GameEnum.FireMode.ScopeFire };
            // Begins with false where the writing player has true by default, so that a value
            // carried over can be told from one left alone.
            var playerRead = new PlayerBattleInfo { LockedForwardMove = false };
            // The same method writes and reads, depending on how CmdValues was made, so both
            // directions go through the fields in one order.
            SyncCmd.SettingFields(ref write, player, kind);
            SyncCmd.SettingFields(ref read, playerRead, kind);
            // Each kind carries only its own part. InputSetting brings the aiming help,
            // SR_DownFire and the AR mode and leaves the rest of the reader as it was;
            // InputSetting2 brings the pistol mode and LockedForwardMove.
            Assert.Equal(kind == SynCmdType.InputSetting ? (2, true, player.AR_FireMode, default, false) : (0, false, default, player.Pistol_FireMode, true),
                (playerRead.AutoAimmingHelp, playerRead.SR_DownFire, playerRead.AR_FireMode, playerRead.Pistol_FireMode, playerRead.LockedForwardMove));
        }
    }

    [Fact]
    public void Clients_are_told_what_a_thing_holds_when_the_frame_ends()
    {
        using Arena server = Finds.Island();
        using Peer.Scope _ = server.Enter();
        Told.Everybody(server);
        var rounds = Finds.Make(Finds.Bandage);
        rounds.itemData.setItemCount(5);
        // Sending only notes that the thing has changed. It holds 5 now and 2 when the frame
        // closes, and the clients must be told 2.
        rounds.ServerSyncSend();
        rounds.itemData.setItemCount(2);
        // Value1 holds the thing's id and Value5 its count.
        Assert.All(Orders.Instance!.CloseFrame().CmdList, told => Assert.Equal((rounds.getItemPvpId(), 2), (told.Value1, told.Value5)));
    }

    [Fact]
    public void An_order_that_fails_ends_only_itself()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        List<int> entered = [];
        // Stands for game code that fails while an order is carried out: it throws for 102 and
        // notes everybody else.
        EventCenter.eventDispatcher.addListener<int>(SystemEvent.PLAYER_ENTER, pvpId =>
        {
            if (pvpId == 102)
                throw new InvalidOperationException("nobody knows him");
            entered.Add(pvpId);
        });
        // 103 comes after both the throwing order and the PointMove, and must still enter.
        SyncCmd.ExecuteOneSynStateCmd(new CharBattleCmdList { PvpId = -1, CmdList = { Enter(101), Enter(102), new BattleCmdMsg { CmdType = SynCmdType.PointMove }, Enter(103) } });
        // The same kind of order in a list that bears a player's id and not -1 has no effect: 104
        // does not enter.
        SyncCmd.ExecuteOneSynStateCmd(new CharBattleCmdList { PvpId = 101, CmdList = { Enter(104) } });
        Assert.Equal([101, 103], entered);
        // Counts what was logged over both lists together.
        Assert.Equal(2, arena.Problems.Count);

        static BattleCmdMsg Enter(int pvpId) => new() { CmdType = SynCmdType.PlayerEnter, Value1 = pvpId };
    }

    /// <summary>
    /// Times are in seconds here and travel in thousandths: the RoundTime of 150.5 is the 150500 at
    /// the head of order 11, while MaxExtraCount and VictoryParams travel unchanged as 2 and 30.
    /// </summary>
    static RoundOptions Rules => new()
    {
        RoundTime = 150.5f, MaxExtraCount = 2, ExtraTime = 30, VictoryType = VictoryType.KillNumber, VictoryParams = 30, ResurrectionTime = 5,
        InvincibleTime = 1, ReadyTime = 10, OpenDeadReplay = true, ExitTime = 5,
    };

    /// <summary>
    /// The table uses it for one who lives and one who is dead; the round trip changes single
    /// fields by "with". A new field of SynHurtInfo needs a value here that is not its default, or
    /// its loss on the way would go unseen.
    /// </summary>
    static SynHurtInfo Hit(GameEnum.CharDeadState dead) => new()
    {
        hpCur = 20, isDead = dead, atkerPvpId = 102, damage = 30, type = GameEnum.DamageType.M4A4, hitpos = GameEnum.HitPos.Head, weaponId = 201101000, shieldCur = 7,
        hitShield = true, isBreakShield = true, ignoreArmorDamage = 3, hitPoint = At,
    };

    /// <summary>The place in his random numbers that a new character got.</summary>
    static string Cursor() => Orders.Instance!.Ordered.FirstOrDefault(m => m.CmdType == SynCmdType.CreatChar)?.SerValue1.ToString() ?? "none";

    /// <summary>
    /// Writes a message as its kind, the first six values and, after "|", the further ones. Zeros
    /// at the end are cut while those in between stay, as in "283: 101 0 2".
    /// </summary>
    static string Written(BattleCmdMsg m)
    {
        int[] first = [m.Value1, m.Value2, m.Value3, m.Value4, m.Value5, m.Value6];
        int[] more = [m.SerValue1, m.SerValue2, m.SerValue3, m.SerValue4, m.SerValue5, m.SerValue6, m.SerValue7];
        // FindLastIndex gives -1 when all are zero, which makes this 0. As soon as a further value
        // is used, all six first ones are written, so that each keeps its place: "213: 101
        // 201101000 0 0 0 0 | 0 0 1".
        int used = Array.FindLastIndex(more, v => v != 0) + 1;
        // TrimEnd takes away the blank after the colon when an order has no values, as in "1:".
        string text = $"{(int)m.CmdType}: {string.Join(' ', first.Take(used > 0 ? 6 : Array.FindLastIndex(first, v => v != 0) + 1))}".TrimEnd();
        return used > 0 ? $"{text} | {string.Join(' ', more.Take(used))}" : text;
    }
}
