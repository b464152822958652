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
    public void UpdateFastUseItem() { }
    public readonly Item?[] itemBag = new Item?[60];
    public readonly Item?[] fragmentBag = new Item?[3];
    public Item? curArmor, curBag, curHelmet, ravlenStone;

    /// <summary>Armour to begin with, without an item.</summary>
    public void initFakeShield(GameEnum.ItemQuality quality) { }

    public void UpdateArmorItemValue(bool isFull) { }
    public List<Item> RemoveUnsafeItem() => [];
    public List<Item> RemoveUnsafeRavlenItem() => [];

    public static bool IsCanUseSlot(int weaponId, int slotId) => false;
    public bool CanUseItem(int itemId) => true;
    public bool checkCanAutoPickUpItem(Item item) => false;
    public int GetRavlenStoneDamageRate() => 0;
    public int GetCoinToATKRate() => 0;
    public Item? GetItemById(int itemId) => null;
    public Item? GetItemByPvpId(int itemPvpId) => null;
    public void HandleOperationEvent(int operationType, int value1, int value2, int value3) { }
    public void takeItem(Item item, bool isAutoPickUp) { }
    public void UpdateWeaponBackMagazime() { }
}
