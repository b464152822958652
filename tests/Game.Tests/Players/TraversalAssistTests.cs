/*
 * Checks how a player takes to ladders, walls and water without a command for it. Each test joins
 * a player at (100, 0, 100) through Join, places a box with Block and lets frames run. State,
 * action or position then tell whether the surroundings were noticed. The ladder tests also tag
 * the box and build the scene's quad tree once the ladder stands; walls and water do without that.
 */
using LastCamp.Game.Tests.Moves;
using State = LastCamp.Game.GameEnum.CharState;

namespace LastCamp.Game.Tests.Players;

public class TraversalAssistTests
{
    /// <summary>Hands and feet must reach the ladder, and the climber look at it.</summary>
    [Theory]
    [InlineData(0, 6, 0, State.Char_Ladder)]
    [InlineData(0, 6, 24, State.Char_Ladder)]
    [InlineData(0, 6, 26, State.Char_Idle)]
    [InlineData(0, 6, 180, State.Char_Idle)]
    [InlineData(0, 0.6f, 0, State.Char_Idle)]
    [InlineData(1.2f, 6, 0, State.Char_Idle)]
    public void Ladders_within_reach_are_taken_hold_of(float from, float to, float yaw, int state)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        // The ladder's face is 0.4 m ahead of a player with yaw 0. It is taken at 24 degrees and
        // refused at 26, and also refused when it ends at 0.6 m or starts at 1.2 m.
        Block(ELayer.Ladder, new V3(99.5f, from, 100.4f), new V3(100.5f, to, 100.6f)).Tag = TagHelper.Ladder;
        GameSceneManager.Instance!.initSceneBuildQuadTree(0, 0, 1000, 1000);
        player.trans.Euler = new V3(0, yaw, 0);
        arena.Run(2);
        Assert.Equal(state, player.GetCurStateID());
    }

    [Fact]
    public void A_refused_ladder_does_not_bar_the_next()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        Block(ELayer.Ladder, new V3(99.5f, 0, 100.4f), new V3(100.5f, 6, 100.6f)).Tag = TagHelper.Ladder;
        GameSceneManager.Instance!.initSceneBuildQuadTree(0, 0, 1000, 1000);
        string running = player.charData.currentBaseAction;
        player.charData.currentBaseAction = "Parachuting"; // takes no hold of anything
        arena.Run(3);
        Assert.Equal(State.Char_Idle, player.GetCurStateID());
        // The same ladder, refused for three frames, must be taken within two once the action
        // allows it, so a refusal may not be remembered.
        player.charData.currentBaseAction = running;
        arena.Run(2);
        Assert.Equal(State.Char_Ladder, player.GetCurStateID());
    }

    /// <summary>A wall straight ahead is run up at the top of a jump, once until the next landing. Early jumps off it are ignored.</summary>
    [Fact]
    public void Walls_are_run_up_out_of_a_jump()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        Block(ELayer.Terrain, new V3(90, 0, 103), new V3(110, 30, 104));
        player.charData.isCanWallRun = true;
        player.Push(new V3(0, 0, 1));
        arena.Run(8);
        player.GetCmdPart().On_Jump(1);
        Assert.Equal("Jump:3 WallRun:5", arena.Watch(player, 8));
        // After 5 frames on the wall this jump is ignored, and the run goes on for 6 more. The
        // same command at 11 frames is obeyed.
        player.GetCmdPart().On_Jump(1);
        Assert.Equal("WallRun:6", arena.Watch(player, 6));
        player.GetCmdPart().On_Jump(1);
        // The pattern leaves no room for a second WallRun, though he is still pushed towards the
        // wall.
        Assert.Matches("^Jump:[0-9]+ Run:[0-9]+$", arena.Watch(player, 40));
    }

    [Theory]
    [InlineData(4, "Swimming")]
    [InlineData(1, "Stand")]
    public void Deep_water_is_swum_in_and_shallow_water_waded_through(float surface, string action)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        Block(ELayer.Water, new V3(90, surface, 90), new V3(110, surface + 0.01f, 110));
        arena.Run(40);
        CharData data = player.charData;
        Assert.Equal((State.Char_Swimming, action), (player.GetCurStateID(), data.currentBaseAction));
        // A swimmer floats with three quarters of his body height under the surface, while a wader
        // keeps his feet on the ground at 0. Both are in Char_Swimming and differ only in their
        // action.
        Assert.Equal(action == "Stand" ? 0 : surface - 0.75f * data.BodyHeight, player.trans.Position.Y, 0.02f);

        // The water ends at 110, so this is dry ground, and two frames must be enough to leave the
        // swimming state.
        player.trans.Position = new V3(120, 0, 120);
        arena.Run(2);
        Assert.Equal((State.Char_Idle, "Stand"), (player.GetCurStateID(), data.currentBaseAction));
    }

    static Player Join(Arena arena)
    {
        Player made = arena.Join(new V3(100, 0, 100));
        ObjManager.setMyPlayer(made);
        return made;
    }

    /// <summary>
    /// Takes two opposite corners, while the node wants the centre and the collider the full size:
    /// z 100.4 to 100.6 becomes centre 100.5 and size 0.2.
    /// </summary>
    static Node Block(ELayer layer, V3 min, V3 max)
    {
        var node = new Node(layer.ToString()) { Layer = (int)layer, Position = (min + max) / 2 };
        node.Add<BoxCollider>().Size = max - min;
        return node;
    }
}
