namespace LastCamp.Game.Combat;

/// <summary>The state and authored values of one melee weapon.</summary>
public class Weapon_MeleeData : Component, IItemData
{
    public string NormalAttackActionLabel = "Attack_Sword_01";
    public string NormalAirAttackActionLabel = "AirAttack_Sword_01";

    Item? item;

    public void init(Item item) => this.item = item;
    public void doExcelDataCover() { }
    public void LoadDataFromRecord(string wpUrl) { }
    public bool hasItem() => item is not null;
    public GameEnum.ItemType getItemType() => item?.itemType ?? GameEnum.ItemType.Null;
    public int getItemId() => item?.ItemId ?? 0;
    public string getItemName() => item?.itemData.ItemName ?? "";
    public string getPath() => item?.poolname ?? "";
    public float getHeight() => item?.itemData.ItemHeight ?? 0;
    public int getItemCount() => 1;
    public void OnGround() { }
    public void OnPickUp() { }
    public void OnDrop() { }
}
