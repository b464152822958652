namespace LastCamp.Game.Actions.Framework;

/// <summary>
/// Something an object does over time: standing, reloading, a sword swing, a box lid opening. Counts logic frames, can be
/// frozen and slowed, and says how easily another action may replace it. Comes from a pool under its label.
/// </summary>
[AutoRegistLua]
public abstract partial class ActionBase : PoolObj
{
    /// <summary>The label.</summary>
    public string name => poolname;

    /// <summary>Whoever acts; none while the action lies in its pool.</summary>
    public ObjBase? obj;
    public GameEnum.ActionType actionType;
    public int actionLayer;
    public bool isCostStaminaAction;

    /// <summary>Seconds; set for authored actions only.</summary>
    public float lengh;

    /// <summary>Length in logic frames; 0 for an action that does not count them.</summary>
    public int totalFrame;
    public float currentFrame;
    public int currentFrameInt;

    /// <summary>The last frame whose commands have run.</summary>
    public int _previousFrameIndex = -1;
    public bool _pause;

    /// <summary>The action corrects the pose after the animator.</summary>
    public bool activeIK;

    /// <summary>The skill this action was started for; 0 for none.</summary>
    public int skillActionId;

    /// <summary>Frames gained in one logic frame.</summary>
    public float speed = 1;
    public bool isLoop;

    /// <summary>What another label must bring to replace this action now; actions lower it when their end may be cut.</summary>
    public int cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
    public int defultPriority = GameEnum.CancelPriority.Stand_Move_Null;

    bool wasUsed;
    int ownSkillId;
    bool ownStaminaCost;

    /// <summary>Binds the action to whoever will act; <see cref="Begin"/> follows.</summary>
    public virtual void InitAction(ObjBase obj)
    {
        this.obj = obj;
        speed = obj.objData.PlaySpeed;
        BindHits(obj);
    }

    /// <summary>Starts the action, or starts it again, at this frame.</summary>
    public virtual void Begin(int frame, ActionParams args)
    {
        frame = Math.Max(frame, 0);
        cancelPriorityLimit = defultPriority;
        currentFrame = currentFrameInt = lastFrameInt = frame;
        BeginSwing();
        NoteSwing();
        GotoFrame(frame, args);
    }

    /// <summary>Jumps to a frame, as late joiners do into actions that run already.</summary>
    public virtual void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        currentFrameInt = frame;
    }

    /// <summary>One logic frame; not called while paused.</summary>
    public virtual void Update()
    {
        if (_pause || totalFrame == 0)
            return;
        lastFrameInt = currentFrameInt;
        currentFrame = MathF.Min(currentFrame + speed, totalFrame);
        if (currentFrame >= totalFrame && isLoop)
            currentFrame = 0;
        currentFrameInt = (int)MathF.Floor(currentFrame);
    }

    /// <summary>Logic frames until it ends by itself; 0 if it waits for something else.</summary>
    internal virtual int FramesLeft => isLoop || _pause ? 0 : (int)MathF.Ceiling((totalFrame - currentFrame) / speed);

    /// <summary>After everybody has moved; melee hits are tested here.</summary>
    public virtual void LateUpdate() => TestHitWindow();

    /// <summary>Shows how the action goes on in a picture. It must not change anything but what is seen.</summary>
    public virtual void Show(float seconds) { }

    /// <summary>Corrects the pose of one animator layer, when <see cref="activeIK"/> asks for it.</summary>
    public virtual void onAnimatorIK(int layerIndex) { }

    /// <summary>The owner was rebuilt from a snapshot and runs this action again.</summary>
    public virtual void OnReconnect() { }

    /// <summary>Another action takes over: undoes what this one set.</summary>
    public virtual void executeSwichAction() { }

    /// <summary>The action has been replaced, but has not left its layer yet.</summary>
    internal bool IsSwitchedOut { get; private set; }

    /// <summary>Switches the action out, once a use: an undo may start a label that would switch it out again.</summary>
    internal void SwitchOut()
    {
        if (IsSwitchedOut)
            return;
        IsSwitchedOut = true;
        executeSwichAction();
    }

    public void Paused()
    {
        _pause = true;
        if (obj is not null && obj.hasAni(actionLayer))
            obj.pauseAni(actionLayer);
    }

    public void Resume()
    {
        _pause = false;
        if (obj is not null && obj.hasAni(actionLayer))
            obj.resumeAni(actionLayer);
    }

    public void slowPaused(float speed) => SetSpeed(speed);
    public void slowResume(float speed) => SetSpeed(speed);

    public bool isPaused() => _pause;
    public bool isFinish() => currentFrame >= totalFrame;

    public override void onGet()
    {
        if (!wasUsed)
        {
            wasUsed = true;
            ownSkillId = skillActionId;
            ownStaminaCost = isCostStaminaAction;
        }
        // A late joiner's pools have another history than those of its peers: nothing of the last use may stay.
        skillActionId = ownSkillId;
        isCostStaminaAction = ownStaminaCost;
        currentFrame = currentFrameInt = lastFrameInt = 0;
        _pause = false;
        IsSwitchedOut = false;
        CanMulplyHit = false;
        cancelPriorityLimit = defultPriority;
    }

    public override void onRecycle()
    {
        obj = null;
        atker = null;
        hitData = null;
        FrameHittedMap.Clear();
    }

    void SetSpeed(float value)
    {
        speed = value;
        if (obj is not null && obj.hasAni(actionLayer) && obj.getAniPartByLayer(actionLayer) is { } part)
            part.speed = value;
    }
}
