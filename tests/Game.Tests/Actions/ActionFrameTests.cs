namespace LastCamp.Game.Tests.Actions;

public class ActionFrameTests
{
    sealed class Plain : ActionBase;

    [Theory]
    [InlineData(10, false, 0.5f, 0, 19, 9.5f, 9, false)]
    [InlineData(10, false, 0.5f, 0, 20, 10, 10, true)]
    [InlineData(10, false, 1, 0, 99, 10, 10, true)]
    [InlineData(10, true, 0.7f, 9, 2, 0, 0, false)] // 9.7 wraps to exactly 0, not 0.4
    [InlineData(0, false, 1, 5, 3, 5, 5, true)]
    public void Frames_count_up_to_the_end(int total, bool loop, float speed, int from, int updates, float frame, int whole, bool finished)
    {
        var action = new Plain { totalFrame = total, isLoop = loop, speed = speed };
        action.Begin(from, default);
        for (int i = 0; i < updates; i++)
            action.Update();
        Assert.Equal((frame, whole, finished), (action.currentFrame, action.currentFrameInt, action.isFinish()));
    }

    /// <summary>Pools of programs that joined at other times hold other actions; all must start alike.</summary>
    [Fact]
    public void An_action_out_of_the_pool_starts_like_a_new_one()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Stage.Author("Strike", 20, skill: 2003);
        ActionBase used = ActionManager.instance.GetAction("Strike");
        used.skillActionId = 9;
        used.isCostStaminaAction = true;
        used.Begin(12, default);
        used.cancelPriorityLimit = 0;
        used.Paused();
        used.recycleSelf();

        ActionBase again = ActionManager.instance.GetAction("Strike"), fresh = ActionManager.instance.GetAction("Strike");
        Assert.Same(used, again);
        Assert.Equal(State(fresh), State(again));
        Assert.Equal(2003, again.skillActionId);
        again.Begin(0, default);
        fresh.Begin(0, default);
        Assert.Equal(State(fresh), State(again));
    }

    static (int, bool, float, int, int, int, bool) State(ActionBase a) =>
        (a.skillActionId, a.isCostStaminaAction, a.currentFrame, a.currentFrameInt, a.lastFrameInt, a.cancelPriorityLimit, a.isPaused());
}
