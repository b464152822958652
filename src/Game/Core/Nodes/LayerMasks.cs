namespace LastCamp.Game.Core;

/// <summary>The layer masks that scripts may replace.</summary>
sealed class LayerMasks
{
    public int Ladder = 1 << (int)ELayer.Ladder;
    public int WallRun = 1 << (int)ELayer.WallRun;
    public int Water = 1 << (int)ELayer.Water;
}
