namespace LastCamp.Game.Actions.Framework;

/// <summary>
/// A command of a timeline: does something when the action reaches its frame, may go on for a while, and may undo it when another
/// action takes over. Made once for each event of each pooled action.
/// </summary>
public abstract class AFC_Base_Cmd
{
    /// <summary>Has run since the action was started from another one.</summary>
    public bool executed;
    public bool onceEvent;
    public AFC_Base_Data afcData = null!;
    public CmdAction action = null!;
    public int _frameId;
    public int _maxFrame = 1;

    /// <summary>Undoes its work when the action is switched out.</summary>
    public bool hasSwitchFun;
    public bool needUpdate;
    public bool updateFinished;

    public int FrameId => _frameId;

    /// <summary>The last frame on which a command that lasts is updated.</summary>
    public int MaxFrame => _maxFrame;

    /// <summary>Whoever runs the action, when that is a player.</summary>
    protected internal Player? Player => action.obj as Player;
    protected internal ObjBase? Obj => action.obj;

    public void init(AFC_Base_Data data, CmdAction owner)
    {
        afcData = data;
        action = owner;
        _frameId = CmdAction.FramesOf(data.time);
        needUpdate = data.isDuration;
        _maxFrame = _frameId + (needUpdate ? CmdAction.FramesOf(data.length) : 1);
        onceEvent = data.onceEvent;
        hasSwitchFun = Bool("onActinCancel");
        onInit();
    }

    /// <summary>Reads what the event says and is needed in another form.</summary>
    public virtual void onInit() { }

    /// <summary>The action has reached the command's frame.</summary>
    public virtual void execute() { }

    /// <summary>One frame of a command that lasts.</summary>
    public virtual void Update(int curFrame) { }

    /// <summary>The action is switched out, and the event asked for an undo.</summary>
    public virtual void onSwitchCmd() { }

    /// <summary>The action starts anew from another one.</summary>
    public virtual void onReset() { }

    public virtual void onRelease() { }

    /// <summary>The action has ended, undone or not: nobody may call this command any more.</summary>
    public virtual void StopListening() { }

    public void switchCmd()
    {
        onSwitchCmd();
        updateFinished = true;
    }

    public void Reset()
    {
        onReset();
        executed = false;
        updateFinished = false;
    }

    public void Release()
    {
        onRelease();
        StopListening();
    }

    /// <summary>Values of the event by name. Required ones are there: the event was checked before the command was made.</summary>
    protected internal int Int(string name) => afcData.IntAbb.GetValueOrDefault(name);
    protected internal float Float(string name) => afcData.floatAbb.GetValueOrDefault(name);
    protected internal bool Bool(string name) => afcData.BoolAbb.GetValueOrDefault(name);
    protected internal string Text(string name) => afcData.StringAbb.GetValueOrDefault(name, "");
    protected internal V3 Vector(string name) => afcData.Vec3Abb.GetValueOrDefault(name);

    /// <summary>Lets any label replace the action from now on.</summary>
    protected internal void AllowAnything() => action.cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;

    /// <summary>Starts the label the event names, in the way it says.</summary>
    protected internal bool Transit()
    {
        int previous = Int("previousFrame");
        ActionParams args = previous == -1 ? default : [(float)previous];
        return Obj is { } who && who.doActionSkillByLabel(Text("actionName"), Int("startFrame"), Bool("chkCancelLv"), args, Int("skillId"));
    }

    /// <summary>Jumps within the own timeline; -1 stays.</summary>
    protected internal void JumpTo(int frame)
    {
        if (frame != -1)
            action.GotoFrame(frame, default);
    }

    /// <summary>Tells that the command met somebody it can't work on.</summary>
    protected internal void LogNobody(bool noPlayer) => DebugLog.LogError($"The command \"{afcData.eventName}\" of an action has {(noPlayer ? "nobody" : "nothing")} to act on");
}
