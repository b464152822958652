/*
 * Checks the change of states at two levels. The first test takes a real player through pairs of
 * states and sees which changes are refused or redirected. The second drives a bare StateMachine
 * with Noted states, which write to a log that is also the machine's owner, so the order of
 * entering and leaving can be read from one string.
 */
using State = LastCamp.Game.GameEnum.CharState;

namespace LastCamp.Game.Tests.Players;

public class StateMachineTests
{
    /// <summary>
    /// An asked change can be refused, as Char_Dead refuses even itself, and an unasked one gets
    /// through to Char_Idle. Char_Prone and Char_Strobe are not entered even unasked. A fainting
    /// player who asks for Char_Idle ends in Char_Swoon.
    /// </summary>
    [Theory]
    [InlineData(State.Char_Idle, State.Char_Crouch, true, false, State.Char_Crouch)]
    [InlineData(State.Char_Idle, State.Char_Swimming, true, false, State.Char_Idle)]
    [InlineData(State.Char_Idle, State.Char_Swimming, false, false, State.Char_Swimming)]
    [InlineData(State.Char_Crouch, State.Char_Idle, true, true, State.Char_Swoon)]
    [InlineData(State.Char_Swoon, State.Char_Idle, true, true, State.Char_Swoon)]
    [InlineData(State.Char_Swoon, State.Char_Crouch, true, false, State.Char_Crouch)]
    [InlineData(State.Char_Dead, State.Char_Idle, true, false, State.Char_Dead)]
    [InlineData(State.Char_Dead, State.Char_Dead, true, false, State.Char_Dead)]
    [InlineData(State.Char_Dead, State.Char_Hurt, true, false, State.Char_Dead)]
    [InlineData(State.Char_Dead, State.Char_Idle, false, false, State.Char_Idle)]
    [InlineData(State.Char_Idle, State.Char_Prone, false, false, State.Char_Idle)]
    [InlineData(State.Char_Idle, State.Char_Strobe, false, false, State.Char_Idle)]
    public void A_change_happens_when_the_new_state_agrees(int from, int to, bool asked, bool faints, int expected)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.ChangeState(from, null, false);
        // Set after the first change, so that fainting bears only on the second.
        player.charData.isSwoon = faints;
        player.ChangeState(to, null, asked);
        Assert.Equal((expected, expected), (player.GetCurStateID(), player.charData.currentCharState));
    }

    [Fact]
    public void Entering_the_present_state_leaves_it_first_and_keeps_what_was_before()
    {
        var log = new List<string>();
        var machine = new StateMachine<List<string>>(log);
        machine.RegisterState(new Noted(machine, 1));
        machine.RegisterState(new Noted(machine, 2));
        // Number 2 is registered twice, yet the log below has one "in 2" for each entry: only one
        // of the two answers.
        machine.RegisterState(new Noted(machine, 2));
        Assert.Equal(-1, machine.GetCurStateID());
        foreach (int to in new[] { 1, 2, 2, 1 })
            machine.ChangeState(to, null, true);
        Assert.Equal("in 1, out 1, in 2, out 2, in 2, out 2, in 1", string.Join(", ", log));
        Assert.Equal((1, 2), (machine.GetCurStateID(), machine.BeforeStateId));
    }

    /// <summary>
    /// Agrees to every entry, so that the log shows the machine's own order and no refusal.
    /// </summary>
    sealed class Noted(StateMachine<List<string>> machine, int id) : State<List<string>>(machine, id)
    {
        public override bool EnterStateChk(int nStateID) => true;
        public override void Enter(object? param) => GetOwner()!.Add("in " + GetStateID());
        public override void Leave() => GetOwner()!.Add("out " + GetStateID());
        public override void Update() { }
        public override void Release() { }
        public override void OnEvent(string nEventID, FrameSync.CmdEvtBase evtBase) { }
        public override bool CanDoAction(string actionLabel) => true;
    }
}
