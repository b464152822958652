using LastCamp.Game.Tests.Moves;
using ProtoNet;

namespace LastCamp.Game.Tests.Buffs;

/// <summary>The twelve skills of the six characters, used by their buttons against a dummy, with the shipped tables and timelines.</summary>
public sealed class CharacterSkillTests : IDisposable
{
    const int Rook = 101010000, Lark = 101020000, Moss = 101030000, Ember = 101040000, Flint = 101050000, Wren = 101060000;
    const int Active = GameEnum.KeyInput.Skill_1, Ultimate = GameEnum.KeyInput.Skill_2;
    const int FrostBuff = 108106002;

    readonly Arena arena = new();
    Player hero = null!, dummy = null!;

    public void Dispose() => arena.Dispose();

    /// <summary>The hero looks at the dummy, six metres away; the ultimate skill has loaded.</summary>
    Peer.Scope Meet(int charId)
    {
        Peer.Scope scope = arena.Enter();
        arena.LoadAuthored();
        dummy = arena.Join(new V3(100, 0, 106), camp: 2, yaw: 180);
        hero = arena.Registry.CreatPlayerByCharId(charId, null, GameEnum.CtrlType.NetCtrl, -1, true)!;
        hero.charData.camp = 1;
        hero.trans.Position = new V3(100, 0, 100);
        hero.BeBronOnGrond();
        hero.charData.AngerCur = hero.charData.AngerMax;
        hero.charData.BreathingRecover = dummy.charData.BreathingRecover = 0;
        arena.Run(160);
        return scope;
    }

    void Use(int key, int frames)
    {
        hero.Key(key, 1);
        arena.Run(frames);
    }

    /// <summary>Hit points that a shot of this skill costs, fired from eye height.</summary>
    int Shoot(Player from, Player to)
    {
        int before = to.charData.HPCur;
        var bullet = (Bullet)arena.Registry.CreatObjBaseByEffectId(5, null, GameEnum.ObjType.Bullet, false, false);
        bullet.skillActionId = 3104;
        bullet.attackPvpID = from.charData.PvpId;
        bullet.setOwner(from, 60);
        V3 eye = from.trans.Position + new V3(0, 1.3f, 0), way = to.trans.Position - from.trans.Position;
        bullet.nodeTrans.Position = eye;
        bullet.ShowGameObj();
        bullet.moveToFirePoint(eye, way);
        arena.Run(4);
        int lost = before - to.charData.HPCur;
        // Back on one's feet.
        arena.Run(30);
        return lost;
    }

    [Fact]
    public void Barrier_takes_shots_in_its_owners_place_until_its_time_is_up()
    {
        using Peer.Scope _ = Meet(Rook);
        Assert.Equal(51, Shoot(dummy, hero));
        Use(Active, 8);
        Assert.Equal(0, Shoot(dummy, hero));
        Assert.InRange(arena.Registry.ObjPool.getOnList().OfType<Shield>().Single().shieldData!.curShield, 1, 299);
        arena.Run(15 * 12);
        Assert.Equal(51, Shoot(dummy, hero));
    }

    [Fact]
    public void Barrier_stands_before_whoever_looks_not_where_he_last_ran()
    {
        using Peer.Scope _ = Meet(Rook);
        hero.charData.cameraAngleH = hero.nodeTrans.Euler.Y + 90;
        Use(Active, 8);
        Node shield = arena.Registry.ObjPool.getOnList().OfType<Shield>().Single().nodeTrans;
        Assert.Equal(0, SimMath.DeltaAngle(shield.Euler.Y, hero.charData.cameraAngleH), 0.01f);
    }

    [Fact]
    public void Bulwark_halves_what_weapons_do()
    {
        using Peer.Scope _ = Meet(Rook);
        Use(Ultimate, 8);
        Assert.Equal(26, Shoot(dummy, hero));
        arena.Run(15 * 8);
        Assert.Equal(51, Shoot(dummy, hero));
    }

