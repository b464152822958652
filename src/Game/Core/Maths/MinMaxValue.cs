namespace LastCamp.Game.Core;

/// <summary>A range, as gun and camera data hold it.</summary>
public struct MinMaxValue(float min, float max)
{
    public float Min = min, Max = max;
}
