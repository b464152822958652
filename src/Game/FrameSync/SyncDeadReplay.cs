namespace LastCamp.Game.FrameSync;

/// <summary>Shows a dead player how it happened. While it plays, input is ignored and received commands always apply.</summary>
public sealed class SyncDeadReplay : IOfOneBattle
{
    bool playing;

    // The last death of the player in view, which a replay would show.
    public int LastKillerAtkPvpId;
    public int LastKillerWeaponId;
    public int LastDeadCurrentFrame;

    public static SyncDeadReplay instance => Peer.Current.Get<SyncDeadReplay>();

    public static bool isDeadRePlay
    {
        get => Peer.Current.Get<SyncDeadReplay>().playing;
        internal set => Peer.Current.Get<SyncDeadReplay>().playing = value;
    }

    /// <summary>Starts or ends a replay at the end of a logic frame.</summary>
    public static void RelayCheck() { }

    /// <summary>What the running replay shows.</summary>
    public ReplayType replayType { get; internal set; }

    /// <summary>Records from now on, so that a replay can start at any death.</summary>
    public void OpenDeadRePlay() { }

    /// <summary>Ends a running replay and stops recording.</summary>
    public void CloseDeadRePlay() { }

    /// <summary>Asks for a replay of the stored kill.</summary>
    public void BeginToPlay(ReplayType type) { }

    /// <summary>Goes on with the replay, or ends it at once.</summary>
    public void RelayUpdate(bool end) { }

    /// <summary>A replay runs or was asked for.</summary>
    public static bool isBeginToDeadPlay() => isDeadRePlay;
}
