namespace LastCamp.Game.World;

/// <summary>One place for loot, seen from its area.</summary>
public sealed class ItemsSetting
{
    public string Name = "";
    public bool isAirPoint;
    public V3 Position;

    /// <summary>In degrees.</summary>
    public V3 Rotation;
}
