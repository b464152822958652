namespace LastCamp.Game.Combat;

/// <summary>The surfaces that a shot can hit, as physics materials name them.</summary>
[AutoRegistLua]
public static class HitMatType
{
    public const string Prototype = nameof(Prototype);
    public const string Meat = nameof(Meat);
    public const string Shield = nameof(Shield);
    public const string Metal = nameof(Metal);
    public const string Sand = nameof(Sand);
    public const string Snow = nameof(Snow);
    public const string Stone = nameof(Stone);
    public const string Wood = nameof(Wood);
    public const string Grass = nameof(Grass);
    public const string TreeLeaf = nameof(TreeLeaf);
    public const string Ice = nameof(Ice);
    public const string Water = nameof(Water);
    public const string Glass = nameof(Glass);
}
