namespace LastCamp.Game.Combat;

/// <summary>The bag of a player.</summary>
public class BagPart
{
    public void Init(Player player) { }
    public void Reset() { }
    public void Release() { }
    public void RemoveItem(Item item) { }
    public void HandleUseItem(int itemId) { }
    public int GetItemCount(int itemId) => 0;
    public int GetRavlenStoneDamageRate() => 0;
    public int GetCoinToATKRate() => 0;
    public void UpdateFastUseItem() { }
}
