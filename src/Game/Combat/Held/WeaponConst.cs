namespace LastCamp.Game.Combat;

/// <summary>The crosshairs of scopes, by their picture.</summary>
[AutoRegistLua]
public static class WeaponConst
{
    public const string RedDotCrossHair = "miaozhunjing_hongdian_2";
    public const string HoloCrossHair = "miaozhunjing_quanxi_2";
    public const string CommonCrossHair = "miaozhunjing_sanbeijingzhunxin";
}
