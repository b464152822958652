namespace LastCamp.Game.Ui;

/// <summary>Something within reach that the player may take.</summary>
[AutoRegistLua]
public sealed class HudFind
{
    public int PvpId { get; private set; }
    public int ItemId { get; private set; }
    public int Count { get; private set; }

    /// <summary>The player has room for it.</summary>
    public bool Fits { get; private set; }

    /// <summary>The pick-up key takes it.</summary>
    public bool IsNext { get; private set; }

    internal void Take(Item item, bool fits, bool isNext) =>
        (PvpId, ItemId, Count, Fits, IsNext) = (item.getItemPvpId(), item.getItemId(), item.getItemCount(), fits, isNext);
}
