namespace LastCamp.Game.FrameSync;

/// <summary>
/// Shows a fallen player, through the eyes of who did it, how it happened, and at the end the kill that decided the battle. What is shown
/// is the <see cref="LaterWorld"/>; the battle itself goes on.
/// </summary>
[AutoRegistLua]
public sealed class SyncDeadReplay : IOfOneBattle
{
    const int Seconds = 5;
    const string Setting = "setting_deathReplays";

    // The last death, which a replay would show.
    public int LastKillerAtkPvpId;
    public int LastKillerWeaponId;
    public int LastDeadCurrentFrame;

    public static SyncDeadReplay instance => Peer.Current.Get<SyncDeadReplay>();

    /// <summary>The player wants to see replays. Without them, a battle needs less memory; and where nobody looks, it has none by itself.</summary>
    public static bool Wanted
    {
        get => LocalCache.GetBool(Setting, !Peer.Current.Headless);
        set => LocalCache.SetBool(Setting, value);
    }

    /// <summary>A replay covers the battle.</summary>
    public static bool isDeadRePlay => Peer.Current.Find<SyncDeadReplay>() is { MyDeadFrame: > 0 };

    /// <summary>How many logic frames before the death it begins.</summary>
    public static int DeadCatchFrame => GameSettings.Instance.FixFrameRate * Seconds;

    /// <summary>What the running replay shows, or the one that was asked for.</summary>
    public ReplayType replayType { get; private set; }

    /// <summary>Replays may be asked for.</summary>
    public bool OpenRePlay { get; private set; }

    /// <summary>Through whose eyes it is seen, and with what he did it; 0 without a replay.</summary>
    public int AttackerPVPID { get; private set; }

    public int AttackerWeaponItemId { get; private set; }

    /// <summary>The frame in which the running replay ends.</summary>
    public int MyDeadFrame { get; private set; }

    int replayDeadFrame;

    /// <summary>A replay runs or was asked for.</summary>
    public static bool isBeginToDeadPlay() => Peer.Current.Find<SyncDeadReplay>() is { replayType: not ReplayType.Null };

    /// <summary>From now on deaths can be shown.</summary>
    public void OpenDeadRePlay()
    {
        End(skipped: true);
        OpenRePlay = true;
        LaterWorld.Instance?.WaitsAt = null;
    }

    /// <summary>Ends a running replay, and lets none begin.</summary>
    public void CloseDeadRePlay()
    {
        End(skipped: true);
        OpenRePlay = false;
    }

    /// <summary>
    /// The death that decides a battle is shown later than those of players, and must not pass meanwhile. Its end comes in slow motion: it begins
    /// so much later that it lasts as long as any other.
    /// </summary>
    public void Keep(int deadFrame) => LaterWorld.Instance?.WaitsAt = deadFrame - DeadCatchFrame + BattleRound.SlowFrames;

    /// <summary>Stores a death. Whom the zone has killed, and no player, is shown as he saw it himself.</summary>
    public void Remember(int victim, int killer, int weapon, int frame) =>
        (LastKillerAtkPvpId, LastKillerWeaponId, LastDeadCurrentFrame) = killer < 0 ? (victim, -1, frame) : (killer, weapon, frame);

    /// <summary>Asks for a replay of the stored death. A death without a killer, or one that has passed there, can't be shown.</summary>
    public void BeginToPlay(ReplayType type)
    {
        if (!OpenRePlay || isDeadRePlay || LastKillerAtkPvpId == 0 || LaterWorld.Instance is not { } later || later.Frame >= LastDeadCurrentFrame)
            return;
        (AttackerPVPID, AttackerWeaponItemId, replayDeadFrame, replayType) = (LastKillerAtkPvpId, LastKillerWeaponId, LastDeadCurrentFrame, type);
    }

    /// <summary>Begins the replay that was asked for, or ends one that has reached its death; at once when the player has seen enough.</summary>
    public void RelayUpdate(bool needEnd)
    {
        if (needEnd)
            End(skipped: true);
        else if (MyDeadFrame > 0 && !(LaterWorld.Instance?.Frame < MyDeadFrame))
            End(skipped: false);
        else if (replayType != ReplayType.Null && MyDeadFrame == 0)
            Begin();
    }

    void Begin()
    {
        MyDeadFrame = replayDeadFrame;
        SoundManager.StopAllWeapon();
        LaterWorld.Instance!.Show(AttackerPVPID, MyDeadFrame);
        EventCenter.sendForNativeLua(SystemEvent.ON_DEAD_REPLAY_BEGIN);
    }

    void End(bool skipped)
    {
        bool played = MyDeadFrame > 0;
        (replayType, MyDeadFrame, AttackerPVPID, AttackerWeaponItemId) = (ReplayType.Null, 0, 0, 0);
        if (!played)
            return;
        LaterWorld.Instance?.Hide();
        EventCenter.sendForNativeLua(SystemEvent.ON_DEAD_REPLAY_END, skipped);
    }
}
