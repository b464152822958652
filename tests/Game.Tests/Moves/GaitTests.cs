namespace LastCamp.Game.Tests.Moves;

public class GaitTests
{
    static V3 East => new(1, 0, 0);

    [Fact]
    public void A_direction_ends_the_way_to_a_point()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(2);
        player.MoveToTargetPoint(new V3(100, 0, 120), isDashing: false, findPath: false, fullPathFind: false, findPathAddEndPoint: false);
        arena.Run(5);
        V3 turn = player.nodeTrans.Position;
        player.Push(East);
        arena.Run(15);
        Assert.InRange(player.nodeTrans.Position.X - turn.X, 2, 6);
        Assert.InRange(player.nodeTrans.Position.Z - turn.Z, 0, 1);
    }

    [Theory]
    [InlineData("Stand", "", "push", "Run")]
    [InlineData("Stand", "", "dash", "Dash")]
    [InlineData("Stand", "aims", "push", "Walk")]
    [InlineData("Stand", "aims", "dash", "Walk")]
    [InlineData("Run", "", "dash", "Dash")]
    [InlineData("Run", "strikes", "dash", "Run")]
    [InlineData("Run", "", "let go", "Stand")]
    [InlineData("Dash", "", "push", "Run")]
    [InlineData("Dash", "", "let go", "Stand")]
    [InlineData("Walk", "aims", "let go", "Stand")]
    [InlineData("Walk", "", "wait", "Run")]
    [InlineData("Crouch", "crouches", "push", "CrouchRun")]
    [InlineData("Crouch", "crouches", "dash", "Dash")]
    [InlineData("Crouch", "crouches aims", "push", "CrouchWalk")]
    [InlineData("CrouchRun", "crouches", "dash", "Dash")]
    [InlineData("CrouchRun", "crouches", "let go", "Crouch")]
    [InlineData("CrouchWalk", "crouches", "wait", "CrouchRun")]
    [InlineData("CrouchWalk", "crouches aims", "wait", "CrouchWalk")]
    [InlineData("CrouchWalk", "crouches aims", "let go", "Crouch")]
    public void The_stick_and_the_hands_choose_the_gait(string from, string how, string stick, string to)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(2);
        if (how.Contains("crouches"))
            player.Key(GameEnum.KeyInput.Squat);
        if (how.Contains("aims"))
        {
            player.charData.aimState = GameEnum.AimState.Aiming;
            player.charData.currentUpLayerAction = "Aiming";
        }
        if (how.Contains("strikes"))
            player.charData.currentUpLayerAction = "UpAttack";
        player.Start(from);
        switch (stick)
        {
            case "push" or "dash":
                player.Push(East, stick == "dash");
                break;
            case "let go":
                player.LetGo();
                break;
            default:
                player.GetSkillPart().SynUpdate();
                break;
        }
        Assert.Equal(to, player.Base());
        Assert.Equal(to == "Dash" || !how.Contains("crouches") ? GameEnum.CharState.Char_Idle : GameEnum.CharState.Char_Crouch, player.GetCurStateID());
    }

    [Fact]
    public void The_push_that_starts_a_run_also_steers_it()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(2);
        player.Push(East);
        arena.Run(15);
        V3 way = player.nodeTrans.Position - new V3(100, 0, 100);
        Assert.Equal(4, way.X, 0.01);
        Assert.Equal(0, way.Z);
    }

    [Fact]
    public void A_paid_dash_slows_down_without_stamina_and_is_fast_again_with_half_of_it()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        CharData data = player.charData;
        (data.needCostDash, data.StaminaMax, data.StaminaCur, data.StamCost_Dash, data.StaminaRecover) = (true, 100, 21, 100, 20);
        arena.Run(2);
        player.Push(East, dash: true);

        // 7 points a frame: three frames are paid, the fourth is not.
        arena.Run(3);
        Assert.Equal((0, 7f), (data.StaminaCur, player.moveSpeed));
        arena.Run();
        Assert.Equal((0, 4f, "Dash"), (data.StaminaCur, player.moveSpeed, player.Base()));

        // 20 points a second.
        arena.Run(44);
        Assert.Equal(4f, player.moveSpeed);
        arena.Run(4);
        Assert.Equal(7f, player.moveSpeed);
    }

    [Fact]
    public void A_roll_goes_its_way_whatever_the_stick_does()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(2);
        float height = player.characterController.Height;
        player.Start("Roll");
        arena.Run(2);
        player.Push(East);
        Assert.Equal(height / 2, player.characterController.Height, 0.1);
        Assert.Equal("Roll:5 Run:3", arena.Watch(player, 8));
        Assert.Equal(height, player.characterController.Height, 0.01);
        Assert.Equal(12 * 0.06666f * 8, player.nodeTrans.Position.Z - 100, 0.9);
    }

    [Theory]
    [InlineData(GameEnum.KeyInput.Roll, "Roll")]
    [InlineData(GameEnum.KeyInput.Squat, "Sliding")]
    public void Nobody_dodges_on_and_on_without_getting_out_of_breath(int key, string dodge)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.charData.StamCost_Roll = player.charData.StamCost_Sliding = 350;
        arena.Run(2);
        player.Push(East, dash: true);
        int frames = 0;
        for (int i = 0; i < 150; i++)
        {
            if (player.Base() != dodge && player.GetCurStateID() == GameEnum.CharState.Char_Idle && player.charData.StaminaCur >= 350)
                player.Key(key);
            arena.Run();
            frames += player.Base() == dodge ? 1 : 0;
        }
        Assert.InRange(frames, 15, 75);
    }

    [Theory]
    [InlineData(0, "Sliding:14")]
    [InlineData(-15, "Sliding:7")]
    [InlineData(15, "Sliding:20")]
    public void A_slide_is_short_uphill_and_long_downhill(float slope, string expected)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Acting.Block(new V3(100, 50, 100), new V3(20, 1, 80), new V3(slope, 0, 0));
        Player player = arena.Join(new V3(100, 50.6f, 100));
        arena.Run(10);
        player.Start("Sliding");
        Assert.StartsWith(expected, arena.Watch(player, 20));
    }

    [Fact]
    public void A_slide_over_an_edge_becomes_a_fall()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Acting.Block(new V3(100, 50, 100), new V3(20, 1, 20));
        Player player = arena.Join(new V3(100, 50.5f, 108));
        arena.Run(10);
        player.Start("Sliding");
        Assert.Matches("^Sliding:[0-9]+ Jump:", arena.Watch(player, 20));
        Assert.True(player.charData.isFallAction);
    }
}
