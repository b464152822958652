namespace LastCamp.Game.DevTools;

/// <summary>Shows designers how far an area of loot reaches and how much of it is used.</summary>
public sealed class ItemAreaDisplay : Component
{
    public GameEnum.RefreshEnable RefreshEnable = GameEnum.RefreshEnable.E_30;
    public GameEnum.BattleArea BattleArea;
    public V3 Area = new(125, 50, 125);
}
