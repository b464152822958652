namespace LastCamp.Game.Battle;

/// <summary>One phase of a battle royale. Its effects happen on every peer, its decisions only where the battle is decided.</summary>
public abstract class BattleRoyaleStateBase(StateMachine<BattleLogic_BattleRoyale> machine, BattlePhase phase)
    : State<BattleLogic_BattleRoyale>(machine, (int)phase)
{
    private protected Transition transition;

    /// <summary>Events that the phase follows.</summary>
    protected readonly Subscriptions heard = new();

    /// <summary>Seconds since the phase was entered.</summary>
    protected float _passedTime;

    /// <summary>Seconds that the phase lasts here.</summary>
    protected float _restTime;

    /// <summary>Seconds until the phase is over.</summary>
    internal float RestSeconds => MathF.Max(_restTime - _passedTime, 0);

    protected static GameSettings Settings => GameSettings.Instance;
    protected static ObjManager Objects => ObjManager.Instance;
    protected static GameSceneManager Map => GameSceneManager.Instance!;
    protected static BattleData Data => BattleData.Instance;

    /// <summary>Whoever decides the battle gives orders; the others have nobody to give them.</summary>
    protected static SyncServerGameFrame? Orders => SyncServerGameFrame.Instance;

    protected static bool Decides => GameSettings.isCtrlPort;
    protected BattleLogic_BattleRoyale Rules => GetOwner()!;

    public override bool EnterStateChk(int nStateID) => true;

    public override void Enter(object? param)
    {
        transition.Done();
        _passedTime = 0;
        OnAddListener();
        OnEnter(param);
    }

    public override void Leave()
    {
        OnLeave();
        OnRemoveListener();
    }

    public override void Update() => _passedTime += Settings.fixDeltaTime;
    public override void Release() { }
    public override void OnEvent(string nEventID, CmdEvtBase evtBase) { }
    public override bool CanDoAction(string ActionLabel) => false;

    public virtual void OnPlayerEnter(int pvpId) { }
    public virtual void OnPlayerExit(int pvpId) { }
    public abstract void OnEnter(object? param);
    public virtual void OnAddListener() { }
    public virtual void OnRemoveListener() => heard.End();
    public virtual void OnLeave() { }

    /// <summary>The numbers of a row of battle settings.</summary>
    protected static float Config(int row, int index = 0) => ExcelData.BattleConfig.Find(row)?.Para is { } para && index < para.Length ? para[index] : 0;

    /// <summary>Shows somebody who lives: the one asked for, or else the last of all.</summary>
    protected static void WatchPlayer(int pvpId)
    {
        if (CameraManager.Instance is not { } view)
            return;
        if (Objects.GetCharacterByPvpId(pvpId) is { } wanted && Lives(wanted))
            view.FocusPlayer(wanted);
        else if (Objects.GetCharOnList().FindLast(Lives) is { } last)
            view.FocusPlayer(last);
    }

    /// <summary>Whoever comes into a battle in which he is out watches a mate, else his killer or one of his camp, else anybody.</summary>
    protected static void WatchOnEnter(int pvpId)
    {
        // Who is knocked down needs to see himself.
        if (GameSettings.IsServerPort || pvpId != Map.MypvpId || (Objects.GetCharacterByPvpId(pvpId) is { } own && Lives(own)))
            return;
        if (Objects.GetAliveTeammate(pvpId) is [int mate, ..])
            WatchPlayer(mate);
        else if (Data.GetPlayerByPvpId(pvpId) is { RevengeTargetPvpId: > 0 and int enemy })
            WatchPlayer(Objects.GetCharacterByPvpId(enemy) is not null ? enemy : Objects.GetAliveTeammate(enemy) is [int his, ..] ? his : -1);
        else
            WatchPlayer(-1);
    }

    static bool Lives(Player player) => !player.isDead && !player.IsDeadState();
}
