namespace LastCamp.Game.Objects;

/// <summary>
/// A fighter. To the plain object it adds its data, a state machine that decides which commands and actions pass, a controller, and parts
/// that are made on first use and stay with it from life to life.
/// </summary>
[AutoRegistLua]
public partial class Character : ObjBase, ILinkJudgePart
{
    public int CharId; // table row; 0 for none
    public bool InitIK; // a fighter with inverse kinematics, not a model in a menu
    public bool NeedShowDamgeText;
    public readonly OrderedDictionary<int, ISyncObj> syncObjList = []; // what this character spawned, by its own ids
    public CharData charData = null!;

    protected Controller? ctrl;
    StateMachine<Character>? m_FSM;
    AniPart? aniUpPart, aniAddPart, spareUp, spareAdd;
    SkillPart? skillPart;
    BuffPart? buffPart;
    CmdPart? cmdPart;
    RavlenPart? ravlenPart;
    SignPart? signPart;
    LinkJudgePart? linkJudgePart;
    SteryShopPart? steryShopPart;
    NetSyncPart? netSyncPart;

    /// <summary>Farther than anybody runs, falls or is thrown: he went through a portal.</summary>
    protected override float Leap => 2 * JumpAction.MaxUpSpeed;

    /// <summary>Who steers the character; a new kind brings its own controller.</summary>
    public virtual GameEnum.CtrlType ctrlType
    {
        get => charData.ctrlType;
        set
        {
            if (charData.ctrlType == value)
                return;
            charData.ctrlType = value;
            ctrl?.recycleSelf();
            ctrl = CtrlManager.Instance?.getController(value);
            ctrl?.init(this);
        }
    }

    public virtual Controller? GetCtrl() => ctrl;

    public override void init()
    {
        base.init();
        endPos = FineEndPos = default;
    }

    /// <summary>Takes over the data that a battle id left behind.</summary>
    public virtual void initPvpData(CharData known)
    {
        charData = known;
        dataNode = known.Node;
        initData();
        GetRavlenPart();
    }

    /// <summary>Sets the character up for a battle or a menu.</summary>
    public override void initData()
    {
        if (charData == null)
        {
            if (dataNode == null)
                dataNode = new Node("CharData");
            dataNode.SetParent(ObjManager.Instance.charDataNode);
            dataNode.LocalPosition = default;
            charData = dataNode.Add<CharData>();
        }
        syncObjList.Clear();
        objData = charData;
        Elayer = ELayer.Player;
        charData.init(this);
        charData.isUIchar = !InitIK;
        SeeDic = 500;
        noChkCameraDic = true;
        if (CharId != 0)
            charData.doExcelDataCover(CharId);
        initStateMachine();
        InitMoves();
        ChangeState(GameEnum.CharState.Char_Idle, null, false);
        ActAnyway(charData.initAction);
        ActAnyway(GameEnum.ActionLabel.UpIdle);
        ActAnyway(GameEnum.ActionLabel.AddIdle);
        Listen();
        ChangeBodyRotateImm();
        StopSyncRot = false;
        signPart?.Init(this);
        GetRavlenPart();
    }

    public override void ReName()
    {
        (nodeTrans.Name, dataNode.Name) = charData.NodeNames(_name);
    }

    /// <summary>Centres the footprint on the character.</summary>
    public virtual void resetRect()
    {
        V3 at = nodeTrans.Position;
        rect = new Rect(at.X - 1, at.Z - 1, 2, 2);
    }

    /// <summary>Whether this program raises the character's commands. All others only run them.</summary>
    public bool IsSteeredHere => GameSettings.IsSingleMode || (charData.Is_AI ? GameSettings.IsServerPort : charData.isMyPlayer && !GameSettings.IsServerPort);

    /// <summary>The camera follows this character.</summary>
    public virtual bool isCamTarget() => CameraManager.Instance?.target == this;

    public virtual void initStateMachine()
    {
        if (m_FSM is not null)
            return;
        m_FSM = new StateMachine<Character>(this);
        CharStates.Register(m_FSM);
    }

    /// <summary>Changes the state, with <paramref name="checkDic"/> only when the new state agrees. The present state may be entered again.</summary>
    public void ChangeState(int charState, object? param, bool checkDic)
    {
        m_FSM?.ChangeState(charState, param, checkDic);
        charData.currentCharState = GetCurStateID();
    }

    /// <summary>A character without a state machine counts as dead.</summary>
    public int GetCurStateID() => m_FSM?.GetCurStateID() ?? GameEnum.CharState.Char_Dead;

    public virtual StateMachine<Character>? GetFSM() => m_FSM;

    public virtual bool IsDeadState() => isRecycleState || isDead || GetCurStateID() == GameEnum.CharState.Char_Dead;

    /// <summary>Every action of a character starts here: its state must allow it, then the action runner.</summary>
    public override bool doActionSkillByLabel(string actionLabel, int frame, bool chkCancelLv, ActionParams param, int skillID) =>
        m_FSM?.GetCurState() is { } state && state.CanDoAction(actionLabel)
        && GetSkillPart().doActionSkillByLabel(actionLabel, frame, chkCancelLv, param, skillID, false);

    /// <summary>Back to standing about.</summary>
    public void ResetStateAction()
    {
        charData.dirPos = default;
        charData.isDashing = charData.isMoving = false;
        ChangeState(GameEnum.CharState.Char_Idle, null, false);
        ActAnyway(GameEnum.ActionLabel.Stand);
        ActAnyway(GameEnum.ActionLabel.UpIdle);
        ActAnyway(GameEnum.ActionLabel.AddIdle);
        GetMovePart().StopMove(false, true, true);
    }

    protected override void setDataParent() { }

    DynamicDelegate.Callback? moveEnds;
    DynamicDelegate.Callback<int, SynHurtInfo>? hitsEnemy;

    // Removed first, so that setting up twice leaves one listener each.
    void Listen()
    {
        moveEnds ??= onMoveEnd;
        hitsEnemy ??= OnHitEnemy;
        Deafen();
        EventDispatcher events = GetEvent();
        events.addListener(CharEvent.Move_End, moveEnds);
        events.addListener(SystemEvent.CHARACTER_ON_ATTACK, hitsEnemy);
    }

    void Deafen()
    {
        EventDispatcher events = GetEvent();
        events.removeListener(CharEvent.Move_End, moveEnds);
        events.removeListener(SystemEvent.CHARACTER_ON_ATTACK, hitsEnemy);
    }
}
