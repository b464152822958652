namespace LastCamp.Game.Objects;

/// <summary>One kill: who gets it, who helped, and how it was done.</summary>
[AutoRegistLua]
public struct KillInfo
{
    public int killerPvpId;
    public int victimPvpId;
    public int killHelperPvpId; // the finisher, when the kill goes to whoever knocked the victim down
    public GameEnum.DamageType damageType;
    public int weaponId;
    public int Combo;
    public GameEnum.HitPos hitPos;
    public V3 position;
    public OrderedDictionary<int, int> hurtDict; // the victim's harm by attacker; good until the victim dies again
    public int damage;
}
