namespace LastCamp.Game.Objects;

/// <summary>Something else holds the character.</summary>
public sealed class Char_HurtLinkBone(StateMachine<Character> machine) : CharacterState(machine, GameEnum.CharState.Char_HurtLinkBone)
{
    public override void Enter(object? param) => Char.GetMovePart().StopMove(false, true, false);
}
