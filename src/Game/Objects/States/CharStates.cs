namespace LastCamp.Game.Objects;

/// <summary>The states that every character has.</summary>
public static class CharStates
{
    public static void Register(StateMachine<Character> machine)
    {
        machine.RegisterState(new Char_Idle(machine));
        machine.RegisterState(new Char_Crouch(machine));
        machine.RegisterState(new Char_Ladder(machine));
        machine.RegisterState(new Char_WallRun(machine));
        machine.RegisterState(new Char_Swimming(machine));
        machine.RegisterState(new Char_Skill(machine));
        machine.RegisterState(new Char_Hurt(machine));
        machine.RegisterState(new Char_HurtLinkBone(machine));
        machine.RegisterState(new Char_Polymorph(machine));
        machine.RegisterState(new Char_Dead(machine));
        machine.RegisterState(new Char_Swoon(machine));
        machine.RegisterState(new Char_AirShip(machine));
        machine.RegisterState(new Char_UIShow(machine));
        machine.RegisterState(new Char_NearDeath(machine));
        machine.RegisterState(new Char_Freeze(machine));
    }
}
