namespace LastCamp.Game.Battle;

/// <summary>
/// Special training: the camp that first wins most of the rounds wins the battle. Every round has a safe zone of its own and the map's
/// weapons, and the camps may change sides between rounds.
/// </summary>
[AutoRegistLua]
public sealed class BattleLogic_SpecialTraining : RoundBattleLogic
{
    const float ExitAfterFirst = 4;

    /// <summary>The teammate whom the camera went to after a death.</summary>
    int focusPlayerPvpId;

    bool SwitchesCamps => config?.SwitchCamp == 1;

    protected override void OnInit()
    {
        DebugLog.Log(isSinglePlayer ? "Rounds, alone" : "Rounds, with others");
        base.OnInit();
    }

    protected override void OnAddListener()
    {
        base.OnAddListener();
        heard.Add(SystemEvent.BATTLE_ROUND_START, CreatePoisonCircle);
        heard.Add<int, int>(SystemEvent.CHARACTER_ON_DEAD, OnPlayerDead);
        heard.Add<bool>(SystemEvent.ON_DEAD_REPLAY_END, OnDeadReplayEnd);
    }

    protected override void SetRoundUp() => CreateAllWeaponInScene(true);

    protected override void LeaveRound() => DestroyAllPoisonCircle();

    protected override void AfterRound()
    {
        int rounds = config?.RoundCount ?? 0;
        // A draw decides nothing, however many rounds there were.
        if (Data.GetCamp(Data.VictoryCampId) is { } winner && (winner.WinRoundTimes >= (rounds + 1) / 2 || history.Count >= rounds))
        {
            if (isCtrlPort)
                EndBattle();
            return;
        }
        if (SwitchesCamps)
            ChangeSides();
        if (isCtrlPort)
            CreateNewRoundCmd(RoundRules(SwitchesCamps ? ExitAfterFirst : 5));
    }

    /// <summary>Every peer comes to the same end of the round, so each changes sides by itself.</summary>
    static void ChangeSides()
    {
        const int First = 1, Second = 2;
        if (isSinglePlayer && Settings.MyCamp is First or Second)
            Settings.MyCamp = First + Second - Settings.MyCamp;
        Data.SwitchCamp(First, Second);
        if (Data.GetPlayerByPvpId(Map.MypvpId) is { } own)
            Map.MyCamp = own.Camp;
        EventCenter.sendForNativeLua(SystemEvent.BATTLE_CAMP_EXCHANGED, First, Second, true);
    }

    void OnPlayerDead(int pvpId, int camp)
    {
        if (CameraManager.Instance is not { } view || !view.StillFollows(pvpId))
            return;
        foreach (Player player in Objects.GetCharOnList())
        {
            if (player.charData.camp != view.targetCamp || player.isDead || player.IsDeadState())
                continue;
            view.FocusPlayer(player);
            focusPlayerPvpId = player.charData.PvpId;
        }
    }

    void OnDeadReplayEnd(bool forced)
    {
        if (focusPlayerPvpId > 0)
            CameraManager.Instance?.FocusPlayer(Objects.GetCharacterByPvpId(focusPlayerPvpId));
    }
}
