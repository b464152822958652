using LastCamp.Game.Bots;

namespace LastCamp.Game.Tests.Bots;

/// <summary>Trees written as content, stepped thought by thought. What runs is read from the mind's own account.</summary>
public sealed class TreeTests
{
    [Fact]
    public void An_urgent_branch_breaks_off_a_later_one_and_others_wait_their_turn()
    {
        using var stage = new BotStage("""
            {"variables":{"alarm":0,"late":0},"root":{"Selector":{
              "alarm!":[{"SharedBoolChk_AI":{"sharedBool":"alarm"}},{"Wait":{"seconds":9}}],
              "late":[{"SharedBoolChk_AI":{"sharedBool":"late"}},{"Wait":{"seconds":9}}],
              "work":{"Wait":{"seconds":9}}}}}
            """);
        using Peer.Scope _ = stage.Enter();
        stage.Think();
        Assert.Equal("work/Wait", stage.Mind.Doing);
        stage.Mind.Variables[1] = 1;
        stage.Think();
        Assert.Equal("work/Wait", stage.Mind.Doing);
        stage.Mind.Variables[0] = 1;
        stage.Think();
        Assert.Equal("alarm/Wait", stage.Mind.Doing);
    }

    [Fact]
    public void A_stopped_tree_begins_at_its_root_and_a_paused_one_goes_on()
    {
        using var stage = new BotStage("""{"variables":{"times":0},"root":[{"Remember":{"variable":"times","value":1}},{"Wait":{"seconds":0.5}},{"Wait":{"seconds":9}}]}""");
        using Peer.Scope _ = stage.Enter();
        int id = stage.Bot.charData.PvpId;
        stage.Think(6);
        stage.Mind.Variables[0] = 0;
        AIManager.Instance.PausedAI(id);
        stage.Think();
        AIManager.Instance.ResumeAI(id);
        stage.Think();
        Assert.Equal(0, stage.Mind.Variables[0]);
        AIManager.Instance.StopAI(id);
        stage.Think();
        Assert.Equal("", stage.Mind.Doing);
        AIManager.Instance.StartAI(stage.Bot);
        Assert.Equal(1, stage.Mind.Variables[0]);
    }

    [Theory]
    [InlineData("""{"root":"Fly_AI"}""", "there is no task 'Fly_AI'")]
    [InlineData("""{"root":{"Wait":{"minutes":1}}}""", "Wait has no setting 'minutes'")]
    [InlineData("""{"root":{"LowHpChk_AI":{"lowHP":"fear"}}}""", "the tree has no variable 'fear'")]
    [InlineData("""{"root":{"ChangeState_AI":{"State":"Dancing"}}}""", "this is no AIState")]
    [InlineData("""{"root":"@rest"}""", "there is no part 'rest'")]
    [InlineData("""{"parts":{"a":["@a"]},"root":"@a"}""", "part 'a' contains itself")]
    public void Faults_of_an_author_are_told_with_their_place(string tree, string fault)
    {
        using var stage = new BotStage(tree, mayFail: true);
        using Peer.Scope _ = stage.Enter();
        Assert.Contains(stage.Problems, p => p.Contains("(1): ") && p.Contains(fault));
    }

    [Fact]
    public void Whoever_comes_back_to_the_same_place_at_once_wants_something_else()
    {
        using var stage = new BotStage("""{"root":{"Selector":{"wish":["NewHere",{"Wait":{"seconds":0.3}}],"else":{"Wait":{"seconds":1}}}}}""");
        using Peer.Scope _ = stage.Enter();
        Assert.Equal("wish/Wait else/Wait", Wishes());
        Assert.Equal("else/Wait", Wishes());
        stage.Bot.trans.Position += new V3(8, 0, 0);
        Assert.Contains("wish/Wait", Wishes());

        string Wishes()
        {
            List<string> done = [stage.Mind.Doing];
            for (int i = 0; i < 16; i++)
            {
                stage.Think();
                done.Add(stage.Mind.Doing);
            }
            return string.Join(' ', done.Where(static d => d != "").Distinct());
        }
    }

    [Fact]
    public void A_parapet_keeps_no_bot_on_a_tower()
    {
        const float Height = 6, Half = 1.6f;
        using var stage = new BotStage("""{"root":["KAZhuAction_AI",{"Wait":{"seconds":0.3}}]}""");
        using Peer.Scope _ = stage.Enter();
        Add(new V3(0, -0.1f, 0), new V3(2 * Half, 0.2f, 2 * Half));
        for (int side = -1; side <= 1; side += 2)
        {
            Add(new V3(side * Half, 0.45f, 0), new V3(0.06f, 0.9f, 2 * Half));
            Add(new V3(0, 0.45f, side * Half), new V3(2 * Half, 0.9f, 0.06f));
        }
        stage.Bot.GetCmdPart().On_Put(new V3(500, Height, 500));
        for (int i = 0; i < 300 && stage.Bot.trans.Position.Y > Height / 2; i++)
        {
            if (i % 4 == 0)
                stage.Think();
            stage.Arena.Run();
        }
        Assert.InRange(stage.Bot.trans.Position.Y, -1, Height / 2);

        static void Add(V3 center, V3 size) =>
            new Node("deck") { Layer = (int)ELayer.Terrain, Position = new V3(500, Height, 500) + center }.Add<BoxCollider>().Size = size;
    }

    [Fact]
    public void Bots_think_in_turns_and_a_new_battle_begins_with_the_usual_ones()
    {
        using var stage = new BotStage("""{"root":{"Wait":{"seconds":99}}}""");
        using Peer.Scope _ = stage.Enter();
        AIManager.Instance.reSetUpdateGroupCount(5);
        Assert.Equal(5 * stage.Arena.Settings.fixDeltaTime, AIManager.AIfixDeltaTime);
        AIManager.Instance.ClearAllAI();
        Assert.Equal((4, 0), (AIManager.AI_UPDATE_FRAME_GAP, AIManager.Instance.AIList.Count));
        Assert.False(AIManager.Instance.ContainAI(stage.Bot.charData.PvpId));
    }
}
