namespace LastCamp.Game.Objects;

/// <summary>One hit on its way to a character, before shield and piercing.</summary>
public struct HurtInfo
{
    public int damage;
    public int atkerPvpId; // 0 for nobody
    public int weaponId;
    public GameEnum.DamageType type;
    public GameEnum.HitPos hitpos;
    public bool isMultiScope;
    public bool isNearDeadSubHp; // the bleeding of a character that is down
    public V3 hitPoint;
}
