namespace LastCamp.Game.Core;

/// <summary>Lets one stepwise sequence go through another step by step, with "foreach".</summary>
public static class SequenceExtension
{
    public static IEnumerator<T> GetEnumerator<T>(this IEnumerator<T> steps) => steps;
}
