namespace LastCamp.Game.Core;

/// <summary>An entry that <see cref="RandomSeed"/> picks the more often the heavier it is.</summary>
public interface IWeight
{
    int weight { get; set; }
}
