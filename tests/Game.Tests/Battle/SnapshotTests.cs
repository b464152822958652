/*
 * Checks that a battle survives being saved and restored. The main test runs a battle, lets
 * Prepare bring about one named situation, takes a snapshot, restores it from its bytes and
 * compares both the snapshot message and the values listed by Inner. A second test holds the list
 * of fields that are left out of the saved state against the fields that really exist. The scene
 * names tie the test data to Prepare, so both have to be changed together.
 */
using System.Reflection;
using Google.Protobuf;
using LastCamp.Game.Tests.GameData;
using ProtoNet;

namespace LastCamp.Game.Tests.Battle;

/// <summary>A battle is written down, thrown away and made anew; then it must be written down alike.</summary>
public sealed class SnapshotTests
{
    [Theory]
    [InlineData("nothing special")]
    [InlineData("a grenade in hand")]
    [InlineData("a buff that anger has brought")]
    [InlineData("an open chest")]
    [InlineData("a flying air ship")]
    [InlineData("a worn helmet")]
    [InlineData("a shield before its owner")]
    [InlineData("a halo round its owner")]
    [InlineData("a bought thing that is still to come")]
    [InlineData("a downed mate")]
    [InlineData("one who has shopped")]
    [InlineData("a zone that waits")]
    [InlineData("a zone that closes")]
    [InlineData("a zone that has closed")]
    public void What_is_restored_is_what_was_there(string scene)
    {
        using var program = new BattleProgram(Tables.Packaged);
        using Peer.Scope _ = program.Enter();
        new BotBattle { ModeId = 10004, SceneId = 7, Seed = 5 }.Start();
        program.RunUntil(() => BattleProgram.Manager.BattlePhase == BattlePhase.Battle);
        program.RunFor(12);
        // From here on this is a client, which decides nothing.
        GameSettings.Instance.playMode = GameEnum.PlayMode.MultiplayerMode;
        // The current frame orders are kept aside and replaced by null while the snapshot is taken
        // and restored, then put back at the end.
        SyncServerGameFrame? orders = SyncServerGameFrame.Instance;
        Peer.Current.Set<SyncServerGameFrame>(null);
        Prepare(scene, ObjManager.Instance.GetCharOnList().First(static p => !p.IsDeadState()));
        SyncSnapshotInfo before = SyncSnapshot.Take();
        // The inner values are listed before anything is restored, because restoring changes the
        // very objects they are read from.
        string[] inner = Inner();
        // Taking the manager away first makes the later null check mean something: it can pass
        // only if restoring has made a new one.
        GameSceneManager.Instance!.RemoveAchievementManager();
        // Going through bytes and back gives the restore a freshly parsed message, so whatever the
        // serialized form does not carry cannot slip through by a shared reference.
        SyncSnapshot.ReceivedBigExitSnapshotInfo(SyncSnapshotInfo.Parser.ParseFrom(before.ToByteArray()));
        Assert.NotNull(GameSceneManager.Instance.killAchievementManager);
        string[] now = Inner();
        // Differences are gathered in both directions. If "a: 1" has become "a: 2", both lines
        // appear in the failure message; a value that is missing on one side appears once.
        string[] changed = [.. inner.Except(now).Concat(now.Except(inner))];
        Assert.True(changed.Length == 0, string.Join('\n', changed));
        SyncSnapshotInfo after = SyncSnapshot.Take();
        // Inner is emptied in both messages, so the record comparison covers the remaining fields.
        // The inner values were compared line by line above, which names the path that differs.
        before.Inner = after.Inner = ByteString.Empty;
        Assert.Null(RecordDiff.First(before, after));
        Peer.Current.Set(orders);
    }

