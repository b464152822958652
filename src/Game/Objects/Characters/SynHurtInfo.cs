namespace LastCamp.Game.Objects;

/// <summary>What a hit did to a character, as everybody applies it.</summary>
public struct SynHurtInfo
{
    public int atkerPvpId;
    public int hpCur; // below 0 by what was too much
    public int shieldCur;
    public bool isBreakShield;
    public int damage; // with piercing and execution; 0 for bleeding
    public GameEnum.CharDeadState isDead;
    public int weaponId;
    public GameEnum.DamageType type;
    public GameEnum.HitPos hitpos;
    public bool hitShield;
    public int ignoreArmorDamage;
    public bool miracleKill; // an execution
    public int executed; // what that took beyond the hit
    public V3 hitPoint;
}