    [Fact]
    public void A_skill_gets_its_user_up_with_his_legs_but_a_trigger_let_go_leaves_him_down()
    {
        using Peer.Scope _ = Meet(Rook);
        hero.Key(GameEnum.KeyInput.Squat);
        arena.Run(2);
        Use(Ultimate, 2);
        Assert.Equal((GameEnum.CharState.Char_Idle, "Stand"), (hero.GetCurStateID(), hero.Base()));

        arena.Run(30);
        hero.EquipSpecialWeapon(-1);
        hero.weaponSystem.UseWeaponPos(WeaponSystem.MeleePos);
        hero.Key(GameEnum.KeyInput.Squat);
        arena.Run(2);
        hero.GetCmdPart().On_Attack(0, 0);
        arena.Run();
        Assert.Equal((GameEnum.CharState.Char_Crouch, "Crouch"), (hero.GetCurStateID(), hero.Base()));
    }

    [Fact]
    public void Hook_pulls_to_what_it_catches_and_is_free_when_it_catches_nothing()
    {
        using Peer.Scope _ = Meet(Lark);
        dummy.trans.Position = new V3(200, 0, 200);
        Skill hook = hero.GetSkillPart().ActiveSkill!;
        Use(Active, 30);
        Assert.Equal((false, false, 0f), (hook.isActiving, hook.isCDing, hook.liftTime));

        Acting.Block(new V3(100, 5, 120), new V3(10, 10, 1));
        Use(Active, 30);
        Assert.InRange(hero.trans.Position.Z, 110, 120);
        Assert.True(hook.isCDing && hook.liftTime > 10);
    }

    [Fact]
    public void Hook_comes_back_when_its_user_is_thrown_off_his_feet_first()
    {
        using Peer.Scope _ = Meet(Lark);
        Skill hook = hero.GetSkillPart().ActiveSkill!;
        Use(Active, 1);
        Assert.True(hook.isActiving);
        hero.doActionSkillByLabel("UpIdle", 0, false, default, 0);
        hero.ChangeState(GameEnum.CharState.Char_Freeze, null, false);
        arena.Run(20);
        Assert.Equal((false, true), (hook.isActiving, hook.chkCanUseSKill()));
    }

    [Fact]
    public void A_hook_from_the_bag_does_not_take_the_place_of_the_skills()
    {
        using Peer.Scope _ = Meet(Lark);
        dummy.trans.Position = new V3(200, 0, 200);
        Acting.Block(new V3(100, 5, 120), new V3(10, 10, 1));
        (Skill hook, int found) = (hero.GetSkillPart().ActiveSkill!, hero.charData.GrappleCount);
        Use(Active, 2);
        hero.GrapplingUse(isSkill: false);
        arena.Run(30);
        Assert.Equal((false, true, found), (hook.isActiving, hook.isCDing, hero.charData.GrappleCount));
    }

    [Fact]
    public void Updraft_jumps_higher_for_ten_seconds()
    {
        using Peer.Scope _ = Meet(Lark);
        float usual = Apex();
        Use(Ultimate, 15);
        Assert.True(Apex() > usual * 1.5f);
        arena.Run(150);
        Assert.Equal(usual, Apex(), 0.01f);

        float Apex()
        {
            hero.GetCmdPart().On_Jump(1);
            float highest = 0;
            for (int i = 0; i < 40; i++)
            {
                arena.Run();
                highest = MathF.Max(highest, hero.Height());
            }
            return highest;
        }
    }

    [Theory]
    [InlineData(Active, 8, 60, 5, 5)]
    [InlineData(Active, 130, 100, 40, 5)]
    [InlineData(Ultimate, 12, 100, 50, 12)]
    public void Healing_fields_help_their_own_side_within_reach(int key, int frames, int hp, int shield, float reach)
    {
        using Peer.Scope _ = Meet(Moss);
        Player mate = arena.Join(new V3(100 - reach, 0, 100)), far = arena.Join(new V3(100 - reach - 5, 0, 100));
        Player[] all = [hero, mate, far, dummy];
        foreach (Player player in all)
        {
            player.charData.SetHp(50, 100);
            player.charData.SetShield(0, 50);
            player.charData.BreathingRecover = 0;
        }
        Use(key, frames);
        Assert.Equal([(hp, shield), (hp, shield), (50, 0), (50, 0)], all.Select(p => (p.charData.HPCur, p.charData.ShieldCur)));
    }

