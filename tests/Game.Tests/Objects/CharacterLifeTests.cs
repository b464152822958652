/*
 * Checks what characters, monsters, a shield and an item keep or lose as they are set up, hurt,
 * put back into a pool and taken out again. Each test enters its Arena first, because the static
 * look-ups answer for the program that is entered. Pools hand out the same objects again, so
 * several tests compare references to tell what is kept from what must be cleared. After
 * recycleSelfImm the results are read at once, while state and control after recycleSelf are read
 * a frame later.
 */
namespace LastCamp.Game.Tests.Objects;

public class CharacterLifeTests
{
    [Fact]
    public void Setting_up_twice_listens_once()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(default, control: GameEnum.CtrlType.NetCtrl);
        // Join has already set the player up. Were listeners added again here, each event would be
        // handled twice.
        player.initData();
        Assert.Equal(1, player.GetEvent().GetDynamicDelegate(CharEvent.Move_End, false)!.Count);
        Assert.Equal(1, player.GetEvent().GetDynamicDelegate(SystemEvent.CHARACTER_ON_ATTACK, false)!.Count);
    }

    [Fact]
    public void A_battle_id_keeps_its_data_until_the_battle_ends()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player first = arena.Join(default, id: 107);
        CharData data = first.charData;
        data.AngerCur = 5000;
        Assert.Same(first, arena.Registry.GetCharacterByBody(first.trans));

        first.recycleSelf();
        // The registry forgets the player at once, before a frame has run, and an id it doesn't
        // find counts as dead.
        Assert.Null(arena.Registry.GetCharacterByPvpId(107));
        Assert.True(arena.Registry.checkDeadByPvpId(107));
        arena.Run(1);
        Assert.Equal((GameEnum.CharState.Char_Idle, GameEnum.CtrlType.Null, null), (first.GetCurStateID(), data.ctrlType, first.GetCtrl()));

        Player back = arena.Join(default, id: 107);
        // The data belongs to the battle id, so whoever returns with 107 has his 5000 anger again.
        // ClearAll breaks that tie, and the same id then gets new data.
        Assert.Same(data, back.charData);
        Assert.Equal(5000, back.charData.AngerCur);

        arena.Registry.ClearAll();
        Assert.NotSame(data, arena.Join(default, id: 107).charData);
        Assert.Empty(arena.Problems);
    }

    /// <summary>The next to come gets the body that was left last. He is another, maybe a friend.</summary>
    [Fact]
    public void Foes_things_thrown_and_a_wall_before_the_gun_stay_with_the_dead_and_not_with_whoever_gets_his_body()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player fighter = arena.Join(default, camp: 1), foe = arena.Join(default, camp: 2);
        fighter.FocusTarget = foe;
        SyncObj thrown = arena.Registry.ObjPool.get<SyncObj>("missile");
        thrown.JoinOwner(foe);
        foe.weaponSystem.setVBlockedAim(true);
        // Puts the body back without waiting for a frame, so that the next Join gets this very
        // object.
        foe.recycleSelfImm();

        Assert.Same(foe, arena.Join(default, camp: 1));
        Assert.False(foe.weaponSystem.getBlockedAim());
        // Others held on to the foe too. Unless they let go, the fighter would aim at a friend and
        // the missile would belong to him.
        Assert.Equal((null, null), (fighter.FocusTarget, thrown.SyncOwner));
    }

    [Fact]
    public void Whoever_is_down_counts_as_dead_for_the_camps()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player one = arena.Join(default, camp: 1), two = arena.Join(default, camp: 1);
        arena.Join(default, camp: 2);
        Assert.Equal((2, true), (arena.Registry.GetAliveCampCount(), arena.Registry.HasAliveTeammate(one.charData)));
        two.charData.serverDead = GameEnum.CharDeadState.NearDead;
        // The first camp still counts through its other member, but he has no mate left alive.
        Assert.Equal((2, false), (arena.Registry.GetAliveCampCount(), arena.Registry.HasAliveTeammate(one.charData)));
        one.charData.serverDead = GameEnum.CharDeadState.Dead;
        // With one member dead and the other down, the first camp drops out and the second
        // remains.
        Assert.Equal(1, arena.Registry.GetAliveCampCount());
    }

    [Theory]
    [InlineData(GameEnum.BattleModeType.TeamMode, true)]
    [InlineData(GameEnum.BattleModeType.BattleRoyale, false)]
    public void Breath_comes_back_after_a_while_without_hits(GameEnum.BattleModeType mode, bool heals)
    {
        using var arena = new Arena(mode);
        using Peer.Scope _ = arena.Enter();
        CharData data = arena.Join(default).charData;
        data.SetHp(50);
        // Starts the wait by hand, as if a hit had landed in this frame.
        data.inHurtStateFrame = ObjManager.CurrRenderFrameId;
        arena.Run(44); // three seconds are 46 frames
        Assert.False(data.isBreathingRecover);
        // Now 65 frames have passed since the hit, 19 more than the wait. That is time for one
        // portion of BreathingRecover but not for a second.
        arena.Run(4 + 17);
        Assert.Equal(heals ? 50 + data.BreathingRecover : 50, data.HPCur);
    }

    [Fact]
    public void Hurt_boxes_hang_on_the_bones_and_lead_to_their_owner()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.initDamageableBox();
        V3 head = player.getBodyTransform(HumanBone.Head).Position;
        // Starts 3 in front of the head and looks back along Z for 5, so it reaches the head box
        // and no other layer gets in the way.
        Assert.True(Physics.Ray(head + new V3(0, 0, 3), new V3(0, 0, -1), out Hit hit, 5, LayerHelper.GetHitDamageableLayerMask()));
        Assert.Equal(TagHelper.Head, hit.Collider.Node.Tag);
        Assert.Same(player, arena.Registry.GetCharacterByBody(hit.Collider.Node));
        Assert.NotEmpty(ExcelData.Character[101010000].Head);
    }

    [Fact]
    public void A_monster_steered_by_hand_keeps_its_camera_for_its_next_life()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        var pool = new MultiplePool("monsters");
        Monster monster = pool.get<Monster>("Wolf");
        monster.initData();
        monster.ctrlType = GameEnum.CtrlType.AiCtrl;
        Assert.Null(Node.Find("Wolf_Cam"));
        // Setting ctrlType does work: steering by hand makes the controller and its camera, which
        // AiCtrl did without.
        monster.ctrlType = GameEnum.CtrlType.JoyCtrl;
        Node camera = Node.Find("Wolf_Cam")!;
        Assert.IsType<JoyController>(monster.GetCtrl());
        monster.recycleSelfImm();
        Assert.False(camera.Active);
        Assert.Same(monster, pool.get<Monster>("Wolf"));
        // The camera was switched off with the monster, not destroyed, so it must be switched on
        // when the pool hands the monster out again.
        Assert.True(camera.Active);
    }

    [Fact]
    public void A_shield_breaks_by_shots_and_stands_while_it_only_loses_points()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        var shield = arena.Registry.ObjPool.get<Shield>("Shield");
        ShieldData data = shield.trans.Add<ShieldData>();
        data.init(shield);
        data.SetHp(20);
        data.Damage(20);
        // Damage takes the last point but leaves the shield standing; ProjectileDamage of the same
        // size puts it back into the pool.
        Assert.True(data.IsDead && !shield.isRecycleState);
        // Points are filled up again, so that the shot meets a shield that is not yet dead.
        data.SetHp(20);
        data.ProjectileDamage(20, default);
        Assert.True(shield.isRecycleState);
    }

    [Fact]
    public void A_purchase_on_its_way_is_let_alone_when_the_battle_ends()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Item gun = arena.Registry.CreatItemById(201101001)!;
        gun.GetLinkJudgePart().addLinker(BattlePool.get<LinKer_Time>(nameof(LinKer_Time)).initData(8, gun, default));
        // No frame has run since the link was added, so it is still waiting when the gun is
        // cleared away.
        arena.Registry.ClearAll();
        Assert.Null(gun.itemData);
    }
}
