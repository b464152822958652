namespace LastCamp.Game.Tests.Moves;

public class TraversalTests
{
    static V3 North => new(0, 0, 1);

    static Player Join(Arena arena, V3 at)
    {
        Player player = arena.Join(at);
        arena.Run(5);
        return player;
    }

    [Fact]
    public void A_swimmer_floats_through_all_three_strokes_and_falls_only_when_the_water_ends()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new V3(100, 0, 100));
        player.GiveGun();
        MovePart mover = player.GetMovePart();
        float surface = 8 + 0.75f * player.charData.BodyHeight;
        Node water = new Node("water") { Layer = (int)ELayer.Water, Position = new V3(100, surface, 100) };
        water.Add<BoxCollider>().Size = new V3(50, 0.01f, 50);
        arena.Run(2);
        Assert.Equal((8f, false), (player.Height(), mover.useGravityPower));

        player.Push(new V3(1, 0, 0));
        Assert.Equal(("SwimmingMove", true), (player.Base(), player.charData.unEquipWeapon));
        arena.Run(10);
        Assert.Equal((8f, false), (player.Height(), mover.useGravityPower));
        Assert.Equal(4 * 0.95f * 0.65f * 10 * 0.06666f, player.nodeTrans.Position.X - 100, 0.05);

        player.Start("DropItem");
        player.Start("SwimmingSlowMove");
        Assert.Equal(("SwimmingSlowMove", false), (player.Base(), mover.useGravityPower));
        arena.Run(3);
        Assert.Equal("SwimmingMove", player.Base());
        player.LetGo();
        Assert.Equal(("Swimming", false, false), (player.Base(), player.charData.unEquipWeapon, mover.useGravityPower));
        water.DestroyNow();
        player.Start("Stand");
        Assert.True(mover.useGravityPower);
        Assert.Matches("Jump:[0-9]+ Stand:", arena.Watch(player, 40));
    }

    /// <summary>He sank out of sight once, and the blow came to nothing.</summary>
    [Theory]
    [InlineData(false, "Swimming")]
    [InlineData(true, "SwimmingSlowMove")]
    public void A_swimmer_strikes_with_his_arms_and_stays_afloat(bool moves, string legs)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        Player player = Join(arena, new V3(100, 0, 100));
        player.charData.SpecialWeaponId = 102010001;
        player.EquipSpecialWeapon(900);
        player.weaponSystem.UseWeaponPos(WeaponSystem.MeleePos);
        Player victim = arena.Join(new V3(100, 0, 102), camp: 2);
        new Node("water") { Layer = (int)ELayer.Water, Position = new V3(100, 8, 100) }.Add<BoxCollider>().Size = new V3(50, 0.01f, 50);
        arena.Run(15);
        (float afloat, int health) = (player.Height(), victim.charData.HPCur);
        if (moves)
            player.Push(North * 0.1f);
        arena.Run(2);
        player.GetCmdPart().On_Attack(1, 0);
        for (int frame = 0; frame < 7; frame++)
        {
            arena.Run();
            Assert.Equal((legs, "UpAttack", false, afloat), (player.Base(), player.Up(), player.charData.unEquipWeapon, player.Height()));
        }
        Assert.InRange(victim.charData.HPCur, 1, health - 20);
        player.GetCmdPart().On_Attack(0, 0);
        arena.Run(10);
        Assert.Equal((moves ? "SwimmingMove" : "Swimming", "UpIdle", afloat), (player.Base(), player.Up(), player.Height()));
    }

    [Fact]
    public void Who_wades_into_deep_water_with_his_hands_full_floats_too()
    {
        const float Surface = 5, Fall = 20;
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        V3 down = SimMath.Euler(Fall, 0, 0) * North, up = SimMath.Euler(Fall, 0, 0) * V3.UnitY;
        Acting.Block(new V3(100, 6, 100) + down * 8 - up / 2, new V3(10, 1, 24), new V3(Fall, 0, 0));
        Player player = Join(arena, new V3(100, 6, 100));
        player.GiveGun();
        new Node("water") { Layer = (int)ELayer.Water, Position = new V3(100, Surface, 110) }.Add<BoxCollider>().Size = new V3(50, 0.01f, 50);
        player.GetCmdPart().On_Aimming(1);
        player.Push(North);
        float floats = Surface - 0.75f * player.charData.BodyHeight;
        for (int i = 0; i < 15 * 8; i++)
        {
            arena.Run();
            Assert.InRange(player.Height(), floats - 0.2f, 6.1f);
        }
        Assert.Equal("SwimmingSlowMove", player.Base());
    }

    [Fact]
    public void A_ladder_is_climbed_held_and_left_over_the_top()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Acting.Block(new V3(100, 3, 106), new V3(10, 6, 10));
        Player player = Join(arena, new V3(100, 0, 100));
        player.GetCmdPart().On_Char_Ladder(new V3(100, 0, 100.6f), 0, 6);
        Assert.Equal("Ladder:4", arena.Watch(player, 4));
        player.Push(North);
        Assert.Equal("LadderMove:6", arena.Watch(player, 6));
        float height = player.Height();
        Assert.Equal(4 * 6 * 0.06666f, height, 0.01);
        player.LetGo();
        Assert.Equal("Ladder:10", arena.Watch(player, 10));
        Assert.Equal(height, player.Height());
        player.Push(North);
        Assert.Matches("^LadderMove:[0-9]+ BraceClimbUp:1[67] Run:", arena.Watch(player, 30));
        Assert.Equal((6f, GameEnum.CharState.Char_Idle, true), (MathF.Round(player.Height()), player.GetCurStateID(), player.characterController.Collides));
    }

    /// <summary>He ran on the spot before it, with empty hands, until he jumped.</summary>
    [Theory]
    [InlineData("Roll")]
    [InlineData("Sliding")]
    [InlineData("Grappling")]
    public void Whoever_comes_to_a_ladder_faster_than_he_runs_climbs_it(string how)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new V3(100, 0, 100));
        player.Push(North, dash: true);
        player.charData.HookPoint = new V3(100, 1, 120);
        player.ActAnyway(how);
        player.GetCmdPart().On_Char_Ladder(new V3(100, 0, 100.6f), 0, 9);
        Assert.Equal("LadderMove:6", arena.Watch(player, 6));
    }

    [Fact]
    public void Climbing_down_ends_on_the_ground()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new V3(100, 0, 100));
        player.nodeTrans.Position = new V3(100, 2, 100);
        player.GetCmdPart().On_Char_Ladder(new V3(100, 2, 100), 0, 9);
        arena.Run(3);
        player.Push(-North);
        Assert.Matches("^LadderMove:[0-9]+ Run:", arena.Watch(player, 12));
        Assert.Equal((0f, true), (MathF.Round(player.Height()), player.GetMovePart().useGravityPower));
    }

    [Theory]
    [InlineData("to its end", "^WallRun:1[01] Jump:")]
    [InlineData("under a ceiling", "^WallRun:1 Jump:")]
    [InlineData("letting go", "^WallRun:5 Jump:")]
    [InlineData("out of breath", "^WallRun:12 (Stand:[0-9]+ )?Jump:")]
    [InlineData("while a skill is given back", "^WallRun:4 WallRun:")]
    public void A_wall_is_run_up(string how, string expected)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        float height = how == "to its end" ? 6 : 20;
        Acting.Block(new V3(100, height / 2, 101.5f), new V3(20, height, 1));
        Player player = Join(arena, new V3(100, 0, 100));
        player.nodeTrans.Position = new V3(100, 1, 100);
        player.charData.StamCost_WallRun = 90;
        player.charData.StaminaCur = how == "out of breath" ? 20 : 1000;
        if (how == "under a ceiling")
            Acting.Block(new V3(100, 4, 100), new V3(5, 1, 2));
        player.Push(North);
        player.GetCmdPart().On_Char_WallRun(North, new V3(100, 1, 100), 0);
        string seen = "";
        if (how == "letting go")
        {
            seen = arena.Watch(player, 5) + " ";
            player.LetGo();
        }
        else if (how.EndsWith("back"))
        {
            seen = arena.Watch(player, 4) + " ";
            player.GetCmdPart().On_NeverBegun(GameEnum.KeyInput.Skill_1, player.GetSkillPart().ActiveSkill = new Skill(player, 0));
        }
        Assert.Matches(expected, seen + arena.Watch(player, 20));
    }

    [Theory]
    [InlineData(15, false, "Jump", 5.7f)]
    [InlineData(28, false, "Jump", 10.6f)]
    [InlineData(15, true, "Stand", 0)]
    [InlineData(40, false, "none", 0)]
    public void The_hook_pulls_to_what_it_catches_and_leaps_by_the_way_pulled(float far, bool fighter, string ends, float power)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new V3(100, 0, 100));
        // The hook holds just below the top, so that nothing is in the way of the head.
        float top = 1.8f + 0.15f * far;
        Acting.Block(new V3(100, top / 2, 100.5f + far), new V3(20, top, 1));
        int hooks = player.charData.GrappleCount;
        player.GrapplingUse(false);
        Assert.Equal("UseGrapple", player.Up());
        arena.Run(3);
        player.GrapplingReceive(new V3(100, 1.5f, 100), new V3(0, 0.15f, 1));
        player.charData.HookHoldsFighter = fighter;
        player.GrapplingBegin();

        string seen = "";
        float leap = 0;
        for (int i = 0; i < 45 && !seen.EndsWith("Grappling " + ends); i++)
        {
            arena.Run();
            if (!seen.EndsWith(player.Base()))
                seen += " " + player.Base();
            if (player.Base() == "Jump")
                leap = player.GetMovePart().upPow;
        }
        Assert.Equal(ends == "none" ? " Stand" : " Stand Grappling " + ends, seen);
        Assert.Equal(power, leap, 0.1);
        Assert.Equal(ends == "none" ? hooks : hooks - 1, player.charData.GrappleCount);
        arena.Run();
        Assert.Equal("UpIdle", player.Up());
    }

    /// <summary>The jump ends while the hook flies.</summary>
    [Fact]
    public void A_hook_thrown_just_before_the_landing_pulls()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new V3(100, 0, 100));
        Acting.Block(new V3(100, 3, 125), new V3(60, 6, 1));
        player.GetCmdPart().On_Jump(1);
        arena.Run(3);
        player.GrapplingUse(false);
        while (player.GetMovePart().VelocityY > 0 || player.trans.Position.Y > 0.7f)
            arena.Run();
        player.GrapplingReceive(player.trans.Position + new V3(0, 1.5f, 0), new V3(0, 0.05f, 1));
        player.GrapplingBegin();
        Assert.Matches("^Stand:[0-9]+ Grappling:", arena.Watch(player, 12));
    }

    /// <summary>On his own device the hook has caught nothing, and he walks about there. Others saw him hang on it until the end of the battle.</summary>
    [Fact]
    public void A_pull_that_leads_nowhere_ends()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new V3(100, 0, 100));
        player.charData.HookPoint = new V3(100, 10, 120);
        player.Start("Grappling");
        for (int frame = 0; frame < 60; frame++)
        {
            player.nodeTrans.Position = new V3(100, 1, 100);
            arena.Run();
        }
        Assert.NotEqual("Grappling", player.Base());
    }

    [Fact]
    public void A_hook_let_go_while_reeling_frees_the_hands_and_one_thrown_in_a_slide_pulls()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new V3(100, 0, 100));
        Acting.Block(new V3(100, 3, 115), new V3(60, 6, 1));
        player.GrapplingUse(false);
        arena.Run(3);
        player.ChangeState(GameEnum.CharState.Char_Freeze, null, false);
        player.GrapplingBegin();
        arena.Run();
        Assert.Equal(("UpIdle", false), (player.Up(), player.charData.HookLetGo));

        player.ChangeState(GameEnum.CharState.Char_Idle, null, false);
        arena.Run(3);
        player.GrapplingUse(false);
        arena.Run(3);
        player.Start("Sliding");
        player.GrapplingReceive(new V3(100, 1.5f, 100), new V3(0, 0.15f, 1));
        player.GrapplingBegin();
        Assert.Matches("^Sliding:[0-9]+ Grappling:", arena.Watch(player, 10));
    }

    [Fact]
    public void Who_is_thrown_out_of_a_running_jump_stands_still_afterwards()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new V3(100, 0, 100));
        player.Push(North);
        player.GetCmdPart().On_Jump(1);
        arena.Run(3);
        Assert.Equal(("Jump", true), (player.Base(), player.charData.isMoving));
        player.Start("Hurt");
        player.LetGo();
        arena.Run(60);
        Assert.Equal(("Stand", false), (player.Base(), player.charData.isMoving));
    }

    [Fact]
    public void The_parachute_opens_above_ground_closes_over_a_drop_and_lands()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Acting.Block(new V3(100, 40, 100), new V3(20, 80, 30));
        Player player = Join(arena, new V3(100, 230, 45));
        player.Key(GameEnum.KeyInput.Parachuting);
        var seen = new List<string>();
        bool open = false;
        for (int i = 0; i < 400 && player.Base() == "Parachuting"; i++)
        {
            arena.Run();
            if (player.charData.isParachuteMode == open)
                continue;
            open = !open;
            seen.Add(open ? "opens" : "closes");
        }
        Assert.Equal("opens closes opens closes", string.Join(" ", seen));
        Assert.Equal("Jump", player.Base());
        Assert.Equal((true, false), (player.GetMovePart().useGravityPower, player.charData.unEquipWeapon));
        Assert.InRange(player.Height(), 0.5f, 4);
        Assert.Matches("^Jump:[0-9]+ Stand:", arena.Watch(player, 30));
        Assert.False(player.StopSyncRot);
    }
}
