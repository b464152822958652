namespace LastCamp.Game.FrameSync;

// What clients ask for outside the frames. Whoever asks for somebody else, or for what is not his, changes nothing.
public partial class SyncServerGameFrame
{
    /// <summary>A request counts as so many commands, since people seldom ask for anything.</summary>
    const int RequestWeight = 10;

    readonly Dictionary<int, SyncDelayFPSData> delays = []; // by player

    /// <summary>How fast a player's link and pictures were, as his client told; none before the first report.</summary>
    public SyncDelayFPSData? GetSyncDelayFPSData(int pvpId) => delays.GetValueOrDefault(pvpId);

    public void onRecievedBattlePlayerClickReborn(NetworkConnection conn, BattlePlayerClickReborn msg)
    {
        if (SenderOf(conn) is { } sender)
            EventCenter.sendForNative(SystemEvent.CHARACTER_REVIVE_ACTIVE, sender.PvpId);
    }

    public void OnReceivedUserEquipRsp(NetworkConnection conn, SyncUserEquip msg)
    {
        if (SenderOf(conn) is { } sender)
            ChooseGun(sender, msg.ActiveWeapon);
    }

    /// <summary>A player takes another gun of his own; it is put into his hands only while nobody fights.</summary>
    internal void ChooseGun(PlayerBattleInfo player, int gun)
    {
        if (player.GetWeaponByItemId(gun) is null)
            return;
        addPlayerInfoWeaponSlotChangeCmd(player.PvpId, gun, [], true);
        if (ObjManager.Instance.GetCharacterByPvpId(player.PvpId) is { charData: { } data } && (data.beGod || data.isBeginNoCtrl))
            addChangeWeaponCmd(player.PvpId, gun);
    }

    public void OnReceiveKillAchievementInfo(NetworkConnection conn, KillAchievementInfo msg)
    {
        if (SenderOf(conn)?.PvpId == msg.PvpId)
            Map.AddKillChievementInfo(msg);
    }

    public void OnPlayerLoadingCompleted(NetworkConnection conn, BattleLoadingCompleted msg) => SenderOf(conn)?.Ready = true;

    /// <summary>A player watches somebody else, and hears at once where he is.</summary>
    public void OnCameraTargetChange(NetworkConnection conn, CameraTargetChange msg)
    {
        if (SenderOf(conn) is not { } sender)
            return;
        sender.CameraTargetPvpId = msg.CameraTargetPvpId;
        if (ObjManager.Instance.GetCharacterByPvpId(msg.CameraTargetPvpId) is { } target)
            ServerMgr.Instance?.SendToClient(conn, new TargetSynPos { TargetPvpId = msg.CameraTargetPvpId, Pos = Kept.Write(target.nodeTrans.Position, null), CurrentBaseAction = target.charData.currentBaseAction });
    }

    public void OnDelay_Fps(NetworkConnection conn, SynDelayFps msg)
    {
        if (SenderOf(conn)?.PvpId != msg.PvpId)
            return;
        if (!delays.TryGetValue(msg.PvpId, out SyncDelayFPSData? data))
            delays[msg.PvpId] = data = new SyncDelayFPSData { PvpId = msg.PvpId };
        data.setValue(msg);
    }

    /// <summary>A player chooses his fighter, as long as the choice is open and he doesn't stand in the battle yet.</summary>
    public void OnSelectCharMsg(NetworkConnection conn, SelectCharMsg msg)
    {
        if (SenderOf(conn) is not { isOverSelect: false } sender || sender.UID != msg.UID || sender.Camp != msg.CampID || !sender.HasOwnerCharacter(msg.CharID)
            || BattleManager.Instance?.BattlePhase >= BattlePhase.Battle || ObjManager.Instance.GetCharacterByPvpId(sender.PvpId) is not null)
            return;
        sender.SetSelectCharacter(msg.CharID);
        msg.IsOverSelect = false;
        SendToGuests(msg);
    }

    /// <summary>A fallen player pays for his return, or a mate whom he has asked does. Nobody spends what is another's.</summary>
    public void OnPlayerSelectRevenge(NetworkConnection conn, SelectRevenge msg)
    {
        bool paysHimself = msg.HelperPvpId == 0;
        if (SenderOf(conn)?.PvpId == (paysHimself ? msg.PvpId : msg.HelperPvpId) && (paysHimself || Data.GetPlayerByPvpId(msg.PvpId) is { isNeedHelpRevive: true }))
            BattleLogic_BattleRoyale.Fight?.SelectRevengeAndAddRevive(msg.PvpId, msg.HelperPvpId);
    }

    public void OnTeammateHelpRevive(NetworkConnection conn, HelpRevive msg)
    {
        if (SenderOf(conn)?.PvpId == msg.PvpId)
            BattleLogic_BattleRoyale.Fight?.TeammateHelpRevive(msg.PvpId, msg.Camp);
    }

    public void OnReceiveReviveInfo(NetworkConnection conn, ReviveInfo msg)
    {
        if (SenderOf(conn)?.PvpId == msg.PvpId && msg.RevivePos is { } at)
            BattleLogic_BattleRoyale.Fight?.SetReviveData(msg.PvpId, Kept.Read(at));
    }

    /// <summary>A client tells of something it can't find; that only helps whoever reads the log.</summary>
    public void OnReciveGMCommand(NetworkConnection conn, GMCommandInfo msg)
    {
        if (SenderOf(conn) is { } sender && msg.CommandId == 1)
            DebugLog.LogError("A request names something that is no longer there:", msg.V1, sender.PvpId, ObjManager.Instance.GetItemByPvpId(msg.V1)?.getItemId() ?? 0);
    }

    /// <summary>Who asks; nobody if he asks more often than a person can, as much of this is told to all others.</summary>
    PlayerBattleInfo? SenderOf(NetworkConnection conn) =>
        guests.TryGetValue(conn.connectionId, out Guest? guest) && guest.MaySay(RequestWeight, CurrentFrame) ? Data.GetPlayerByPvpId(guest.PvpId) : null;
}
