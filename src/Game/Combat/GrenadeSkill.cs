namespace LastCamp.Game.Combat;

/// <summary>A grenade that a skill puts into the hand.</summary>
public class GrenadeSkill : Grenade;
