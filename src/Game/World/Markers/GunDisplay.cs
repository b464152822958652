namespace LastCamp.Game.World;

/// <summary>Marks where a weapon lies in the map.</summary>
public sealed class GunDisplay : Component
{
    public int ItemID = 201101000;
}
