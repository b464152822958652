namespace LastCamp.Game.GameData;

/// <summary>Battle constants that are worked out once from the tables: scores, the combo window, how long players may stay away.</summary>
public static class GameConfig
{
    /// <summary>Frames that may lie between two kills of a combo.</summary>
    public static int ComboFrameInterval => Own.ComboFrameInterval;

    public static int NormalKillScore => Own.NormalKillScore;
    public static int SevereWoundScore => Own.SevereWoundScore;
    public static int SlightWoundScore => Own.SlightWoundScore;
    public static int SkillKillScore => Own.SkillKillScore;

    /// <summary>Seconds for which the characters are shown before a battle royale; 0 or less for none.</summary>
    public static float ExhibitionHerotime => Own.ExhibitionHerotime;

    /// <summary>Frames after which a player who lost the connection can't come back.</summary>
    public static int MaxReconnectedFrame => Own.MaxReconnectedFrame;

    public static int MaxRoyaleReconnectedFrame => Own.MaxRoyaleReconnectedFrame;

    /// <summary>Frames after which a battle without players ends.</summary>
    public static int EmptyBattleExitFrame => Own.EmptyBattleExitFrame;

    static GameConstants Own
    {
        get
        {
            GameConstants own = Peer.Current.Get<GameConstants>();
            own.Initialize();
            return own;
        }
    }

    public static void Initialize() => _ = Own;
}
