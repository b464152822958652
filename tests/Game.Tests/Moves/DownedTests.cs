namespace LastCamp.Game.Tests.Moves;

public class DownedTests
{
    static (Player Helper, Player Downed) GoDown(Arena arena)
    {
        Player helper = arena.Join(new V3(100, 0, 100)), downed = arena.Join(new V3(100, 0, 101.5f));
        arena.Run(3);
        downed.charData.serverDead = GameEnum.CharDeadState.NearDead;
        downed.ChangeState(GameEnum.CharState.Char_NearDeath, null, true);
        arena.Run(3);
        return (helper, downed);
    }

    /// <summary>Slides and falls turn the body to where they go. The player's wish to face forward stands again once he is up.</summary>
    [Fact]
    public void Who_is_knocked_down_in_a_slide_faces_forward_afterwards()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        LocalCache.SetInt("setting_1306", 1);
        player.charData.initInputSetting();
        arena.Run(3);
        var faces = new List<bool> { player.charData.LockedForwardMove };
        player.Start("Sliding");
        faces.Add(player.charData.LockedForwardMove);
        foreach (int state in (int[])[GameEnum.CharState.Char_NearDeath, GameEnum.CharState.Char_Idle])
        {
            player.ChangeState(state, null, true);
            faces.Add(player.charData.LockedForwardMove);
        }
        Assert.Equal([true, false, false, true], faces);
    }

    [Fact]
    public void The_downed_crawl_with_the_stick()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        (Player _, Player downed) = GoDown(arena);
        Assert.Equal("Jidao", downed.GetAniBasePart().curAniName);
        downed.Push(new V3(1, 0, 0));
        Assert.Equal("NearDeathMove:15", arena.Watch(downed, 15));
        Assert.Equal(1.5, downed.nodeTrans.Position.X - 100, 0.02);
        downed.LetGo();
        Assert.Equal(("NearDeath", "Jidao_Idle"), (downed.Base(), downed.GetAniBasePart().curAniName));
    }

    [Theory]
    [InlineData(5, 76)]
    [InlineData(0.06f, 1)]
    [InlineData(0, 1)]
    public void A_revive_takes_its_time(float seconds, int frames)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        (Player helper, Player downed) = GoDown(arena);
        helper.Key(GameEnum.KeyInput.Rescue, downed.charData.PvpId);
        helper.charData.LiftSeconds = seconds;
        if (frames > 1)
            Assert.Equal($"Rescue:{frames - 1}", arena.Watch(helper, frames - 1));
        Assert.Equal(("Rescue", "BeRescued"), (helper.Base(), downed.Base()));
        arena.Run();
        Assert.Equal(("Stand", "Stand"), (helper.Base(), downed.Base()));
        Assert.Equal((GameEnum.CharDeadState.Live, 30), (downed.charData.serverDead, downed.charData.HPCur));
    }

    /// <summary>He slid on past his mate on his knees, and the revive broke off.</summary>
    [Fact]
    public void Whoever_runs_up_to_a_mate_kneels_where_he_asks_to()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        (Player helper, Player downed) = GoDown(arena);
        helper.Push(new V3(0, 0, 1));
        arena.Run(3);
        V3 at = helper.nodeTrans.Position;
        helper.Key(GameEnum.KeyInput.Rescue, downed.charData.PvpId);
        helper.LetGo();
        Assert.Equal("Rescue:30", arena.Watch(helper, 30));
        Assert.Equal(0, SimMath.Distance(at, helper.nodeTrans.Position), 0.01);
    }

    [Fact]
    public void Whoever_is_helped_on_another_device_is_left_when_the_battle_says_so()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        (Player helper, Player downed) = GoDown(arena);
        helper.Key(GameEnum.KeyInput.Rescue, downed.charData.PvpId);
        arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        // He runs off on his own device, ahead of all others.
        helper.GetCmdPart().Do_Joy_Move(0, new V3(1, 0, 0), false, false, 90, false);
        arena.Registry.RunFrame();
        Assert.Equal(("Run", "BeRescued"), (helper.Base(), downed.Base()));
        downed.GetCmdPart().Do_KeyState(GameEnum.KeyInput.LeaveDowned, helper.charData.PvpId, 0, 0);
        Assert.Equal("NearDeath", downed.Base());
    }

    /// <summary>He had run off there before it heard that he kneels. So he knelt on, slid over the map at the pace of his run, and was thrown back 137 m.</summary>
    [Fact]
    public void Whoever_has_left_his_mate_for_all_others_gets_up_on_his_own_device()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        (Player helper, Player downed) = GoDown(arena);
        helper.Key(GameEnum.KeyInput.Rescue, downed.charData.PvpId);
        Assert.Equal(("Rescue", "BeRescued"), (helper.Base(), downed.Base()));
        arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        downed.GetCmdPart().Do_KeyState(GameEnum.KeyInput.LeaveDowned, helper.charData.PvpId, 0, 0);
        Assert.Equal(("Stand", "NearDeath"), (helper.Base(), downed.Base()));
    }

    [Fact]
    public void Nobody_kneels_in_the_air()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        (Player helper, Player downed) = GoDown(arena);
        helper.Start("Jump");
        arena.Run(2);
        helper.Key(GameEnum.KeyInput.Rescue, downed.charData.PvpId);
        arena.Run(2);
        Assert.Equal(("Jump", "NearDeath"), (helper.Base(), downed.Base()));
    }

    /// <summary>On his own device the helper is ahead: there he may climb or reel by the time the others see him kneel.</summary>
    [Fact]
    public void Whoever_is_helped_is_so_on_all_devices_whatever_his_helper_does_by_then()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        (Player helper, Player downed) = GoDown(arena);
        arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        helper.ChangeState(GameEnum.CharState.Char_Hurt, null, true);
        helper.GetCmdPart().Do_KeyState(GameEnum.KeyInput.Rescue, downed.charData.PvpId, 0, 0);
        Assert.Equal((GameEnum.CharState.Char_Hurt, "BeRescued"), (helper.GetCurStateID(), downed.Base()));
    }

    [Theory]
    [InlineData("crawls away", "Stand", "NearDeathMove")]
    [InlineData("is gone as the time ends", "Stand", "NearDeath")]
    [InlineData("helper runs off", "Run", "NearDeath")]
    [InlineData("got up in between", "Stand", "Stand")]
    [InlineData("was killed", "Stand", "Dead")]
    public void A_revive_breaks(string how, string helperDoes, string downedDoes)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        (Player helper, Player downed) = GoDown(arena);
        helper.Key(GameEnum.KeyInput.Rescue, downed.charData.PvpId);
        arena.Run(5);
        downed.charData.SetHp(55);
        switch (how)
        {
            case "crawls away":
                downed.Push(new V3(0, 0, 1));
                arena.Run(15);
                break;
            case "is gone as the time ends":
                downed.nodeTrans.Position += new V3(0, 0, 5);
                helper.charData.LiftSeconds = 0;
                break;
            case "helper runs off":
                helper.Push(new V3(1, 0, 0));
                break;
            case "got up in between":
                downed.charData.serverDead = GameEnum.CharDeadState.Live;
                downed.ChangeState(GameEnum.CharState.Char_Idle, null, true);
                break;
            default:
                downed.ChangeState(GameEnum.CharState.Char_Dead, null, true);
                EventCenter.sendForNative(SystemEvent.CHARACTER_ON_KILLED, new KillInfo { victimPvpId = downed.charData.PvpId });
                break;
        }
        arena.Run();
        Assert.Equal((helperDoes, downedDoes), (helper.Base(), downed.Base()));
        Assert.Equal(55, downed.charData.HPCur);
        Assert.Equal((0, 0f, false), (helper.charData.LiftedPvpId, helper.charData.LiftSeconds, helper.charData.unEquipWeapon));
    }
}
