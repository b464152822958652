namespace LastCamp.Game.Objects;

// Life and armour. Whatever hurts, heals or strengthens a fighter does it by one of these verbs, so their limits stand only here.
public sealed partial class CharData
{
    public int HPCur { get; private set; }
    public int HpMax { get; private set; }
    public int ShieldCur { get; private set; }
    public int ShieldMax { get; private set; }

    /// <summary>What the battle has decided that a hit leaves him. A deadly one leaves less than nothing, until he is down.</summary>
    internal void TakeOver(int hp, int shield) => (HPCur, ShieldCur) = (hp, shield);

    /// <summary>Gives life back, as much as he can hold; how much that was.</summary>
    internal int Heal(int points)
    {
        int before = HPCur;
        HPCur = Within(before + points, HpMax);
        return HPCur - before;
    }

    /// <summary>Gives armour back, as much as it can hold; how much that was.</summary>
    internal int Mend(int points)
    {
        int before = ShieldCur;
        ShieldCur = Within(before + points, ShieldMax);
        return ShieldCur - before;
    }

    /// <summary>He can hold more life, and has it at once.</summary>
    internal void GrowHp(int points)
    {
        HpMax += points;
        HPCur += points;
    }

    /// <summary>He can hold more or less life, but keeps what he has: a buff that is only renewed gives back at once what it takes.</summary>
    internal void ChangeHpMax(int points) => HpMax += points;

    /// <summary>He loses what he can't hold any longer.</summary>
    internal void TrimHp() => Heal(0);

    /// <summary>A rule says how much life he has, as for somebody who goes down or is lifted up.</summary>
    internal void SetHp(int points) => HPCur = points;

    internal void SetHp(int points, int most) => (HPCur, HpMax) = (points, most);

    /// <summary>He wears other armour, or none.</summary>
    internal void SetShield(int points, int most) => (ShieldCur, ShieldMax) = (points, most);

    static int Within(int points, int most) => Math.Max(0, Math.Min(points, most));
}
