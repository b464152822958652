namespace LastCamp.Game.Battle;

public abstract partial class BattleLogicBase
{
    /// <summary>How many frames a player may stay away.</summary>
    public virtual int MaxReconnectedTime => GameConfig.MaxReconnectedFrame;

    protected virtual void OnPlayerConnected(int pvpId, int frame)
    {
        if (Data.GetPlayerByPvpId(pvpId) is not { } player)
            return;
        player.ConnectionStatus = PlayerConnectionStatus.Connected;
        player.ConnectedFrameId = frame;
    }

    protected virtual void OnPlayerDisconnected(int pvpId, int frame)
    {
        if (Data.GetPlayerByPvpId(pvpId) is not { } player)
            return;
        player.ConnectionStatus = PlayerConnectionStatus.Disconnected;
        player.DisconnectedFrameId = frame;
    }

    protected virtual void OnPlayerEnter(int pvpId) => SetStatus(pvpId, PlayerBattleStatus.Entered);
    protected virtual void OnPlayerExit(int pvpId) => SetStatus(pvpId, PlayerBattleStatus.Exited);

    /// <summary>Drops people who stay away too long, and ends a battle that only bots attend.</summary>
    protected virtual void CheckPlayerDisconnect()
    {
        if (!isServer)
            return;
        bool nobody = true;
        foreach (PlayerBattleInfo player in Data.players.Values)
        {
            if (player.IsAI || (player.ConnectionStatus != PlayerConnectionStatus.Connected && player.Status is PlayerBattleStatus.Exiting or PlayerBattleStatus.Exited))
                continue;
            nobody = false;
            if (player.ConnectionStatus != PlayerConnectionStatus.Connected && Now - player.DisconnectedFrameId > LongestAbsence(player))
                Drop(player);
        }
        if (nobody)
            EndEmptyBattle();
        else
            EmptyPlayerFrameId = 0;
    }

    // Whoever has not been here yet may have a slow device, or start his game anew.
    protected virtual int LongestAbsence(PlayerBattleInfo player) => player.Status == PlayerBattleStatus.None ? GameConfig.MaxRoyaleReconnectedFrame : MaxReconnectedTime;

    void Drop(PlayerBattleInfo player)
    {
        player.Status = PlayerBattleStatus.Exiting;
        if (Settings.IsHostedServer)
            RequestKickOut(player.UID);
        else
            Orders?.addPlayerExitCmd(player.PvpId);
    }

    void EndEmptyBattle()
    {
        if (EmptyPlayerFrameId == 0 && Phase == BattlePhase.Battle)
        {
            EmptyPlayerFrameId = Now;
            DebugLog.Log("All people have left, in frame", Now);
        }
        if (EmptyPlayerFrameId >= 1 && Now - EmptyPlayerFrameId > GameConfig.EmptyBattleExitFrame && Phase is BattlePhase.Prepare or BattlePhase.Battle)
            Announce(SystemEvent.BATTLELOGIC_ON_STOP);
    }

    protected virtual void RequestKickOut(string uid)
    {
        DebugLog.Log("Asks to leave:", uid);
        ServerMsgHandler.Instance.Send(Md.BATTLE_CMD.KickOutBattle, new KickOutBattle { Uid = uid });
    }

    protected virtual void OnPlayerKickoutRsp(KickOutBattleRsp msg)
    {
        DebugLog.Log("May leave");
        if (msg.ErrorCode != 0)
            DebugLog.LogError("Kick out player failed, ErrorCode:", msg.ErrorCode);
    }

    protected virtual void OnPlayerQuitPush(UserQuitBattlePush msg)
    {
        if (msg.Uid.Length == 0)
            DebugLog.LogError("Quit player uid is null");
        else
            LetGo(msg.Uid);
    }

    /// <summary>People join a running battle, and bots make room for them.</summary>
    protected virtual void OnPlayerJoinPush(MidwayJoinPush msg)
    {
        if (!Settings.IsHostedServer)
            return;
        foreach (string uid in msg.AiList)
        {
            DebugLog.Log("A bot gives its place to a player:", uid);
            LetGo(uid);
        }
        foreach (BattleUserInfo user in msg.UserInfo.Values)
        {
            string uid = user.UID;
            int team = user.CampId, camp = Data.GetCurrentCamp(team);
            DebugLog.Log("Joins during the battle:", uid, team, camp);
            user.CampId = camp;
            if (!Settings.UIDWhiteList.Contains(uid))
                Settings.UIDWhiteList.Add(uid);
            Data.RemovePlayer(uid);
            // After a change of sides the team still has its first number, and leads to the camp where its players are now.
            PlayerBattleInfo player = Data.AddPlayer(uid, team, camp, user.NickName, user.IsAi, user.CharacterId,
                user.ExtraPassiveSkill, user.ExtraPassiveSkill1, user.ExtraPassiveSkill2, user.ExtraActiveSkill);
            player.Bring(user);
            player.PvpId = player.CameraTargetPvpId = SyncServerGameFrame.GetPvpId(uid);
            player.Status = PlayerBattleStatus.None;
            player.DisconnectedFrameId = Now;
            Orders?.BroadcastPlayerInfo(uid);
        }
    }

    /// <summary>Lets a player leave on all peers.</summary>
    protected void LetGo(string uid)
    {
        if (Data.GetPlayer(uid) is not { } player)
        {
            DebugLog.LogError($"Quit player({uid}) doesn't exist.");
            return;
        }
        if (player.Status is PlayerBattleStatus.None or PlayerBattleStatus.Entered)
            player.Status = PlayerBattleStatus.Exiting;
        Orders?.addPlayerExitCmd(player.PvpId);
        // Whoever was sent away doesn't always go by himself.
        Orders?.Disconnect(player.PvpId);
    }

    void SetStatus(int pvpId, PlayerBattleStatus status)
    {
        if (Data.GetPlayerByPvpId(pvpId) is not { } player)
            return;
        player.Status = status;
        Data.Rank(player);
    }

    protected virtual void GetAllBronPoint() => SpawnMarkers.Read();

    protected virtual BornPoint GetRandomPos(BornType camp) => Map.GetRandomPos((int)camp);
}
