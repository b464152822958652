namespace LastCamp.Game.Core;

/// <summary>The two named pools that every running program has.</summary>
sealed class CorePools
{
    public readonly MultiplePool Battle = new(nameof(BattlePool));
    public readonly MultiplePool Objects = new(nameof(ObjectPool));
}
