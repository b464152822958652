namespace LastCamp.Game.Platform;

/// <summary>The sounds that a gun makes.</summary>
public enum WeaponSoundType
{
    SingleFire = 0, SingleFire_Silencer = 1, BurstFire = 2, BurstFire_Silencer = 3, StopFire = 4, ClipOut = 5, ClipIn = 6,
}
