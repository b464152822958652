namespace LastCamp.Game.Combat;

/// <summary>Tells what gear is by its table id alone.</summary>
[AutoRegistLua]
public static class ItemHelper
{
    const int FirstGear = 30000, LastGear = 30090;

    public static GameEnum.ItemType GetItemType(int id) =>
        id / 10000 is >= FirstGear and <= LastGear and var kind && kind % 10 == 0 ? (GameEnum.ItemType)kind : GameEnum.ItemType.Null;
}