    /// <summary>A field that got another name would travel again, and part those who come late from all others.</summary>
    [Fact]
    public void What_stays_behind_is_still_called_so()
    {
        // Names are built as declaring type, dot, plain field name. DeclaredOnly lists a field
        // under the type that declares it and not again under derived types; static fields are not
        // looked at.
        HashSet<string> fields = [.. typeof(InnerState).Assembly.GetTypes()
            .SelectMany(static type => type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            .Select(static field => $"{field.DeclaringType!.Name}.{InnerState.PlainName(field)}")];
        // An entry of LeftFields that matches no existing field remains in the difference and
        // fails the test. Renaming such a field therefore means changing its entry too.
        Assert.Empty(InnerState.LeftFields.Except(fields));
    }

    /// <summary>Every value that the rules keep.</summary>
    internal static string[] Inner()
    {
        List<string> values = [];
        InnerState.Save(new SharedThings(), (path, value) =>
        {
            // Null values give no line, so a value that turns into null shows up as a line that
            // has gone missing.
            if (value is not null)
                values.Add($"{path}: {value}");
        });
        return [.. values];
    }

    /// <summary>
    /// Brings the battle into the situation named by the scene, mostly through the game's own
    /// calls, and asserts in several cases that it really came about. A name without a case leaves
    /// the battle as it is, which is what "nothing special" wants. The zone scenes also pass
    /// through the default branch and are handled after the switch.
    /// </summary>
    static void Prepare(string scene, Player player)
    {
        const int Helmet = 300300001;
        ObjManager objects = ObjManager.Instance;
        switch (scene)
        {
            case "a grenade in hand":
                player.weaponSystem.EquipGrenade((Grenade)objects.CreatItemById(ExcelData.Grenade.Keys.First(), null, 900)!);
                Assert.True(player.weaponSystem.hasGrenade());
                break;
            case "a worn helmet":
                player.GetBagPart().TryEquipItem(objects.CreatItemById(Helmet, null, 901)!);
                Assert.NotNull(player.GetBagPart().curHelmet);
                break;
            case "a shield before its owner":
                SpecialActionObj shield = objects.CreateSpecialObjById(101, null, 0, true, false)!;
                player.GetLinkJudgePart().addLinker(BattlePool.get<Linker_SpObjParentPlayer>(nameof(Linker_SpObjParentPlayer)).initData(player, shield, true)).doLink();
                break;
            case "a halo round its owner":
                SpecialActionObj halo = objects.CreateSpecialObjById(103, null, 0, true, false)!;
                player.GetLinkJudgePart().addLinker(BattlePool.get<Linker_SpObjParent>(nameof(Linker_SpObjParent)).initData(player, halo, false)).doLink();
                break;
            case "a bought thing that is still to come":
                SyncCmd.Execute(new BattleCmdMsg { CmdType = SynCmdType.CreatItem, Value1 = 903, Value2 = Helmet, Value4 = 90_000, Value6 = 90_000, SerValue2 = 1, SerValue3 = ExcelData.Effect.Keys.First() });
                Assert.NotNull(objects.GetItemByPvpId(903));
                break;
            case "a buff that anger has brought":
                player.charData.ravlenBuffId1 = ExcelData.RavlenSkill.Values.First(static row => row.IsTeamMode && row.BuffId != 0).Id;
                // Anger is high just for the check that brings the buff. It is lowered to 10
                // afterwards, so the snapshot holds a buff together with an anger value other than
                // the one that brought it.
                player.charData.AngerCur = 5000;
                player.GetRavlenPart().RavlenBuffChk();
                Assert.NotNull(player.GetRavlenPart().m_BuffList[1]);
                player.charData.AngerCur = 10;
                break;
            case "an open chest":
                objects.CreateBuilding(ExcelData.BattleBuilding.Keys.First(), 902)!.buildingData.isOpen = true;
                break;
            case "one who has shopped":
                player.GetSteryShopPart()._RefreshItem();
                break;
            case "a downed mate":
                player.ChangeState(GameEnum.CharState.Char_NearDeath, null, false);
                break;
            case "a flying air ship":
                ParachutingManager.Instance!.CreateAirShip(new V3(-300.3f, 250, 20), new V3(700, 250, 333.3f), 41.7f);
                // The ship is moved on and boarded after its creation, so the snapshot catches it
                // in the middle of its flight with a passenger.
                ParachutingManager.Instance.Ship!.FlyOn(7.123f);
                ParachutingManager.Instance.PlayerBoard(player.charData.PvpId, 3);
                break;
            default:
                break;
        }
        if (scene.StartsWith("a zone"))
        {
            PoisonCircle zone = PoisonCircleManager.Instance!.CreateCircle(BattleData.Instance.SceneID, 1)!;
            // The ending of the name picks the status: "waits" gives Stay, "closes" gives Shrink,
            // and "a zone that has closed" matches neither and gives ShrinkEnd.
            PoisonCircleStatus status = scene.EndsWith("waits") ? PoisonCircleStatus.Stay : scene.EndsWith("closes") ? PoisonCircleStatus.Shrink : PoisonCircleStatus.ShrinkEnd;
            // The centres and radii all differ from one another, so two that were swapped in
            // restoring would show up in the comparison.
            zone.Sync(status, 0, new V3(1.1f, 0, 2.2f), 33.33f, new V3(3, 0, 4), 11.1f, new V3(5.5f, 0, 6), 44.4f, 17, [new SafeArea(new V3(7.7f, 0, 8), 9.9f)]);
        }
    }
}
