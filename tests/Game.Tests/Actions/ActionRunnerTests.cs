namespace LastCamp.Game.Tests.Actions;

public class ActionRunnerTests
{
    [Theory]
    [InlineData(0, 3, 0, false, true)] // Normal actions give way to anything
    [InlineData(0, -1, 0, true, true)]
    [InlineData(1, 0, 0, false, true)]
    [InlineData(1, 1, 0, false, false)]
    [InlineData(1, 1, 1, false, false)]
    [InlineData(1, 1, 2, false, true)]
    [InlineData(2, 2, 2, false, false)]
    [InlineData(1, 2, 3, false, true)]
    [InlineData(1, 0, 3, true, false)] // whoever is held by a link finishes what he does
    [InlineData(1, -1, 3, false, false)]
    public void A_running_action_gives_way_by_kind_and_priority(int type, int limit, int priority, bool isLink, bool replaced)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        SkillPart runner = Stage.Spawn(1).GetSkillPart();
        Stage.Author("Running", 30, type: type, priority: limit);
        Stage.Author("Incoming", 30, priority: priority);
        Assert.True(Start(runner, "Running", check: false));
        runner._char!.charData.isLink = isLink;
        Assert.Equal(replaced, Start(runner, "Incoming"));
        Assert.Equal(replaced ? "Incoming" : "Running", runner.currentBaseAction!.poolname);
        Assert.Equal(runner.currentBaseAction.poolname, runner._char.charData.currentBaseAction);

        // Past the rule everything may start, and the label that runs may always start again.
        Assert.True(Start(runner, runner.currentBaseAction.poolname));
        Assert.True(Start(runner, "Running", check: false));
    }

    [Fact]
    public void The_upper_body_asks_before_it_repeats_itself()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        SkillPart runner = Stage.Spawn(1).GetSkillPart();
        Stage.Author("Wave", 30, layer: 1, priority: 2);
        Assert.True(Start(runner, "Wave", check: false));
        Assert.False(Start(runner, "Wave"));
        Assert.Equal("Wave", runner.currentUpAction!.poolname);
        runner.currentUpAction.cancelPriorityLimit = 0;
        Assert.True(Start(runner, "Wave"));
    }

    /// <summary>An old action sees where its layer goes, and what its undo starts there is not lost.</summary>
    [Fact]
    public void Starts_inside_starts_and_undos_leave_one_action()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        SkillPart runner = Stage.Spawn(1).GetSkillPart();
        foreach (string label in new[] { "First", "Second", "Third" })
            Stage.Author(label, 30, priority: 0);
        Start(runner, "First", check: false);
        var first = (CmdAction)runner.currentBaseAction!;
        string seen = "";
        Recorder.On(first, [], 20, "undo", undoes: () =>
        {
            seen = $"{runner.LastBaseActionName}>{runner.NextBaseActionName}";
            Start(runner, "Third");
        });

        Start(runner, "Second");
        Assert.Equal("First>Second", seen);
        Assert.Equal("Second", runner.currentBaseAction!.poolname);
        Assert.Equal("Second", runner.NextBaseActionName);
        Assert.Equal((1, 0, 1), (BattlePool.getCount("First"), BattlePool.getCount("Second"), BattlePool.getCount("Third")));

        Recorder.On((CmdAction)runner.currentBaseAction, [], 3, "go", () => Start(runner, "Third"));
        runner.currentBaseAction.Begin(3, default);
        Assert.Equal("Third", runner.currentBaseAction!.poolname);
        Assert.Equal((1, 1, 0), (BattlePool.getCount("First"), BattlePool.getCount("Second"), BattlePool.getCount("Third")));
    }

    /// <summary>A mistake in two timelines costs a line in the log, not the whole server.</summary>
    [Fact]
    public void Timelines_that_start_each_other_are_stopped()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        SkillPart runner = Stage.Spawn(1).GetSkillPart();
        foreach ((string label, string next) in new[] { ("Ping", "Pong"), ("Pong", "Ping") })
        {
            Stage.Author(label, 30, $"""
                <E time="0" eventName="ToAction" isDuration="false"><string name="actionName" value="{next}"/><int name="startFrame" value="0"/>
                <int name="previousFrame" value="-1"/><bool name="chkCancelLv" value="false"/><int name="skillId" value="0"/></E>
                """);
        }
        Assert.True(Start(runner, "Ping"));
        Assert.Contains("circle", Assert.Single(stage.Errors), StringComparison.Ordinal);
        Assert.NotNull(runner.currentBaseAction);
    }

    /// <summary>How far the action gets on each frame after a hit: frozen, then slow, then as usual.</summary>
    [Theory]
    [InlineData(3, 0, "0 0 0 1 1")]
    [InlineData(2, 2, "0 0 0.5 1 1")]
    [InlineData(2, 4, "0 0 0.25 0.177 0.487 1 1")]
    [InlineData(0, 0, "1 1")]
    [InlineData(2, -2, "0 0 1 1")]
    public void A_hit_stops_time_for_a_moment(int frozen, int slow, string expected)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        SkillPart runner = Stage.Spawn(1).GetSkillPart();
        Stage.Author("Swing", 60);
        Start(runner, "Swing", check: false);
        runner.SynUpdate();
        runner.OnHitStopFrame(frozen, slow, 0, 0, 0, true);
        List<string> steps = [];
        foreach (string _1 in expected.Split(' '))
        {
            float before = runner.currentBaseAction!.currentFrame;
            runner.SynUpdate();
            steps.Add(MathF.Round(runner.currentBaseAction.currentFrame - before, 3).ToString(System.Globalization.CultureInfo.InvariantCulture));
        }
        Assert.Equal(expected, string.Join(' ', steps));
        Assert.Equal(1, runner._char!.charData.PlaySpeed);
    }

    [Fact]
    public void A_second_shorter_stop_keeps_the_longer_count()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        SkillPart runner = Stage.Spawn(1).GetSkillPart();
        runner.OnHitStopFrame(8, 0, 0, 0, 0, true);
        runner.OnHitStopFrame(1, 2, 0, 0, 0, true);
        Assert.Equal((8, 2, 0.5f), (runner.hitStopFrame, runner.hitSlowFrame, runner.hitSlowSpeed));
        runner.stopFrameOver(true, true);
        Assert.Equal((0, false), (runner.hitStopFrame, runner.currentBaseAction?.isPaused() ?? false));
    }

    static bool Start(SkillPart runner, string label, bool check = true) => runner.doActionSkillByLabel(label, 0, check, default, 0, false);
}
