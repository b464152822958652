/*
 * Tests the training mode and the tutorial on the quarry map: coming back after death, the
 * refilling of a rack and the tutorial's opponents. Load starts a battle and waits for the map,
 * Begin adds the search for the one opponent, and Kill strikes him down in the name of the local
 * player. Time is counted in frames, so the tests step exactly up to and past the moment of
 * return.
 */
namespace LastCamp.Game.Tests.Battle;

public sealed class TrainingTests(MapPack map) : IClassFixture<MapPack>
{
    const int TrainingMode = 20001, TutorialMode = 20002, Quarry = 7, FiveSeconds = 76;

    [Fact]
    public void The_dead_come_back_where_they_fell()
    {
        using var program = new BattleProgram(map);
        using Peer.Scope _ = program.Enter();
        Player dummy = Begin(program);
        Assert.Equal(BattlePhase.Battle, BattleProgram.Manager.BattlePhase);
        Assert.NotNull(ObjManager.MyPlayer);
        // He is moved away from his starting point first, so that coming back there would not pass
        // for coming back where he fell.
        dummy.nodeTrans.Position += new V3(3, 0, 0);
        V3 place = dummy.nodeTrans.Position;
        int id = dummy.charData.PvpId;

        Kill(dummy);
        // After 75 frames he must still be dead, and after 77 alive, which pins the return to a
        // narrow window.
        program.Run(FiveSeconds - 1);
        Assert.True(ObjManager.Instance.checkDeadByPvpId(id));
        program.Run(2);
        // The player is looked up again by his id instead of reusing the earlier reference, so the
        // test does not depend on the same object coming back.
        Player back = ObjManager.Instance.GetCharacterByPvpId(id)!;
        Assert.False(ObjManager.Instance.checkDead(back));
        Assert.InRange(SimMath.Distance(place, back.nodeTrans.Position), 0, 0.1f);
        Assert.Equal((40, back.charData.HpMax), (MathF.Round(back.nodeTrans.Euler.Y), back.charData.HPCur));
        program.HadNoProblems();
    }

    [Fact]
    public void Whoever_died_high_in_the_air_comes_back_while_he_still_falls()
    {
        using var program = new BattleProgram(map);
        using Peer.Scope _ = program.Enter();
        Player dummy = Begin(program);
        int id = dummy.charData.PvpId;
        // From 400 up he is meant to be still falling when the time is over; the return must not
        // wait for him to land.
        dummy.nodeTrans.Position += new V3(0, 400, 0);
        Kill(dummy);
        program.Run(FiveSeconds + 1);
        Assert.False(ObjManager.Instance.checkDeadByPvpId(id));
        program.HadNoProblems();
    }

    [Fact]
    public void Nobody_comes_back_after_the_end()
    {
        using var program = new BattleProgram(map);
        using Peer.Scope _ = program.Enter();
        Kill(Begin(program));
        // The battle is stopped after 10 frames, while the return is still pending. The 228 frames
        // that follow are three times the delay, so a return that was not cancelled would show.
        program.Run(10);
        BattleProgram.Manager.StopBattle();
        program.Run(3 * FiveSeconds);
        Assert.Empty(ObjManager.Instance.GetCharOnList());
        program.HadNoProblems();
    }

    [Fact]
    public void A_rack_is_never_empty_for_long()
    {
        using var program = new BattleProgram(map);
        using Peer.Scope _ = program.Enter();
        Begin(program);
        Player own = ObjManager.MyPlayer!;
        V3 rack = Lying().Single();
        own.nodeTrans.Position = new V3(rack.X + 1, 0, rack.Z);
        // The second pass takes the gun that replaced the first one, which shows that the rack is
        // refilled more than once.
        for (int time = 0; time < 2; time++)
        {
            // Single demands that exactly one gun lies without an owner, so a rack that was filled
            // twice would fail here.
            int gun = ObjManager.Instance.GetWeaponOnList().Single(w => w.ownerPlayer is null).getItemPvpId();
            own.GetCmdPart().On_KeyState(GameEnum.KeyInput.PickUp, gun, 0);
            program.RunUntil(() => own.weaponSystem.getWeaponByPos(1)?.getItemPvpId() == gun);
            // The new gun must lie within 0.01 of the old place, and that within 20 frames of the
            // pick-up.
            program.RunUntil(() => Lying().Any(at => SimMath.Distance(at, rack) < 0.01f), 20);
        }
        program.HadNoProblems();

        static IEnumerable<V3> Lying() => ObjManager.Instance.GetWeaponOnList().Where(w => w.ownerPlayer is null).Select(w => w.nodeTrans.Position);
    }

    [Fact]
    public void The_tutorial_begins_at_once_and_brings_opponents_when_asked()
    {
        using var program = new BattleProgram(map);
        using Peer.Scope _ = program.Enter();
        Load(program, TutorialMode);
        Player own = ObjManager.MyPlayer!;
        Assert.Equal((BattlePhase.Battle, 1), (BattleProgram.Manager.BattlePhase, own.charData.camp));
        Assert.InRange(SimMath.Distance(new V3(0.25f, 0, 3.97f), own.nodeTrans.Position), 0, 0.1f);
        var rules = (BattleLogic_Teach)BattleProgram.Manager.BattleScene!.logic!;
        Player enemy = rules.CreateEnemy("dummy", 2, "Dummy", false, 101020000, 150)!;
        Assert.Equal((enemy, 2), (ObjManager.Instance.GetCharacterByPvpId(150), BattleData.Instance.GetPlayer("dummy")!.Camp));
        program.HadNoProblems();
    }

    /// <summary>
    /// Needs exactly one character in camp 2 once the training has begun; Single throws otherwise.
    /// </summary>
    static Player Begin(BattleProgram program)
    {
        Load(program, TrainingMode);
        return ObjManager.Instance.GetCharOnList().Single(p => p.charData.camp == 2);
    }

    /// <summary>
    /// Mode, scene and map name are set before StartBattle, and the listener is added before it
    /// too, so the end of loading cannot be missed. StartLogic follows only when loading is over,
    /// and 20 frames more let the battle settle before a test looks at it.
    /// </summary>
    static void Load(BattleProgram program, int mode)
    {
        BattleData.Instance.ModeID = mode;
        BattleData.Instance.SceneID = Quarry;
        Game.App.GameSettings.Instance.MapName = "Scene/Battle/Quarry";
        bool loaded = false;
        EventCenter.eventDispatcher.addListener(SystemEvent.BATTLE_ON_LOADING_END, () => loaded = true);
        BattleProgram.Manager.StartBattle(false, null);
        program.RunUntil(() => loaded);
        BattleProgram.Manager.StartLogic();
        program.Run(20);
    }

    /// <summary>
    /// The attacker is the local player, so a battle has to be loaded before this is called.
    /// </summary>
    static void Kill(Player victim) =>
        victim.DoHurt(new HurtInfo { atkerPvpId = ObjManager.MyPlayer!.charData.PvpId, type = GameEnum.DamageType.M4A4, damage = 5000 }, false, 0);
}
