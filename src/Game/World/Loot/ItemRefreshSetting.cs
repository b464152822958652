namespace LastCamp.Game.World;

/// <summary>Where loot may lie in an area of the map, as its designers set it.</summary>
public sealed class ItemRefreshSetting : Record
{
    public GameEnum.RefreshEnable RefreshEnable = GameEnum.RefreshEnable.E_30;
    public GameEnum.BattleArea BattleArea;
    public List<ItemsSetting> GoodsSettings = [];
}
