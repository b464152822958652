namespace LastCamp.Game.Objects;

public partial class Player
{
    /// <summary>A downed teammate is near enough to be revived.</summary>
    public bool needRescueTeammate;

    /// <summary>What the scripts were told last.</summary>
    public bool lastNeedRescueTeammate;

    /// <summary>The teammate whom the rescue button would revive.</summary>
    public int RescuePvpId { get; set; }

    public bool NeedCheck() =>
        isCamTarget() && IsBattleRoyale && !charData.Is_AI
        && charData.currentBaseAction is not (GameEnum.ActionLabel.Rescue or GameEnum.ActionLabel.RescueSelf)
        && GetFSM()?.GetCurState() is CommandState { Stands: true };

    /// <summary>Looks for the nearest downed teammate within reach.</summary>
    public void CheckTeamState()
    {
        RescuePvpId = 0;
        float nearest = float.MaxValue;
        foreach (Player mate in Registry.GetCharOnList())
        {
            CharData data = mate.charData;
            if (ReferenceEquals(mate, this) || data.camp != charData.camp || mate.GetCurStateID() != GameEnum.CharState.Char_NearDeath
                || data.currentBaseAction is GameEnum.ActionLabel.BeRescued or GameEnum.ActionLabel.RescueSelf)
                continue;
            float distance = SimMath.Distance(mate.trans.Position, trans.Position);
            if (distance >= nearest || distance > data.GetRescueItem()?.RescueDistance)
                continue;
            nearest = distance;
            RescuePvpId = data.PvpId;
        }
        needRescueTeammate = RescuePvpId != 0;
        if (needRescueTeammate != lastNeedRescueTeammate)
            TellRescue(needRescueTeammate);
    }

    void TellRescue(bool possible)
    {
        lastNeedRescueTeammate = possible;
        needRescueTeammate = possible;
        EventCenter.sendForLua(SystemEvent.ON_NEARDEATH_TEAMMATE_AROUND, possible);
    }

    public void StartRescue() => GetCmdPart().On_KeyState(GameEnum.KeyInput.Rescue, RescuePvpId, 0);

    /// <summary>
    /// The other half of kneeling. Only together: being rescued alone would stop the bleeding and bar every later rescue. But where others decide,
    /// they have seen him kneel, whatever he does by now on his own device.
    /// </summary>
    internal void TakeHold(int pvpId)
    {
        bool kneels = charData.currentBaseAction == GameEnum.ActionLabel.Rescue || !GameSettings.isCtrlPort;
        if (kneels && pvpId != charData.PvpId && Registry.GetCharacterByPvpId(pvpId) is { } mate)
            mate.Act(GameEnum.ActionLabel.BeRescued);
    }

    /// <summary>The revive is done, of a teammate or of oneself.</summary>
    public void RescueComplete(int teamPvpId)
    {
        // Whoever died in this very frame stays dead.
        if (Registry.GetCharacterByPvpId(teamPvpId) is { } mate && mate.GetCurStateID() == GameEnum.CharState.Char_NearDeath)
        {
            mate.StandUp();
            BattleData.Instance.AddRescueCount(charData.PvpId);
        }
        if (teamPvpId == charData.PvpId)
            GetEvent().send(SystemEvent.ON_RESCUE_SELF_COMPLETE);
        if (charData.camp == CameraManager.Instance!.targetCamp)
            EventCenter.sendForLua(SystemEvent.ON_RESCUE_COMPLETE, charData.PvpId, charData.camp);
        Act(Crouches ? GameEnum.ActionLabel.Crouch : GameEnum.ActionLabel.Stand);
    }

    /// <summary>Ends lying downed.</summary>
    internal void StandUp()
    {
        charData.SetHp(charData.GetRescueItem()?.RescueHP ?? charData.HPCur);
        charData.serverDead = GameEnum.CharDeadState.Live;
        ChangeState(GameEnum.CharState.Char_Idle, null, true);
    }
}
