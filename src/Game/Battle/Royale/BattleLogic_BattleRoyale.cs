namespace LastCamp.Game.Battle;

/// <summary>
/// The battle royale: squads leave an air ship over the island, and the last camp on its feet wins. Each phase is a state of its own, which
/// every peer enters with the phase; only the side that decides the battle asks for the next one.
/// </summary>
[AutoRegistLua]
public sealed class BattleLogic_BattleRoyale : BattleLogicBase
{
    /// <summary>Forty bots share the thinking among so many frames.</summary>
    const int ThinkGroups = 5;

    /// <summary>Seconds in which a link is mended that has only stumbled.</summary>
    const int BrokenLink = 10;

    StateMachine<BattleLogic_BattleRoyale>? m_FSM;

    /// <summary>The fight that this program plays or follows; none in other modes and phases.</summary>
    internal static BattleRoyaleBattlingState? Fight => (BattleManager.Instance?.BattleScene?.logic as BattleLogic_BattleRoyale)?.GetCurState() as BattleRoyaleBattlingState;

    public override int MaxReconnectedTime => GameConfig.MaxRoyaleReconnectedFrame;

    /// <summary>Whoever comes back to a camp that is out would load the map for nothing.</summary>
    protected override int LongestAbsence(PlayerBattleInfo player) =>
        Phase == BattlePhase.Battle && player.Status == PlayerBattleStatus.Entered && BattleRoyaleBattlingState.IsOut(player.Camp) ? BrokenLink * Settings.FixFrameRate : base.LongestAbsence(player);

    public State<BattleLogic_BattleRoyale>? GetCurState() => m_FSM?.GetCurState();

    public void ChangeState(BattlePhase phase, object? param, bool EnterCheck) => m_FSM?.ChangeState((int)phase, param, EnterCheck);

    /// <summary>Sends somebody away for good.</summary>
    public void KickOut(string uid)
    {
        RequestKickOut(uid);
        if (!Settings.UIDBlackList.Contains(uid))
            Settings.UIDBlackList.Add(uid);
        if (isServer && Data.GetPlayer(uid) is { PvpId: > 0 and int pvpId })
            Orders?.Disconnect(pvpId);
    }

    protected override void OnInit()
    {
        Engine.App.NeverSleeps = true;
        DebugLog.Log(isSinglePlayer ? "Last Camp, alone" : isServer ? "Last Camp, as server" : "Last Camp, with others");
        m_FSM = new StateMachine<BattleLogic_BattleRoyale>(this);
        m_FSM.RegisterState(new BattleRoyaleNoneState(m_FSM));
        m_FSM.RegisterState(new BattleRoyaleWaitingState(m_FSM));
        m_FSM.RegisterState(new BattleRoyaleReadyState(m_FSM));
        m_FSM.RegisterState(new BattleRoyaleBattlingState(m_FSM));
        m_FSM.RegisterState(new BattleRoyaleFinishedState(m_FSM));
        m_FSM.RegisterState(new BattleRoyaleExitState(m_FSM));
        Follow(BattlePhase.None);
        if (mapConfig?.Center is [float x, float z, ..])
            Map.initQuadTree(2 * x, 2 * z);
        AIManager.Instance.reSetUpdateGroupCount(ThinkGroups);
    }

    protected override void OnStart() => OpenFrames();

    protected override void OnBattleBegin() => Follow(BattlePhase.Waiting);
    protected override void OnBattleReadying() => Follow(BattlePhase.Prepare);
    protected override void OnBattleStart() => Follow(BattlePhase.Battle);
    protected override void OnBattleFinished() => Follow(BattlePhase.Finished);
    protected override void OnBattleEnd() => Follow(BattlePhase.Exited);

    protected override void OnUpdate(float dt)
    {
        if (m_FSM is null)
            return;
        Resume();
        m_FSM.Update();
    }

    internal override void Resume()
    {
        if (m_FSM is not null && m_FSM.GetCurStateID() != (int)Phase)
            Follow(Phase);
    }

    protected override void OnStop()
    {
        if (m_FSM?.GetCurStateID() is not ((int)BattlePhase.None or (int)BattlePhase.Exited))
            Follow(BattlePhase.Exited);
        if (!isServer)
            SoundManager.ClearAllBanks();
    }

    protected override void OnRelease()
    {
        Follow(BattlePhase.None);
        m_FSM?.UnRegisterAllState();
        Map.RemoveAchievementManager();
    }

    protected override void OnPlayerEnter(int pvpId)
    {
        base.OnPlayerEnter(pvpId);
        (GetCurState() as BattleRoyaleStateBase)?.OnPlayerEnter(pvpId);
    }

    protected override void OnPlayerExit(int pvpId)
    {
        base.OnPlayerExit(pvpId);
        (GetCurState() as BattleRoyaleStateBase)?.OnPlayerExit(pvpId);
    }

    /// <summary>Whoever leaves gets his result at once; before the flight there is none.</summary>
    protected override void OnPlayerQuitPush(UserQuitBattlePush msg)
    {
        base.OnPlayerQuitPush(msg);
        if (!Settings.IsHostedServer || Data.GetPlayer(msg.Uid) is not { isSendSettlement: false } player)
            return;
        if (Phase is BattlePhase.Waiting or BattlePhase.Prepare)
        {
            player.isSendSettlement = player.ignoreSendSettlement = true;
            return;
        }
        ServerMain.Instance?.SendSurvivalSettlement(player, isFinish: false);
        DebugLog.Log("Left before the end");
    }

    protected override void OnPlayerKilled(KillInfo kill)
    {
        base.OnPlayerKilled(kill);
        if (!isServer)
            return;
        PlayerBattleInfo? killer = Data.GetPlayerByPvpId(kill.killerPvpId), victim = Data.GetPlayerByPvpId(kill.victimPvpId);
        DebugLog.Log($"{kill.killerPvpId} ({killer?.KillTimes ?? -1} kills) took out {kill.victimPvpId} ({victim?.DiedTimes ?? -1} deaths) with {kill.weaponId}");
    }

    void Follow(BattlePhase phase) => ChangeState(phase, null, true);
}
