namespace LastCamp.Game.Tests.Actions;

public class ActionRegistryTests
{
    [Fact]
    public void All_programs_number_labels_alike_whatever_the_order_of_loading()
    {
        foreach (string[] order in new[] { new[] { "Alpha", "Beta", "alpha" }, ["alpha", "Beta", "Alpha"] })
        {
            using var stage = new Stage();
            using Peer.Scope _ = stage.Enter();
            foreach (string label in order)
                Stage.Author(label, 5);
            Stage.Author("Skill_Frost", 5, skill: 2002);
            ActionManager all = ActionManager.instance;
            Assert.Equal((2, 1000, 1006, 1007, 1008, 1009, 2002), (all.getActionID("Stand"), all.getActionID("Null"), all.getActionID("CmdAction"),
                all.getActionID("Alpha"), all.getActionID("Beta"), all.getActionID("alpha"), all.getActionID("Skill_Frost")));
            Assert.Equal("Beta", all.getActionLabelById(1008));
            Assert.Empty(stage.Errors);
        }
    }

    [Fact]
    public void An_unknown_label_is_named_and_stands()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Assert.Equal("Stand", ActionManager.instance.GetAction("Nonsense").poolname);
        Assert.Equal("Null", ActionManager.instance.getActionLabelById(77));
        Assert.Equal(2, stage.Errors.Count);
        Assert.Contains("Nonsense", stage.Errors[0], StringComparison.Ordinal);
    }

    [Theory]
    [InlineData(0, false, false, false, "Hurt")]
    [InlineData(0, false, false, true, "HurtUp")]
    [InlineData(6, false, false, false, "HurtUp")]
    [InlineData(0, true, false, false, "HurtUp")]
    [InlineData(6, true, true, true, "HurtLie")]
    public void A_body_reacts_to_the_hit_and_to_how_it_is(float throwsUp, bool knocksDown, bool lies, bool flies, string label)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Assert.Equal(label, ActionManager.instance.getBearAction(new HitBox_Serializable { powerY = throwsUp, knockDown = knocksDown }, lies, flies));
    }
}
