namespace LastCamp.Game.Buffs;

/// <summary>The kinds of passive skill, as the type column of their table numbers them.</summary>
public enum PassiveKind
{
    PassiveHurtAddBuff = 1, PassiveDamageInTimeAddBuff = 2, PassiveImmuneCtrlPer = 3, PassiveActionCostTime = 4, PassiveNearDeathInvisible = 5,
    PassiveMeleeCrit = 6, PassiveBombMaster = 7, PassiveBeatBack = 8, PassiveExtraHpMax = 9, PassiveMarkEnemy = 10, PassiveWallRun = 11,
    PassiveMiniShield = 12, PassiveAuditoryUp = 13, PassvieNoBattleRecovery = 14, PassiveFirstHitDamage = 15, PassiveMoreBullet = 16,
    PassiveBulletAOE = 17, PassvieNoBattleRecoveryArmor = 18, PassvieDeadBoxAtkerFollow = 19, PassvieSilentFootsteps = 20, PassiveQuickReload = 21,
}
