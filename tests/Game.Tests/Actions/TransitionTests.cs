namespace LastCamp.Game.Tests.Actions;

public class TransitionTests
{
    const string ToNext = """<string name="actionName" value="Next"/><int name="startFrame" value="0"/><int name="previousFrame" value="-1"/><bool name="chkCancelLv" value="true"/><int name="skillId" value="0"/>""";

    /// <summary>0.5 s are 8 logic frames: whichever comes first starts the label, and only once.</summary>
    [Theory]
    [InlineData(3, 7, 1, 3)]
    [InlineData(3, 7, 0, 8)] // another value of the key
    [InlineData(3, 6, 1, 8)] // another key
    [InlineData(99, 7, 1, 8)]
    public void A_key_or_the_end_of_its_time_leads_on(int pressedOn, int key, int value, int startedOn)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Player player = Stage.Spawn(1);
        Stage.Author("Next", 40, priority: 0);
        Stage.Author("Wait", 60, $"""
            <E time="0" eventName="ChkKeyInputToAction" isDuration="false"><int name="keyState" value="7"/><int name="keyDownUp" value="1"/>{ToNext}<float name="maxTimeToAcion" value="0.5"/></E>
            """);
        player.GetSkillPart().doActionSkillByLabel("Wait", 0, false, default, 0, false);
        var key1 = new CmdEvt_KeyState { keyType = key, value1 = value };
        int started = -1;
        for (int frame = 0; frame < 20; frame++)
        {
            if (frame == pressedOn)
                player.GetEvent().send(CharEvent.On_KeyState, key1);
            player.GetLinkJudgePart().LateUpdate();
            if (started < 0 && player.charData.currentBaseAction == "Next")
                started = frame;
            ObjManager.CurrRenderFrameId++;
        }
        Assert.Equal(startedOn, started);

