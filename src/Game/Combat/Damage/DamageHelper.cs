namespace LastCamp.Game.Combat;

/// <summary>
/// Turns hits into damage. Who detects a hit reports it, if it answers for the attacker; every peer then works out the same number in the
/// same logic frame and hands it to the victim.
/// </summary>
[AutoRegistLua]
public static partial class DamageHelper
{
    /// <summary>The part of a body that a collider's tag names.</summary>
    public static GameEnum.HitPos getHitpos(string? bodyPos) => bodyPos switch
    {
        TagHelper.Head => GameEnum.HitPos.Head,
        TagHelper.Stomach => GameEnum.HitPos.Stomach,
        TagHelper.Arm => GameEnum.HitPos.Arm,
        TagHelper.Leg => GameEnum.HitPos.Leg,
        _ => GameEnum.HitPos.Chest,
    };

    /// <summary>The yaw from which something came that flew along this node's forward, in whole degrees.</summary>
    internal static int Backwards(Node flown) => (int)MathF.Round(MyMath.reAngle(flown.Euler.Y + 180));

    /// <summary>Does this program report the attacker's hits? A person's are reported by his own, a bot's by the battle server.</summary>
    static bool AnswersFor(Character attacker)
    {
        if (!GameSettings.isMultiplayer)
            return true;
        return GameSettings.IsServerPort
            ? attacker.charData.Is_AI
            : attacker.charData.PvpId == GameSceneManager.Instance?.MypvpId;
    }

    /// <summary>The share that the victim's armour class and armour buffs let through.</summary>
    static float ArmorRate(CharData victim) =>
        (ExcelData.CharArmor.Find(victim.ArmorType)?.DecReduction ?? 0) / -100f + 1 + victim.ArmorDamageReduceBuff / -10000f;

    static int Up(float damage) => (int)MathF.Ceiling(damage);
}
