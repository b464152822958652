namespace LastCamp.Game.Objects;

/// <summary>The values of a weapon that its item does not know itself: those of a gun, or those of a melee weapon.</summary>
public interface IItemData
{
    void init(Item items);

    /// <summary>Finds what designers wrote for a model, by its path.</summary>
    void LoadDataFromRecord(string wpUrl);

    /// <summary>Lets the tables have the last word.</summary>
    void doExcelDataCover();
    GameEnum.ItemType getItemType();
    string getPath();
    bool hasItem();
    int getItemCount();
    int getItemId();
    string getItemName();
    void OnPickUp();
    void OnDrop();
    void OnGround();
    float getHeight();
}
