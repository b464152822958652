namespace LastCamp.Game.Objects;

/// <summary>Holds a character that was turned into something else; commands do nothing.</summary>
public sealed class Char_Polymorph(StateMachine<Character> machine) : CharacterState(machine, GameEnum.CharState.Char_Polymorph);
