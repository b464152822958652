namespace LastCamp.Game.FrameSync;

// The way into a battle, and what the server sends besides its frames.
public partial class SyncClientGameFrame
{
    const int FirstTimeout = 10_000;

    bool hasLoaded;

    static GameSettings Settings => GameSettings.Instance;
    static SyncGameFrame Clock => SyncGameFrame.Instance!;

    /// <summary>Connects to the battle that the settings name.</summary>
    public virtual void StartFrame()
    {
        reSetBattleCmd();
        needClientFirstCmdList?.CmdList.Clear();
        isReady = hasLoaded = false;
        isStart = true;
        DebugLog.Log("Logic frames run");
        Clock.StartFrame();
        Connect();
        EventCenter.eventDispatcher.addListener<int, object>(SystemEvent.CHARACTER_ON_USEREQUIP_WEAPONSLOT, OnSendUserEquip);
    }

    public virtual void StopFrame()
    {
        isStart = isReady = false;
        DebugLog.Log("Logic frames stop");
        SyncGameFrame.Instance?.StopFrame();
        EventCenter.eventDispatcher.removeListener<int, object>(SystemEvent.CHARACTER_ON_USEREQUIP_WEAPONSLOT, OnSendUserEquip);
    }

    protected override void OnDispose() => StopFrame();

    protected virtual void Connect() => ClientMgr.Instance?.StartClient(FirstTimeout);

    public void OnConnected() => DebugLog.Log("Asks the battle to let in", Settings.connectId);

    /// <summary>The server lets people in: logs in, and asks for the frames from the first that is missing here.</summary>
    public void OnReceivedBattleQueryRsp(NetworkConnection conn, BattleQueryRsp msg)
    {
        if (!msg.IsReady)
            return;
        DebugLog.Log("Back after a broken line; asking for the frames from", Clock.GetSyncFrameWindow().GetFrameCount());
        ClientMgr.Instance?.SendToServer(new BattleLoginIn
        {
            ConnectId = Settings.connectId,
            BattleKey = Settings.sharesBattleKey ? BattlePass.Prove(Settings.battleKey, conn.Link) : Settings.battleKey,
            Camp = Settings.MyCamp,
            TeamId = Settings.MyCamp,
            Nickname = Settings.Nickname,
            RoleID = Settings.MyCharId,
            WeaponMain01 = Settings.WeaponMain01,
            RavlenSkills = { ScriptServices.RavlenSkills() },
            BeginFrame = Clock.GetSyncFrameWindow().mMaxValidateFrameIndex + 1,
        });
    }

    public void OnRecievedBattleLoginInBack(NetworkConnection conn, BattleLoginInBack msg)
    {
        if (!isStart)
            return;
        if (msg.PvpId < 1)
        {
            DebugLog.LogError("The server ended the battle; its log says why. Battle", BattleData.Instance.BattleID);
            ClientMgr.Instance?.StopClient();
            EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_SERVER_DISCONNECT, 1, msg.Refusal);
            return;
        }
        isReady = true;
        GameSceneManager.Instance!.MypvpId = msg.PvpId;
        Clock.Enter(msg.ServerEndFrameId);
        Settings.FixFrameRate = msg.ServerFixFrameRate;
        Settings.ResetFrame();
        if (BattleData.Instance.GetPlayerByPvpId(msg.PvpId) is { } own)
            Settings.MyCamp = GameSceneManager.Instance.MyCamp = own.Camp;
        DebugLog.Log("Logic frames a second:", msg.ServerFixFrameRate, "own number:", msg.PvpId);
        SendSettingBatStateCmd();
        if (hasLoaded)
            SendReady();
        EventCenter.sendForNativeLua(SystemEvent.BATTLELOGIC_ON_LOGIN);
    }

    public void OnRecievedBattleCmdList(NetworkConnection conn, BattleCmdMsgList msg)
    {
        if (isStart && isReady)
            Clock.OnRecievedBattleCmdList(msg);
    }

    /// <summary>So much has happened that the battle comes as a whole.</summary>
    public void OnSyncSnapshot(NetworkConnection conn, SyncSnapshotInfo msg)
    {
        if (isStart && isReady)
            SyncSnapshot.ReceivedBigExitSnapshotInfo(msg);
    }

    /// <summary>Who takes part, or how somebody's record stands now.</summary>
    public void OnSyncPlayerInfo(NetworkConnection conn, SyncPlayerInfo msg)
    {
        BattleData data = BattleData.Instance;
        data.BattleID = msg.BattleId;
        foreach (PlayerInfo told in msg.Players)
        {
            PlayerBattleInfo? known = data.GetPlayer(told.UID);
            PlayerBattleInfo player = known
                ?? data.AddPlayer(told.UID, told.TeamId, told.Camp, told.Nickname, told.IsAI, told.RoleID, told.PassiveSkill, told.ExtraPassiveSkill1, told.ExtraPassiveSkill2, told.ExtraActiveSkill);
            player.TakeRoster(told, isKnown: known is not null);
        }
    }

    public void OnSelectCharMsg(NetworkConnection conn, SelectCharMsg msg) => SyncCmd.Choose(BattleData.Instance.GetPlayer(msg.UID), msg.CharID, msg.IsOverSelect);

    /// <summary>Puts one character into the battle outside the frames.</summary>
    public void OnRecievedCreatePlayerMsg(NetworkConnection conn, CreatePlayerMsg msg)
    {
        ObjManager objects = ObjManager.Instance;
        objects.GetCharacterByPvpId(msg.PvpId)?.recycleSelfImm();
        Player player = objects.CreatPlayer("NAvatar/Char/Char", null, GameEnum.CtrlType.NetCtrl, msg.PvpId, true);
        player.charData.camp = msg.Camp;
        player.initAvatarByCharId();
        player.nodeTrans.Position = new V3(msg.PosX, msg.PosY, msg.PosZ) / 1000;
        player.GetMovePart().SetForward(new V3(msg.ForwardX, msg.ForwardY, msg.ForwardZ) / 1000);
        player.RefreshOutline();
    }

    /// <summary>Whom this player watches now stands there. All peers agree about places, so this only tells of what is coming.</summary>
    public void OnReceivedCameraTargetSynPos(NetworkConnection conn, TargetSynPos msg) =>
        DebugLog.Log("The camera now follows", msg.TargetPvpId, Kept.Read(msg.Pos), msg.CurrentBaseAction);
}
