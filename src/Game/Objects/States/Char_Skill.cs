namespace LastCamp.Game.Objects;

/// <summary>Holds a character whose stored state was a skill; commands do nothing.</summary>
public sealed class Char_Skill(StateMachine<Character> machine) : CharacterState(machine, GameEnum.CharState.Char_Skill);
