namespace LastCamp.Game.Platform;

/// <summary>Names in the sound project that the game itself uses.</summary>
[AutoRegistLua]
public static class SoundConst
{
    public const string Bank_FootStep = "Play_Role_Footstep", Bank_Hit_1P = "Bullet_Hit_1P", Bank_Hit_3P = "Bullet_Hit_3P",
        Bank_BGM_Wind = "amb_map1", Bank_GunCommon = "GunCommon", Bank_C1 = "C1", Bank_UI = "UI", Bank_Bullet = "Bullet_fly", Bank_Stop = "battle_stop",
        Bank_Music = "Music";

    public const string Switch_SurfaceType = "ground_material", Switch_HitMaterialType = "Bullet_Hit_Material",
        Switch_HitBodyType = "Bullet_Hit_body", Switch_MotionType = "Role_Footstep", Switch_CharacterType = "role_sfx", Switch_Muzzle = "gun_muzzle";

    public const string Parameter_amb = "amb_vol", Parameter_music = "music_vol", Parameter_sfx = "sfx_vol", Parameter_voc = "voc_vol";

    public const string Event_PlayFootStep = "Play_Role_Footstep", Event_PlayRoleJump = "Play_Role_Jump",
        Event_PlayRoleDoubleJump = "Play_Role_DoubleJump", Event_PlayRoleSquat = "Play_Role_Squat",
        Event_PlayHitMaterial_1P = "Play_Bullet_Hit_Material_1P", Event_PlayHitMaterial_3P = "Play_Bullet_Hit_Material_3P",
        Event_PlayHitBody_1P = "Play_Bullet_Hit_body_1P", Event_PlayHitBody_3P = "Play_Bullet_Hit_body_3P",
        Event_PlayBGMWind = "Play_amb_map1", Event_PlayKillOne = "Play_Finish_kill", Event_PlayKillOne_Head = "Play_Finish_kill_Head",
        Event_PlayAimIn = "Play_AimIn", Event_PlayAimOut = "Play_AimOut", Event_PlayDead = "Play_C1_dead", Event_PlayBreathe = "Play_BreatheBlood",
        Event_PlayBulletFly = "Play_Bullet_fly", Event_PlayHeartbeat = "Play_Heartbeat", Event_StopHeartbeat = "Play_Heartbeat_stop",
        Event_UltimateSkill_Available = "Play_UltimateSkill_Available", Event_C1_Roll = "Play_C1_ActiveSkill_Roll",
        Event_C1_Fireball_Hit = "Play_C1_UltimateSkill_FireballLand", Event_C1_Fireball_Throw = "Play_C1_UltimateSkill_FireballThrow",
        Event_C1_Transform = "Play_C1_UltimateSkill_Transform", Event_C1_TransformEnd = "Play_C1_UltimateSkill_Transform_End",
        Event_StopAll = "battle_stop", Event_StopWeapon = "weapon_Stop", Event_StopMusic = "Stop_Music";
}
