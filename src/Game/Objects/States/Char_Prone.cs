namespace LastCamp.Game.Objects;

/// <summary>Lying flat. No character takes this state yet.</summary>
public sealed class Char_Prone(StateMachine<Character> machine) : CharacterState(machine, GameEnum.CharState.Char_Prone);
