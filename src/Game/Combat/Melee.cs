namespace LastCamp.Game.Combat;

/// <summary>A weapon for close combat; its attacks are actions.</summary>
public class Melee : Weapon
{
    public Weapon_MeleeData meleeData = null!;
}
