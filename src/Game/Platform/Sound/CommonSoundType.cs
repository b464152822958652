namespace LastCamp.Game.Platform;

/// <summary>Sounds that every character makes.</summary>
public enum CommonSoundType
{
    CommonSoundType_AimIn = 0,
    CommonSoundType_AimOut = 1,
    CommonSoundType_Kill = 2,
    CommonSoundType_KillHead = 3,
    CommonSoundType_Dead = 4,
    CommonSoundType_Breathe = 5,
    CommonSoundType_BulletFly = 6,
    CommonSoundType_Jump = 7,
    CommonSoundType_DoubleJump = 8,
    CommonSoundType_Crouch = 9,
    CommonSoundType_Roll = 10,
}
