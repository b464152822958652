namespace LastCamp.Game.World;

/// <summary>A weapon that lies in the map.</summary>
public readonly record struct WeaponPoint(int ItemID, V3 position, Q rotation);
