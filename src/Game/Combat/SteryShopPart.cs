namespace LastCamp.Game.Combat;

/// <summary>The shop that follows a player through the battle.</summary>
public class SteryShopPart
{
    public Character char_ = null!;

    public void OnSpendBattleCoins(int itemId, int pvpId) { }
}
