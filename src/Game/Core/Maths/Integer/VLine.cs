namespace LastCamp.Game.Core;

/// <summary>A line on a plane.</summary>
public struct VLine
{
    public Vet2Int point, direction;
}
