namespace LastCamp.Game.Battle;

/// <summary>What the settings say only for the running battle.</summary>
sealed class BattleTerms : IOfOneBattle
{
    internal static BattleTerms Now => Peer.Current.Get<BattleTerms>();

    internal GameEnum.BattleModeType Mode { get; set; } = GameEnum.BattleModeType.TestMode;

    /// <summary>Nobody is hurt, as between rounds.</summary>
    internal bool Harmless { get; set; }

    internal int OwnCamp { get; set; } = 1;
}
