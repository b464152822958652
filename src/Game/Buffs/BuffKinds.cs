namespace LastCamp.Game.Buffs;

/// <summary>The kinds of behaviour that rows of the buff table can name.</summary>
public static class BuffKinds
{
    /// <summary>Stands for a behaviour that does nothing.</summary>
    public const int Nothing = -1;

    public static BuffOneProp Make(int kind) => new();

    /// <summary>What is wrong with a behaviour as a row writes it, or null.</summary>
    public static string? FaultOf(int buffId, int kind, int[]? value1, int[]? value2) => null;
}
