namespace LastCamp.Game.FrameSync;

// What a client tells the battle server.
public partial class SyncClientGameFrame
{
    /// <summary>Sends what the own player did since the last time, and where he stands; false when he did nothing, and needn't be heard.</summary>
    public virtual bool SendBattleCmd(V3 curPos, bool isHeard = false)
    {
        if (needSendCmdList is not { } list || (list.CmdList.Count == 0 && !isHeard))
            return false;
        list.SendId = Clock.getSendId();
        Clock.Lead.Sent(list.SendId);
        list.CurFrame = Clock.LastFrame + 1;
        list.Fix = ObjManager.MyPlayer?.charData.corrections ?? 0;
        (list.PosX, list.PosY, list.PosZ) = Kept.Thousandths(curPos);
        ClientMgr.Instance?.SendToServer(list);
        reSetBattleCmd();
        return true;
    }

    /// <summary>Tells everybody how this player controls his character, as that decides what his keys do.</summary>
    public virtual void SendSettingBatStateCmd()
    {
        if (!isStart || !isReady)
            return;
        var own = new PlayerBattleInfo { PvpId = GameSceneManager.Instance!.MypvpId };
        InputSetting.Instance.initPlayerBattleInfo(own);
        ClientMgr.Instance?.SendToServer(new CharBattleCmdList { PvpId = -1, SendId = Clock.getSendId(), CmdList = { SyncCmd.Settings(own) } });
    }

    /// <summary>Throws the hook along the camera's view, which only this client knows.</summary>
    public virtual void SendGrapplingMsg(int pvpId, V3 camPos, V3 camFor)
    {
        if (needSendCmdList is not { } list)
            return;
        list.PvpId = pvpId;
        list.CmdList.Add(new BattleCmdMsg
        {
            CmdType = SynCmdType.Grappling,
            Value1 = (int)(camPos.X * 1000),
            Value2 = (int)(camPos.Y * 1000),
            Value3 = (int)(camPos.Z * 1000),
            Value4 = (int)(camFor.X * 1_000_000),
            Value5 = (int)(camFor.Y * 1_000_000),
            Value6 = (int)(camFor.Z * 1_000_000),
        });
    }

    /// <summary>Reports how fast link and pictures are.</summary>
    public virtual void OnSendDelay_Fps(int pvpId)
    {
        SyncFrameWindow window = Clock.GetSyncFrameWindow();
        ShowGameFPS? meter = ShowGameFPS.Instance;
        ClientMgr.Instance?.SendToServer(new SynDelayFps
        {
            PvpId = pvpId,
            HeightDelay = window.getHigh_AvgDelay(),
            AvgDelay = window.getAvgDelay(),
            LowDelay = window.getLow_AvgDelay(),
            HeightFps = meter?.H_FPS ?? 0,
            AvgFps = meter?.currFPS ?? 0,
            LowFps = meter?.L_FPS ?? 0,
        });
    }

    /// <summary>This client has loaded everything. Until the server knows who it is, nobody would hear that, so it is said again after the login.</summary>
    public virtual void SendReady()
    {
        hasLoaded = true;
        if (isReady)
            ClientMgr.Instance?.SendToServer(new BattleLoadingCompleted());
    }

    /// <summary>Tells the battle server whom this player watches.</summary>
    public virtual void SendChangeCameraTarget(int pvpId) => ClientMgr.Instance?.SendToServer(new CameraTargetChange { CameraTargetPvpId = pvpId });

    public virtual void SendKillAchievementCmd(int pvpId, List<int> achievementIds) =>
        ClientMgr.Instance?.SendToServer(new KillAchievementInfo { PvpId = pvpId, Achievements = { achievementIds } });

    /// <summary>A fallen player asks to come back.</summary>
    public void SendClientClickRebron()
    {
        ClientMgr.Instance?.SendToServer(new BattlePlayerClickReborn());
        SyncDeadReplay.instance.RelayUpdate(true);
    }

    public void SendNeedCmdMsgList(int beginF, int endF) => ClientMgr.Instance?.SendToServer(new BattleNeedMsgList { BeginFrame = beginF, EndFrame = endF });
    public void SendRevivePoint(int pvpId, V3 pos) => ClientMgr.Instance?.SendToServer(new ReviveInfo { PvpId = pvpId, RevivePos = Kept.Write(pos, null) });
    public void SendSelectRevenge(int pvpId, int HelperPvpid) => ClientMgr.Instance?.SendToServer(new SelectRevenge { PvpId = pvpId, HelperPvpId = HelperPvpid });
    public void SendTeammateHelpRevive(int pvpId, int MyCamp) => ClientMgr.Instance?.SendToServer(new HelpRevive { PvpId = pvpId, Camp = MyCamp });

    public void SendGMCommand(int commandId, int v1, int v2, int v3, int v4) =>
        ClientMgr.Instance?.SendToServer(new GMCommandInfo { CommandId = commandId, V1 = v1, V2 = v2, V3 = v3, V4 = v4 });

    public void OnPlayerSelectChar(int CharId)
    {
        if (BattleData.Instance.GetPlayer(Settings.UID ?? "") is { } own)
            ClientMgr.Instance?.SendToServer(new SelectCharMsg { UID = own.UID, CharID = CharId, CampID = own.Camp });
    }

    /// <summary>The loadout screen has changed what this player is armed with: the active gun, and the attachments of each by its id.</summary>
    void OnSendUserEquip(int activeWeapon, object equipment)
    {
        var msg = new SyncUserEquip { ActiveWeapon = activeWeapon };
        foreach (LuaValue key in (equipment as LuaTable)?.Keys() ?? [])
        {
            var gun = new WeaponOne { WeaponId = (int)key.Integer };
            using LuaTable? slots = ((LuaTable)equipment)[key.Integer].Table;
            for (int i = 1; i <= slots?.Length; i++)
            {
                if (slots[i].Integer is not 0 and var slot)
                    gun.EquipSlots.Add((int)slot);
            }
            msg.Models.Add(gun);
        }
        ClientMgr.Instance?.SendToServer(msg);
    }
}
