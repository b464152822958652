/*
 * Checks what a command makes of a player who is in a given state, with a given action and
 * stamina. The single test forces the player into that starting point, proves that he got there,
 * sends one command through CmdPart and compares state and action at once. No frame runs after the
 * command, so its effect has to show when the call returns.
 */
using State = LastCamp.Game.GameEnum.CharState;

namespace LastCamp.Game.Tests.Players;

public class StateCommandTests
{
    /// <summary>
    /// Rows with the same start and different stamina mark the costs: a roll starts at 1000 and is
    /// refused at 999, a jump from Stand is refused at 99. A jump from Crouch only stands him up
    /// and works with 0.
    /// </summary>
    [Theory]
    [InlineData(State.Char_Idle, "Stand", 1000, "jump", State.Char_Idle, "Jump")]
    [InlineData(State.Char_Idle, "Stand", 99, "jump", State.Char_Idle, "Stand")]
    [InlineData(State.Char_Idle, "Jump", 1000, "jump", State.Char_Idle, "DoubleJump")]
    [InlineData(State.Char_Idle, "Jump", 50, "jump", State.Char_Idle, "Jump")]
    [InlineData(State.Char_Idle, "Sliding", 1000, "jump", State.Char_Idle, "Jump")]
    [InlineData(State.Char_Idle, "Stand", 1000, "roll", State.Char_Idle, "Roll")]
    [InlineData(State.Char_Idle, "Stand", 999, "roll", State.Char_Idle, "Stand")]
    [InlineData(State.Char_Idle, "Run", 1000, "crouch", State.Char_Crouch, "CrouchRun")]
    [InlineData(State.Char_Idle, "Jump", 1000, "crouch", State.Char_Idle, "Jump")]
    [InlineData(State.Char_Idle, "Dash", 1000, "crouch", State.Char_Idle, "Sliding")]
    [InlineData(State.Char_Idle, "Stand", 1000, "emote", State.Char_Idle, "Display")]
    [InlineData(State.Char_Crouch, "Crouch", 0, "jump", State.Char_Idle, "Stand")]
    [InlineData(State.Char_Crouch, "CrouchRun", 0, "crouch", State.Char_Idle, "Run")]
    [InlineData(State.Char_Crouch, "Crouch", 1000, "roll", State.Char_Idle, "Roll")]
    [InlineData(State.Char_Crouch, "Crouch", 1000, "emote", State.Char_Idle, "Display")]
    [InlineData(State.Char_Crouch, "CrouchWalk", 1000, "emote", State.Char_Crouch, "CrouchWalk")]
    [InlineData(State.Char_Crouch, "Crouch", 1000, "parachute", State.Char_Crouch, "Crouch")]
    [InlineData(State.Char_AirShip, "Stand", 1000, "jump", State.Char_AirShip, "Stand")]
    [InlineData(State.Char_AirShip, "Stand", 1000, "crouch", State.Char_AirShip, "Stand")]
    [InlineData(State.Char_Swoon, "Stand", 1000, "jump", State.Char_Swoon, "Stand")]
    [InlineData(State.Char_Ladder, "Ladder", 1000, "jump", State.Char_Idle, "Jump")]
    [InlineData(State.Char_Ladder, "Ladder", 0, "jump", State.Char_Ladder, "Ladder")]
    [InlineData(State.Char_Ladder, "BraceClimbUp", 1000, "jump", State.Char_Ladder, "BraceClimbUp")]
    [InlineData(State.Char_Swimming, "Stand", 1000, "jump", State.Char_Swimming, "Jump")]
    [InlineData(State.Char_Swimming, "Swimming", 1000, "jump", State.Char_Swimming, "Swimming")]
    [InlineData(State.Char_Swimming, "Swimming", 1000, "leave water", State.Char_Idle, "Stand")]
    [InlineData(State.Char_Swimming, "Swimming", 1000, "leave water for the air ship", State.Char_Swimming, "Swimming")]
    [InlineData(State.Char_Swimming, "Swimming", 1000, "wade", State.Char_Swimming, "Stand")]
    public void A_command_starts_what_the_state_makes_of_it(int state, string running, int stamina, string command, int newState, string started)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run();
        // The last argument false skips the question whether the state may be entered, which
        // Char_Swimming would answer with no here on dry ground.
        player.ChangeState(state, null, false);
        CharData data = player.charData;
        data.isDashing = running == "Dash";
        // Stamina is full while the starting action is set up, and the row's own amount follows
        // only after the check. Otherwise a row such as Jump with 50 might not reach its start.
        data.StaminaCur = 1000;
        if (data.currentBaseAction != running)
            player.GetSkillPart().doActionSkillByLabel(running, 0, false, default, 0, false);
        // Many rows expect that nothing changes, so a start that was missed must fail here and not
        // pass for a refused command.
        Assert.Equal((state, running), (player.GetCurStateID(), data.currentBaseAction));
        data.StaminaCur = stamina;

        CmdPart cmd = player.GetCmdPart();
        // A new command word needs its own case: an unknown one sends nothing, and rows that
        // expect no change would pass.
        switch (command)
        {
            case "jump": cmd.On_Jump(1); break;
            case "roll": cmd.On_KeyState(GameEnum.KeyInput.Roll, 0, 0); break;
            case "crouch": cmd.On_KeyState(GameEnum.KeyInput.Squat, 0, 0); break;
            case "emote": cmd.On_KeyState(GameEnum.KeyInput.DisplayAction, 1, 0); break;
            case "parachute": cmd.On_KeyState(GameEnum.KeyInput.Parachuting, 0, 0); break;
            // SyncState carries the wanted state as its value. From the water Char_Idle is
            // accepted, while Char_AirShip leaves him swimming.
            case "leave water": cmd.On_KeyState(GameEnum.KeyInput.SyncState, State.Char_Idle, 0); break;
            case "leave water for the air ship": cmd.On_KeyState(GameEnum.KeyInput.SyncState, State.Char_AirShip, 0); break;
            case "wade": cmd.On_KeyState(GameEnum.KeyInput.SyncAction, 2, 0); break;
        }
        Assert.Equal((newState, started), (player.GetCurStateID(), data.currentBaseAction));
        Assert.Empty(arena.Problems);
    }
}
