namespace LastCamp.Game.Combat;

/// <summary>What the last hit query of this program has found besides its answer.</summary>
sealed class HitQueries : IOfOneBattle
{
    public readonly Hit[] Hits = new Hit[GameHelper.MaxGunHitCount];
    public IProjectileDamageable? Damageable;
    public Player? AutoFirePlayer;
}