    [Fact]
    public void Fireball_hits_and_bursts_and_comes_twice_before_it_must_load()
    {
        using Peer.Scope _ = Meet(Ember);
        dummy.charData.SetHp(400, 400);
        Player near = arena.Join(new V3(103, 0, 106), camp: 2);
        near.charData.SetHp(400, 400);
        Use(Active, 12);
        Assert.Equal((325, 345), (dummy.charData.HPCur, near.charData.HPCur));
        arena.Run(10);
        Assert.True(hero.GetSkillPart().ActiveSkill!.chkCanUseSKill());
        Use(Active, 25);
        Assert.False(hero.GetSkillPart().ActiveSkill!.chkCanUseSKill());
        arena.Run(15 * 11);
        Assert.True(hero.GetSkillPart().ActiveSkill!.chkCanUseSKill());
    }

    [Fact]
    public void Sky_strike_falls_on_the_enemy_in_view_and_keeps_its_points_apart()
    {
        using Peer.Scope _ = Meet(Ember);
        dummy.charData.SetHp(4000, 4000);
        dummy.trans.Position = new V3(101, 0, 114);
        arena.Run();
        var points = new List<V3>();
        hero.Key(Ultimate, 1);
        for (int i = 0; i < 150; i++)
        {
            arena.Run();
            foreach (ObjBase made in arena.Registry.ObjPool.getOnList())
            {
                if (made is OnGroundAreaMissile && !points.Contains(made.nodeTrans.Position))
                    points.Add(made.nodeTrans.Position);
            }
        }
        Assert.Equal(9, points.Count);
        Assert.All(points, p => Assert.InRange(SimMath.Distance(p, new V3(101, 0, 114)), 0, 7));
        // The last ones may find no room.
        List<V3> first = points[..7];
        Assert.All(first, a => Assert.All(first, b => Assert.True(a == b || SimMath.Distance(a, b) >= 3)));
        Assert.InRange(dummy.charData.HPCur, 0, 3999);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void Pulse_marks_enemies_for_who_watches_its_side(int watchedCamp, bool marked)
    {
        using Peer.Scope _ = Meet(Flint);
        CameraManager.Instance!.target = arena.Join(new V3(150, 0, 150), camp: watchedCamp);
        Use(Active, 5);
        Assert.Equal(marked, dummy.GetBuffPart().chkHasBuff(108105002));
        CameraManager.Instance.FocusPlayer(arena.Join(new V3(150, 0, 155), camp: 2));
        Assert.False(dummy.GetBuffPart().chkHasBuff(108105002));
    }

    [Fact]
    public void Deadeye_turns_the_view_to_enemies_and_adds_a_quarter_to_gun_damage()
    {
        using Peer.Scope _ = Meet(Flint);
        hero.GiveGun();
        hero.cameraCtrl.SetHV(5, 0);
        Use(Ultimate, 10);
        Assert.Same(dummy, hero.FocusTarget);
        Assert.Equal(2500, hero.charData.GetGunAddRate(GameEnum.Weapon_GunType.AR));
        arena.Run(15 * 8);
        Assert.Null(hero.FocusTarget);
        Assert.Equal(0, hero.charData.GetGunAddRate(GameEnum.Weapon_GunType.AR));
    }

    [Fact]
    public void Veil_hides_until_its_user_fires()
    {
        using Peer.Scope _ = Meet(Wren);
        Use(Active, 5);
        Assert.True(hero.charData.isHideBody);
        Assert.Equal(11500, hero.charData.movePoint);
        hero.GetCmdPart().On_Attack(1, 0);
        arena.Run();
        Assert.Equal((false, 10000), (hero.charData.isHideBody, hero.charData.movePoint));
    }

    [Fact]
    public void Frost_holds_enemies_around_for_two_seconds()
    {
        using Peer.Scope _ = Meet(Wren);
        Use(Ultimate, 10);
        Assert.Equal(GameEnum.CharState.Char_Freeze, dummy.GetCurStateID());
        dummy.Push(new V3(1, 0, 0));
        arena.Run(10);
        Assert.Equal(100, dummy.trans.Position.X, 0.01f);
        arena.Run(20);
        Assert.Equal(GameEnum.CharState.Char_Idle, dummy.GetCurStateID());
        dummy.Push(new V3(1, 0, 0));
        arena.Run(10);
        Assert.True(dummy.trans.Position.X > 101);
    }

    [Fact]
    public void A_changed_program_hits_nobody_with_skills_that_it_has_not_used()
    {
        const int Frost = 2007, Fireball = 3004, SkyBolt = 3105, FireballBurst = 3104;
        using Peer.Scope _ = Meet(Wren);
        dummy.trans.Position = new V3(150, 0, 150);
        dummy.charData.SetHp(4000, 4000);
        arena.Run();
        Tell(new BattleCmdMsg { CmdType = SynCmdType.SkillHit, Value3 = Frost });
        Assert.Equal(GameEnum.CharState.Char_Idle, dummy.GetCurStateID());
        for (int i = 0; i < 10; i++)
            Tell(new BattleCmdMsg { CmdType = SynCmdType.BulletBoomHit, Value1 = Fireball });
        Assert.Equal(4000, dummy.charData.HPCur);
        // Whom one reaches, and where something falls from the sky, is the server's to say.
        Assert.False(IsHonest(new BattleCmdMsg { CmdType = SynCmdType.SkillHit, Value3 = FireballBurst }));
        Assert.False(IsHonest(new BattleCmdMsg { CmdType = SynCmdType.BulletBoomHit, Value1 = SkyBolt }));
        Use(Ultimate, 10);
        Tell(new BattleCmdMsg { CmdType = SynCmdType.SkillHit, Value3 = Frost });
        Assert.Equal(GameEnum.CharState.Char_Idle, dummy.GetCurStateID()); // too far away
        dummy.trans.Position = new V3(100, 0, 106);
        Tell(new BattleCmdMsg { CmdType = SynCmdType.SkillHit, Value3 = Frost });
        Assert.Equal(GameEnum.CharState.Char_Freeze, dummy.GetCurStateID());

        bool IsHonest(BattleCmdMsg said) => ClientCommands.IsHonest(new CharBattleCmdList { CmdList = { said } }, hero.charData.PvpId);

        void Tell(BattleCmdMsg hit)
        {
            V3 chest = dummy.getBodyTransform(HumanBone.Chest).Position * 1000;
            (hit.Value4, hit.Value5, hit.Value6, hit.SerValue1) = (dummy.charData.PvpId, (int)chest.X, (int)chest.Y, (int)chest.Z);
            hero.GetCmdPart().Do(hit);
        }
    }

    [Fact]
    public void Who_is_frozen_while_he_staggers_thaws_on_his_feet()
    {
        using Peer.Scope _ = Meet(Wren);
        dummy.charData.hurtActionLabel = GameSettings.Instance.DeadHitData;
        dummy.ChangeState(GameEnum.CharState.Char_Hurt, null, false);
        Buff frost = dummy.GetBuffPart().addBuff(FrostBuff, hero.charData.PvpId, 0)!;
        Assert.Equal(GameEnum.CharState.Char_Freeze, dummy.GetCurStateID());
        frost.Finish();
        Assert.Equal(GameEnum.CharState.Char_Idle, dummy.GetCurStateID());
    }

    [Theory]
    [InlineData(Rook)]
    [InlineData(Lark)]
    [InlineData(Moss)]
    [InlineData(Ember)]
    [InlineData(Flint)]
    [InlineData(Wren)]
    public void A_battle_may_end_in_the_middle_of_the_skills(int fighter)
    {
        using Peer.Scope _ = Meet(fighter);
        Use(Active, 20);
        Use(Ultimate, 10);
        ObjManager.Instance.ClearAll();
        Assert.Empty(ObjManager.Instance.playerOnList);
    }
}
