namespace LastCamp.Game.Tests.Actions;

public class TimelineRunTests
{
    /// <summary>Which frames' commands run at the start and on each of the following logic frames.</summary>
    [Theory]
    [InlineData(10, false, 1, 0, "0|-|1 2|3|4|5|6|7|8|9|10|10|10")]
    [InlineData(10, false, 1, -1, "0|-|1 2|3")]
    [InlineData(10, true, 1, 0, "0|-|1 2|3|4|5|6|7|8|9|-|0|1")]
    [InlineData(4, false, 0.5f, 0, "0|-|1|-|2|-|3|-|4|4")]
    [InlineData(0, true, 1, 0, "0|-|0|-|0")]
    public void Each_frame_runs_its_commands_when_it_is_reached(int frames, bool loop, float speed, int from, string expected)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        (CmdAction action, List<string> log) = Play("Swing", frames, loop);
        action.speed = speed;

        List<string> seen = [];
        for (int i = 0; i < expected.Split('|').Length; i++)
        {
            log.Clear();
            if (i == 0)
                action.Begin(from, default);
            else
                action.Update();
            seen.Add(log.Count == 0 ? "-" : string.Join(' ', log));
        }
        Assert.Equal(expected, string.Join('|', seen));
    }

    [Fact]
    public void A_jump_runs_its_own_frame_and_those_it_has_to_catch_up_with()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        (CmdAction action, List<string> log) = Play("Swing", 12, false);
        action.Begin(0, default);

        log.Clear();
        action.GotoFrame(10, default);
        action.GotoFrame(10, [4f]);
        action.GotoFrame(10, ["clip"]);
        Assert.Equal("10 4 5 6 7 8 9 10 10", string.Join(' ', log));
    }

    /// <summary>Frames that follow the one jumped to must not get lost, nor may a jump to itself go on for ever.</summary>
    [Fact]
    public void A_command_may_jump()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        (CmdAction action, List<string> log) = Play("Swing", 12, false);
        Recorder.On(action, log, 1, "jump", () => action.GotoFrame(6, default), once: true);
        action.Begin(0, default);
        for (int i = 0; i < 5; i++)
            action.Update();
        Assert.Equal("0 1 jump 6 2 7 8 9", string.Join(' ', log));

        Recorder.On(action, log, 10, "circle", () => action.GotoFrame(10, default));
        action.Update();
        Assert.Contains(stage.Errors, e => e.Contains("circle", StringComparison.Ordinal));
    }

    [Fact]
    public void Commands_last_run_once_and_undo()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Stage.Author("Loop", 3, loop: true, undoesAtEnd: true);
        var action = (CmdAction)ActionManager.instance.GetAction("Loop");
        List<string> log = [];
        Recorder.On(action, log, 0, "once", once: true);
        Recorder lasting = Recorder.On(action, log, 1, "lasts", lasts: 1);
        action.switchActionFunctions.Add(lasting);
        action.Begin(0, default);
        for (int i = 0; i < 8; i++)
            action.Update();
        // The step onto the last frame wraps without commands, and undoes what the pass has done.
        Assert.Equal("once lasts lasts:1 lasts:2 lasts undone lasts lasts:1 lasts:2 lasts undone", string.Join(' ', log));
    }

    [Fact]
    public void An_action_that_ends_itself_runs_no_further_command()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Stage.Author("Next", 5);
        var actor = new ActionObj();
        actor.initData();
        Stage.Author("First", 5);
        actor.doActionSkillByLabel("First", 0, false, default, 0);
        var first = (CmdAction)actor.currentBaseAction!;
        List<string> log = [];
        Recorder.On(first, log, 1, "a", () => actor.doActionSkillByLabel("Next", 0, false, default, 0));
        Recorder.On(first, log, 1, "b");
        Recorder.On(first, log, 2, "c");
        first.Update();
        first.Update();
        Assert.Equal("a", string.Join(' ', log));
        Assert.Equal("Next", actor.currentBaseAction!.poolname);
        Assert.Equal(1, BattlePool.getCount("First"));
    }

    /// <summary>An action that is running while its definition changes must not come back with the old one.</summary>
    [Fact]
    public void A_new_definition_reaches_the_next_start()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Stage.Author("Swing", 5);
        int id = ActionManager.instance.getActionID("Swing");
        ActionBase free = ActionManager.instance.GetAction("Swing");
        ActionBase running = ActionManager.instance.GetAction("Swing");
        free.recycleSelf();
        Stage.Author("Swing", 9);
        running.recycleSelf();
        Assert.Equal(9, ActionManager.instance.GetAction("Swing").totalFrame);
        Assert.Equal(9, ActionManager.instance.GetAction("Swing").totalFrame);
        Assert.Equal(id, ActionManager.instance.getActionID("Swing"));
    }

    static (CmdAction Action, List<string> Log) Play(string label, int frames, bool loop)
    {
        Stage.Author(label, frames, loop: loop);
        var action = (CmdAction)ActionManager.instance.GetAction(label);
        List<string> log = [];
        Recorder.Fill(action, log, frames);
        return (action, log);
    }
}
