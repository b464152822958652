namespace LastCamp.Game.Battle;

public sealed partial class BattleRound
{
    /// <summary>Brings everybody who is in the battle onto the field.</summary>
    public void GenerateAllPlayers()
    {
        if (!Decides)
            return;
        foreach (PlayerBattleInfo player in BattleData.Instance.players.Values)
        {
            if (player.Status == PlayerBattleStatus.Exited || player.PvpId < 1)
                continue;
            Create(player);
            if (player.IsAI)
                Orders?.addAiSettingCmd(player.PvpId);
        }
    }

    static void Create(PlayerBattleInfo player) => Orders?.addCreatCharCmd(player.PvpId, player.Camp, player.IsAI);

    /// <summary>Somebody enters while the round runs.</summary>
    public void OnPlayerEnter(int pvpId)
    {
        if (BattleData.Instance.GetPlayerByPvpId(pvpId) is not { } player)
        {
            DebugLog.LogError("No such player:", pvpId);
            return;
        }
        PlayerRoundInfo entry = Entry(player);
        if (Decides && entry.Status == PlayerRoundStatus.Normal && Objects.GetCharacterByPvpId(pvpId) is null)
            Create(player);
    }

    /// <summary>Somebody leaves the battle. Where nobody is revived, his camp fights on without him, and he can't return before the next round.</summary>
    public void OnPlayerExit(int pvpId)
    {
        if (Revivable)
        {
            Data.RemovePlayer(pvpId);
        }
        else if (Data.GetPlayer(pvpId) is { } entry)
        {
            entry.Status = PlayerRoundStatus.Died;
            EndWhenWon();
        }
    }

    PlayerRoundInfo Entry(PlayerBattleInfo player)
    {
        if (Data.GetPlayer(player.PvpId) is { } known)
            return known;
        Data.AddPlayer(player.UID, player.PvpId, player.TeamId, player.Camp);
        return Data.GetPlayer(player.PvpId)!;
    }

    void OnPlayerCreated(int pvpId)
    {
        if (Objects.GetCharacterByPvpId(pvpId) is not { } player)
            return;
        // Whoever is back plays on at once.
        if (player.charData.isMyPlayer)
            SyncDeadReplay.instance.RelayUpdate(true);
        if (Status != RoundStatus.Readying)
        {
            player.GetBuffPart().addBuff(RoundBuff, pvpId, 0);
        }
        else
        {
            player.SetBeginNoBattleCtrl(true);
            player.ActAnyway(GameEnum.ActionLabel.Stand);
            if (!IsServer)
                ObjManager.MyPlayer?.GetCmdPart().On_Joy_Up(false);
        }
        if (Data.GetPlayer(pvpId) is { } entry)
            entry.Status = PlayerRoundStatus.Normal;
        else if (BattleData.Instance.GetPlayerByPvpId(pvpId) is { } info)
            Entry(info);
        if (AIManager.Instance.ContainAI(pvpId))
            AIManager.Instance.StartAI(player);
    }

    void OnPlayerKilled(KillInfo kill)
    {
        if (Data.GetPlayer(kill.victimPvpId) is not { } entry)
        {
            DebugLog.LogError("No such player:", kill.victimPvpId);
            return;
        }
        entry.Status = PlayerRoundStatus.Dying;
        if (Objects.GetCharacterByPvpId(kill.victimPvpId) is not { } victim)
        {
            DebugLog.LogError("No such fighter:", kill.victimPvpId);
            return;
        }
        int killerCamp = Objects.GetCharacterByPvpId(kill.killerPvpId)?.charData.camp ?? 0;
        lastKill.Take(kill);
        if (kill.damageType != GameEnum.DamageType.PoisonCircle && killerCamp != victim.charData.camp)
            Data.AddKillTimes(kill.killerPvpId);
        EndWhenWon();
    }

    void EndWhenWon()
    {
        if (Status is not (RoundStatus.Started or RoundStatus.Overtime) || CheckVictory() is not (true, int camp))
            return;
        DebugLog.Log("The round is over; the winner is camp", camp);
        GameSettings.Instance.noDamage = true;
        VictoryCampId = camp;
        if (transition.IsOpen)
            End(camp);
    }

    void OnPlayerDied(int pvpId, int camp)
    {
        if (Data.GetPlayer(pvpId) is not { } entry)
            return;
        entry.Status = PlayerRoundStatus.Died;
        entry.ResurrectionTime = Options.ResurrectionTime;
        if (Options.OpenDeadReplay)
        {
            if (IsMultiplayer && !IsServer && ObjManager.MyPlayer?.charData.PvpId == pvpId && Status is not (RoundStatus.Stopped or RoundStatus.Exited)
                && !isSyncFinished && SyncClientGameFrame.Instance?.isChasingServerPlay() != true)
                SyncDeadReplay.instance.BeginToPlay(ReplayType.DeadReplay);
        }
        else if (CameraManager.Instance is { } view && view.StillFollows(pvpId))
        {
            WatchTeammate(view, entry.Camp);
        }
    }

    void WatchTeammate(CameraManager view, int camp)
    {
        Player? last = null;
        foreach (PlayerRoundInfo mate in Data.Players.Values)
        {
            if (mate.Status == PlayerRoundStatus.Normal && mate.Camp == camp && Objects.GetCharacterByPvpId(mate.PvpId) is { } alive)
                last = alive;
        }
        if (last is not null)
            view.FocusPlayer(last);
    }

    void CheckResurrection(float dt)
    {
        if (!Revivable)
            return;
        for (int i = 0; i < Data.Players.Count; i++)
        {
            PlayerRoundInfo player = Data.Players.GetAt(i).Value;
            if (player.Status != PlayerRoundStatus.Died)
                continue;
            player.ResurrectionTime -= dt;
            if (Decides && player.ResurrectionTime <= 0)
                RevivePlayer(player.PvpId);
        }
    }

    void RevivePlayer(int pvpId)
    {
        if (Data.GetPlayer(pvpId) is not { Status: PlayerRoundStatus.Died } entry)
            return;
        entry.Status = PlayerRoundStatus.Reviving;
        if (Decides && BattleData.Instance.GetPlayerByPvpId(pvpId) is { Status: not PlayerBattleStatus.Exited } player)
            Create(player);
    }

    /// <summary>The player asks to come back without waiting.</summary>
    void OnPlayerClickReborn(int pvpId)
    {
        if (Revivable)
            RevivePlayer(pvpId);
    }
}
