namespace LastCamp.Game.FrameSync;

/// <summary>
/// Samples of the server's players for those who see them, beside the frames. All devices agree without them, so they are sent only where the
/// settings ask for it.
/// </summary>
[AutoRegistLua]
public sealed class SyncPlayerStateShot : IOfOneBattle
{
    /// <summary>Metres from the one whom somebody watches. From the sky one sees farther.</summary>
    const float Seen = 350, SeenFromTheSky = 800;

    /// <summary>Who gets samples, and those of the running frame.</summary>
    readonly OrderedDictionary<PlayerBattleInfo, SyncPlayerStateList> observers = [];

    readonly Dictionary<int, SyncPlayerStateList> received = []; // by frame
    bool isOpen;

    public static SyncPlayerStateShot instance => Peer.Current.Get<SyncPlayerStateShot>();

    public void OpenSnapshot()
    {
        isOpen = true;
        Reset();
    }

    public void CloseSnapshot()
    {
        isOpen = false;
        Reset();
    }

    public void Reset()
    {
        observers.Clear();
        received.Clear();
    }

    public void addToSync(PlayerBattleInfo info) => observers.TryAdd(info, new SyncPlayerStateList());
    public void delToSync(PlayerBattleInfo info) => observers.Remove(info);

    /// <summary>For scripts, which look for it here.</summary>
    public bool isPlayerCameraTarget(int PvpId) => BattleData.Instance.IsWatched(PvpId);

    /// <summary>Hands a player's state to all who see him. Whoever watches him knows it.</summary>
    public void OnePlayerCheck(Player player, PlayerSyncState sample)
    {
        for (int i = 0; i < observers.Count; i++)
        {
            (PlayerBattleInfo observer, SyncPlayerStateList list) = observers.GetAt(i);
            if (observer.WatchedPvpId != player.charData.PvpId && IsSeen(player, observer, evenFallen: !InTheSky(player)))
                list.PlayerStateList.Add(sample);
        }
    }

    /// <summary>Hands a player's place to all who see him, but not to himself.</summary>
    public void OnePlayerPoCheck(Player player, PlayerSyncPos sample)
    {
        for (int i = 0; i < observers.Count; i++)
        {
            (PlayerBattleInfo observer, SyncPlayerStateList list) = observers.GetAt(i);
            bool isOwn = observer.PvpId == player.charData.PvpId && observer.WatchedPvpId == observer.PvpId;
            if (!isOwn && IsSeen(player, observer, evenFallen: true))
                list.PlayerPosList.Add(sample);
        }
    }

    /// <summary>Sends what the last frame has gathered.</summary>
    public void PlayerStateShotCheck()
    {
        if (!isOpen)
            return;
        for (int i = 0; i < observers.Count; i++)
        {
            (PlayerBattleInfo observer, SyncPlayerStateList list) = observers.GetAt(i);
            if (list.PlayerStateList.Count + list.PlayerPosList.Count == 0)
                continue;
            list.CurrentFrame = ObjManager.CurrRenderFrameId;
            if (SyncServerGameFrame.Instance?.GetNetworkConnectionByPvpId(observer.PvpId) is { } connection)
                ServerMgr.Instance?.SendToClient(connection, list);
            list.PlayerStateList.Clear();
            list.PlayerPosList.Clear();
        }
    }

    /// <summary>Keeps samples until their frame has run; those of frames that have are of no use.</summary>
    public void OnReceivedSyncPlayerStateList(NetworkConnection conn, SyncPlayerStateList list)
    {
        if (GameSettings.Instance.UseNetSyncState && list.CurrentFrame >= ObjManager.CurrRenderFrameId)
            received[list.CurrentFrame] = list;
    }

    /// <summary>Brings the players of the frame that has just run to where the server had them.</summary>
    public void OnClientSyncPlayerState()
    {
        if (!received.Remove(ObjManager.CurrRenderFrameId, out SyncPlayerStateList? list))
            return;
        ObjManager objects = ObjManager.Instance;
        foreach (PlayerSyncPos sample in list.PlayerPosList)
            objects.GetCharacterByPvpId(sample.PvpId)?.GetNetSyncPart().OnServerPosSync(sample);
        foreach (PlayerSyncState sample in list.PlayerStateList)
            objects.GetCharacterByPvpId(sample.PvpId)?.GetNetSyncPart().OnServerSync(sample);
    }

    static bool InTheSky(Player player) => player.charData.currentBaseAction is nameof(Parachuting) or nameof(ParachutingFollow);

    static bool IsSeen(Player player, PlayerBattleInfo observer, bool evenFallen) =>
        ObjManager.Instance.GetCharacterByPvpId(observer.WatchedPvpId) is { } watched
        && (watched.charData.camp == player.charData.camp
            || player.getDic(watched.nodeTrans.Position, 0, true, true) <= (InTheSky(player) ? SeenFromTheSky : Seen)
            || (evenFallen && player.GetCurStateID() is GameEnum.CharState.Char_Dead or GameEnum.CharState.Char_NearDeath));
}
