namespace LastCamp.Game.Objects;

/// <summary>The character has fainted: no command reaches it until the swoon is over.</summary>
public sealed class Char_Swoon(StateMachine<Character> machine) : CharacterState(machine, GameEnum.CharState.Char_Swoon);
