namespace LastCamp.Game.Actions.Framework;

/// <summary>Plays an authored timeline: each event becomes a command that runs when the action's frames reach it.</summary>
[AutoRegistLua]
public class CmdAction : ActionBase
{
    /// <summary>A command that jumps to its own frame would never end.</summary>
    const int MaxJumps = 8;

    public ActionData? actData;
    public string lastActionName = "";

    // For scripts; nothing here reads them.
    public float aniCmdSpeed = 1;
    public float fadeLength = 0.15f;

    /// <summary>Commands that undo something when the action is switched out.</summary>
    public readonly List<AFC_Base_Cmd> switchActionFunctions = [];
    public readonly List<AFC_Base_Cmd> frameFunctionList = [];

    /// <summary>The commands of the frame jumped to have run, so the next update only counts.</summary>
    public bool _justJumpAction;

    int jumps;
    int jumpDepth;

    /// <summary>Builds the commands, once for each pooled instance. An event that can't work is named in the log and left out.</summary>
    public override void init()
    {
        if (ActionManager.instance.GetActionData(poolname) is not { } definition)
            return;
        Build(definition, static (action, data, fault) =>
            DebugLog.LogError($"Action \"{action.poolname}\", event \"{data.eventName}\" at {data.time} s: {fault}"));
    }

    internal void Build(ActionData definition, Action<CmdAction, AFC_Base_Data, string> fault)
    {
        actData = definition;
        lastActionName = definition.actionName;
        lengh = definition.length;
        isLoop = definition.loop;
        totalFrame = Math.Max(FramesOf(definition.length), 1);
        foreach (AFC_Base_Data data in definition.cmdDataList)
        {
            if (AFC_Manager.Check(data) is { } problem)
            {
                fault(this, data, problem);
                continue;
            }
            AFC_Base_Cmd command = AFC_Manager.getAFC(data.eventName)!;
            command.init(data, this);
            AddActionFunction(command);
            if (command.hasSwitchFun)
                switchActionFunctions.Add(command);
        }
    }

    public void AddActionFunction(AFC_Base_Cmd command) => frameFunctionList.Add(command);

    public override void onGet()
    {
        jumpDepth = 0;
        base.onGet();
    }

    public override void InitAction(ObjBase obj)
    {
        base.InitAction(obj);
        Reset();
    }

    public void Reset()
    {
        foreach (AFC_Base_Cmd command in frameFunctionList)
            command.Reset();
        Resume();
    }

    /// <summary>Jumps and runs the commands there. A number handed over is the frame from which to catch up.</summary>
    public override void GotoFrame(int frame, ActionParams args)
    {
        if (jumpDepth >= MaxJumps)
        {
            DebugLog.LogError("action jumps in a circle", poolname, frame);
            return;
        }
        base.GotoFrame(frame, args);
        _previousFrameIndex = (args[0].IsNumber ? Math.Max(args[0].Int, 0) : frame) - 1;
        jumps++;
        jumpDepth++;
        int use = HandOuts;
        checkAndRunFrameFunction();
        if (use != HandOuts)
            return;
        jumpDepth--;
        _justJumpAction = true;
    }

    public override void Update()
    {
        if (_pause)
            return;
        lastFrameInt = currentFrameInt;
        currentFrame += speed;
        currentFrameInt = (int)MathF.Floor(currentFrame);
        int use = HandOuts;
        if (_justJumpAction)
            _justJumpAction = false;
        else
            checkAndRunFrameFunction();
        if (Runs(use))
            checkLoop();
    }

    /// <summary>Runs the commands of all frames passed since the last time.</summary>
    public void checkAndRunFrameFunction()
    {
        if (currentFrame > totalFrame)
        {
            currentFrame = totalFrame;
            currentFrameInt = totalFrame;
        }
        float frame = isLoop ? currentFrame % totalFrame : currentFrame;
        int steps = (int)MathF.Floor(frame - _previousFrameIndex);
        if (steps == 0 && !isLoop && currentFrame == totalFrame)
        {
            // Held at its end, so that an end refused by the state or the cancel rule is tried again.
            executeCmd(totalFrame);
            return;
        }

        int first = _previousFrameIndex + 1;
        int use = HandOuts;
        int jump = jumps;
        for (int i = 0; i < steps && Runs(use); i++)
        {
            // After a jump the counter belongs to the new place; the frames passed on the way here still run.
            if (jump == jumps)
                _previousFrameIndex = first + i;
            executeCmd(first + i);
        }
    }

    /// <summary>Runs the commands of one frame, until one of them replaces this action.</summary>
    public void executeCmd(int idx)
    {
        int use = HandOuts;
        for (int i = 0; i < frameFunctionList.Count && Runs(use); i++)
        {
            AFC_Base_Cmd command = frameFunctionList[i];
            if (idx == command.FrameId && !(command.onceEvent && command.executed))
            {
                command.executed = true;
                command.execute();
            }
            if (Runs(use) && command.needUpdate && !command.updateFinished
                && command.FrameId <= _previousFrameIndex && _previousFrameIndex <= command.MaxFrame)
                command.Update(_previousFrameIndex);
        }
    }

    public void checkLoop()
    {
        if (!isLoop || currentFrame < totalFrame)
            return;
        if (playSameActionNeedSwitchAct())
            executeSwichAction();
        currentFrame = -speed;
        currentFrameInt = (int)MathF.Floor(currentFrame);
        _previousFrameIndex = -1;
        foreach (AFC_Base_Cmd command in frameFunctionList)
            command.updateFinished = false;
    }

    public override void executeSwichAction()
    {
        foreach (AFC_Base_Cmd command in switchActionFunctions)
            command.switchCmd();
    }

    public bool playSameActionNeedSwitchAct() => actData is { actionEndToSwitchAct: true };

    public override void onRecycle()
    {
        foreach (AFC_Base_Cmd command in frameFunctionList)
            command.StopListening();
        base.onRecycle();
        if (actData == ActionManager.instance.GetActionData(poolname))
            return;
        // The label has another definition by now: this instance must not come out of the pool again.
        isRecycleState = true;
        Release();
    }

    public override void onRelease()
    {
        actData = null;
        switchActionFunctions.Clear();
        foreach (AFC_Base_Cmd command in frameFunctionList)
            command.Release();
        frameFunctionList.Clear();
    }

    /// <summary>Logic frames that cover this time. Single precision throughout: 0.2 s are 3 frames, not 4.</summary>
    internal static int FramesOf(float seconds) => (int)MathF.Ceiling(seconds * GameSettings.Instance.FixFrameRate);

    /// <summary>A command may have sent this action to its pool, and another one may have taken it out again.</summary>
    bool Runs(int use) => use == HandOuts && !isRecycleState;
}