        // The command has let go of the player, whose next keys belong to somebody else.
        player.GetSkillPart().doActionSkillByLabel("Stand", 0, false, default, 0, false);
        player.GetEvent().send(CharEvent.On_KeyState, new CmdEvt_KeyState { keyType = 7, value1 = 1 });
        Assert.Equal("Stand", player.charData.currentBaseAction);
        Assert.True(stage.Errors.Count == 0, string.Join("\n", stage.Errors));
    }

    [Theory]
    [InlineData(false, false, false, "Stand")]
    [InlineData(false, true, true, "Stand")]
    [InlineData(true, false, false, "Run")]
    [InlineData(true, true, false, "Dash")]
    [InlineData(true, true, true, "Walk")]
    public void A_timeline_ends_in_the_gait_that_the_stick_asks_for(bool held, bool dashes, bool aims, string label)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Player player = Stage.Spawn(1);
        Stage.Author("Swing", 2, """<E time="0.13" eventName="ToActionChkDirPos" isDuration="false"/>""");
        SkillPart runner = player.GetSkillPart();
        runner.doActionSkillByLabel("Swing", 0, false, default, 0, false);
        CharData data = player.charData;
        data.dirPos = held ? new V3(0, 0, 1) : default;
        data.isDashing = dashes;
        data.aimState = aims ? GameEnum.AimState.Aiming : GameEnum.AimState.Null;
        runner.SynUpdate();
        Assert.Equal("Swing", data.currentBaseAction);
        runner.SynUpdate();
        Assert.Equal(label, runner.LastBaseActionName == "Swing" ? data.currentBaseAction : runner.LastBaseActionName);
    }

    /// <summary>Two programs with the same table draw alike, so that they choose alike.</summary>
    [Fact]
    public void Chance_is_the_same_for_everybody()
    {
        string[] seen = new string[2];
        for (int peer = 0; peer < 2; peer++)
        {
            using var stage = new Stage();
            using Peer.Scope _ = stage.Enter();
            RandomSeed.inst.Init(4711, 100);
            RandomSeed.inst.InitAllSeedIndex(0);
            Player player = Stage.Spawn(5);
            Stage.Author("Next", 9, priority: 0);
            Stage.Author("Dice", 9, $"""<E time="0" eventName="ToActionRandom" isDuration="false">{ToNext}<float name="randomRate" value="0.5"/></E>""", type: 0);
            for (int i = 0; i < 16; i++)
            {
                player.GetSkillPart().doActionSkillByLabel("Dice", 0, false, default, 0, false);
                seen[peer] += player.charData.currentBaseAction[0];
            }
        }
        Assert.Equal(seen[0], seen[1]);
        Assert.Contains('N', seen[0]);
        Assert.Contains('D', seen[0]);
    }

    /// <summary>The player stands at (10, 0, 0), looks along +x, and has a target at (10, 0, 6).</summary>
    [Theory]
    [InlineData(0, 0, 0, true, "12 1 0")]
    [InlineData(0, 1, 0, true, "10 1 2")]
    [InlineData(0, 2, 0, true, "10 1 2")]
    [InlineData(0, 9, 0, true, "10 0 0")]
    [InlineData(5, 9, 0, true, "10 0 6")]
    [InlineData(5, 9, 4, true, "10 0 4")]
    [InlineData(5, 9, 4, false, "14 0 0")]
    [InlineData(6, 9, 0, true, "1 2 3")]
    public void A_timeline_chooses_its_point(int from, int offsetBy, float reach, bool hasTarget, string expected)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Player player = Stage.Spawn(1, new V3(10, 0, 0), camp: 1);
        player.nodeTrans.Forward = new V3(1, 0, 0);
        if (hasTarget)
            player.FocusTarget = Stage.Spawn(2, new V3(10, 0, 6), camp: 2);
        player.GetSkillPart().targetPos = new V3(1, 2, 3);
        Stage.Author("Aim", 9, $"""
            <E time="0" eventName="GetAFC_Pos" isDuration="false"><float name="maxDic" value="{reach}"/><int name="posType" value="{from}"/>
            <bool name="needGroundPos" value="false"/><int name="offsetDirType" value="{offsetBy}"/><bool name="needYDir" value="false"/>
            <vector3 name="offset" x="0" y="1" z="2"/><vector3 name="randomOffset" x="0" y="0" z="0"/></E>
            """);
        player.GetSkillPart().doActionSkillByLabel("Aim", 0, false, default, 0, false);
        V3 p = player.charData.AFC_Pos;
        Assert.Equal(expected, $"{MathF.Round(p.X, 3)} {MathF.Round(p.Y, 3)} {MathF.Round(p.Z, 3)}");
    }

    /// <summary>He runs along +z and looks along +x, where a wall stands at 16.</summary>
    [Theory]
    [InlineData(28, "15.5 0 0")]
    [InlineData(4, "14 0 0")]
    public void What_is_meant_for_the_ground_goes_where_the_player_looks_and_not_behind_walls(float reach, string expected)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Player player = Stage.Spawn(1, new V3(10, 0, 0));
        player.charData.dirPos = new V3(0, 0, 1);
        player.cameraCtrl.Node.Position = new V3(10, 1.6f, 0);
        player.cameraCtrl.Node.Forward = new V3(1, 0, 0);
        Box(new V3(10, -1, 0), new V3(100, 2, 100));
        Box(new V3(17, 0, 0), new V3(2, 20, 100));
        Stage.Author("Aim", 9, $"""
            <E time="0" eventName="GetAFC_Pos" isDuration="false"><float name="maxDic" value="{reach}"/><int name="posType" value="5"/>
            <bool name="needGroundPos" value="true"/><int name="offsetDirType" value="0"/><bool name="needYDir" value="false"/>
            <vector3 name="offset" x="0" y="0" z="0"/><vector3 name="randomOffset" x="0" y="0" z="0"/></E>
            """);
        player.GetSkillPart().doActionSkillByLabel("Aim", 0, false, default, 0, false);
        V3 p = player.charData.AFC_Pos;
        Assert.Equal(expected, $"{MathF.Round(p.X, 2)} {MathF.Round(p.Y, 2)} {MathF.Round(p.Z, 2)}");

        static void Box(V3 at, V3 size) => new Node("ground") { Layer = (int)ELayer.Terrain, Position = at }.Add<BoxCollider>().Size = size;
    }

    /// <summary>Buttons come back after the time, after a second run without a restore between, and after an undo.</summary>
    [Fact]
    public void Hidden_buttons_come_back()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Player player = Stage.Spawn(1);
        SkillPart runner = player.GetSkillPart();
        Stage.Author("Hide", 20, """
            <E time="0" eventName="HideHudBtn" isDuration="true" length="0.2"><bool name="hideAimBtn" value="true"/><bool name="hideCgWeaponBtn" value="true"/>
            <bool name="hideReloadBtn" value="true"/><bool name="hideWeaponBtn" value="true"/></E>
            """, priority: 0);
        for (int run = 0; run < 2; run++)
        {
            runner.doActionSkillByLabel("Hide", 0, false, default, 0, false);
            Assert.True(player.charData.hideWeaponBtn);
            if (run == 0)
                runner.doActionSkillByLabel("Stand", 0, false, default, 0, false);
        }
        for (int i = 0; i < 5; i++)
            runner.SynUpdate();
        Assert.False(player.charData.hideWeaponBtn || player.charData.hideAimBtn || player.charData.hideReloadBtn || player.charData.hideCgWeaponBtn);
    }
}
