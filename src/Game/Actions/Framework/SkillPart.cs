namespace LastCamp.Game.Actions.Framework;

/// <summary>
/// What a player character does and can do: the actions on its three layers, and its skills. All behaviour starts here,
/// whether a state, a command, a skill or another action asks for it.
/// </summary>
[AutoRegistLua]
[KeptAs<RePlaySkillPartDataInfo>(ByHand = "HasUltimateSkill")]
public sealed partial class SkillPart
{
    readonly ActionSlot baseSlot = new();
    readonly ActionSlot upSlot = new();
    readonly ActionSlot addSlot = new();

    public Player? _char;

    /// <summary>Where the skill in use is aimed.</summary>
    public V3 targetDir;
    public V3 targetPos;
    public List<V3> targetPosList = [];
    public bool targetOffset;

    /// <summary>Item id of the skill grenade held ready; 0 for none.</summary>
    public int currentSkillGrendadeId;
    public bool needCheckMapFixSkillPoint;

    BodyDissolve? dissolve;

    /// <summary>What the HUD showed before an event of a timeline took buttons away.</summary>
    internal Dictionary<AFC_Base_Data, HudButtons> HudBefore { get; } = [];

    public ActionBase? currentBaseAction => baseSlot.Running;
    public ActionBase? currentUpAction => upSlot.Running;
    public ActionBase? currentAddAction => addSlot.Running;

    public string LastBaseActionName { get => baseSlot.LastName; set => baseSlot.LastName = value; }
    public string LastUpActionName { get => upSlot.LastName; set => upSlot.LastName = value; }
    public string LastAddActionName { get => addSlot.LastName; set => addSlot.LastName = value; }
    public string NextBaseActionName { get => baseSlot.NextName; set => baseSlot.NextName = value; }
    public string NextUpActionName { get => upSlot.NextName; set => upSlot.NextName = value; }
    public string NextAddActionName { get => addSlot.NextName; set => addSlot.NextName = value; }

    /// <summary>Only players act; on another character nothing ever starts.</summary>
    public void Init(Character chars) => _char = chars as Player;

    /// <summary>
    /// Starts a label on its layer. With <paramref name="chkCancelLV"/> the running action may refuse; false when it does.
    /// </summary>
    public bool doActionSkillByLabel(string actionLabel, int frame, bool chkCancelLV, ActionParams args, int skillID, bool isCostStaminaAction)
    {
        if (_char is not { isRecycleState: false } owner || owner.charData is not { } data)
            return false;
        if (chkCancelLV && owner.GetCurStateID() == GameEnum.CharState.Char_Freeze)
            return false;

        int layer = ActionManager.instance.GetActionLayer(actionLabel);
        if (layer != GameEnum.ActionLayer.BaseLayer && data.currentBaseAction == GameEnum.ActionLabel.Display)
            doBaseLayerActionSkillByLabel(GameEnum.ActionLabel.Stand, 0, true, default, 0, false);
        return SlotOf(layer) is not { } slot || Start(slot, layer, actionLabel, frame, chkCancelLV, args, skillID, isCostStaminaAction);
    }

    /// <summary>Goes on with an action that ran when a snapshot was taken.</summary>
    internal void Resume(string label, int skillId, int limit, float frame, float length)
    {
        if (label is "" or GameEnum.ActionLabel.Null || !doActionSkillByLabel(label, 0, false, default, skillId, false)
            || SlotOf(ActionManager.instance.GetActionLayer(label))?.Running is not { } action || action.poolname != label)
            return;
        action.cancelPriorityLimit = limit;
        (action.currentFrame, action.currentFrameInt, action.totalFrame) = (frame, (int)frame, (int)length);
        action._previousFrameIndex = (int)frame;
    }

    /// <summary>Everybody else has been made, too.</summary>
    internal void Reconnect()
    {
        currentBaseAction?.OnReconnect();
        currentUpAction?.OnReconnect();
        currentAddAction?.OnReconnect();
    }

    public bool doBaseLayerActionSkillByLabel(string actionLabel, int frame, bool chkCancelLV, ActionParams args, int skillID, bool isCostStaminaAction) =>
        Start(baseSlot, GameEnum.ActionLayer.BaseLayer, actionLabel, frame, chkCancelLV, args, skillID, isCostStaminaAction);

    public bool doUpLayerActionSkillByLabel(string actionLabel, int frame, bool chkCancelLV, ActionParams args, int skillID, bool isCostStaminaAction) =>
        Start(upSlot, GameEnum.ActionLayer.UpLayer, actionLabel, frame, chkCancelLV, args, skillID, isCostStaminaAction);

    public bool doAddLayerActionSkillByLabel(string actionLabel, int frame, bool chkCancelLV, ActionParams args, int skillID, bool isCostStaminaAction) =>
        Start(addSlot, GameEnum.ActionLayer.AddLayer, actionLabel, frame, chkCancelLV, args, skillID, isCostStaminaAction);

    /// <summary>Would the running action of the label's layer give way to it?</summary>
    public bool chkCancelLvActionSkill(string actionLabel)
    {
        ActionManager actions = ActionManager.instance;
        ActionBase? running = SlotOf(actions.GetActionLayer(actionLabel))?.Running;
        if (running is null || running.actionType == GameEnum.ActionType.Normal)
            return true;
        int limit = running.cancelPriorityLimit;
        if (_char is null || _char.charData.isLink || limit < 0)
            return false;
        int priority = actions.GetCancelPriority(actionLabel);
        return priority > limit || (priority == 0 && limit == 0);
    }

    /// <summary>Ends all actions; with <paramref name="switchAction"/> they undo what they set.</summary>
    public void clearAction(bool switchAction)
    {
        baseSlot.Clear(switchAction);
        upSlot.Clear(switchAction);
        addSlot.Clear(switchAction);
        baseSlot.LastName = upSlot.LastName = "";
        currentSkillGrendadeId = 0;
        needCheckMapFixSkillPoint = false;
    }

    public ActionBase? getCurrentAction(string actionName) =>
        Named(baseSlot, actionName) ?? Named(upSlot, actionName) ?? Named(addSlot, actionName);

    /// <summary>The character goes back to its pool.</summary>
    public void Reset(bool switchAct)
    {
        Resume();
        slowResume(1);
        clearAction(switchAct);
        // Nothing of this life may reach the next: other programs put another character of their pool into the same role.
        targetOffset = false;
        targetDir = targetPos = default;
        targetPosList.Clear();
        hitStopFrame = hitSlowFrame = 0;
        hitSlowSpeed = hitCameraShockPower = hitCameraShockTime = hitCameraShockDecay = 0;
        HudBefore.Clear();
    }

    public void Release()
    {
        _char = null;
        ClearSkills();
    }

    /// <summary>The dissolving parts of the owner's body.</summary>
    internal BodyDissolve? GetDissolve() => _char is null ? null : dissolve ??= new BodyDissolve(_char);

    bool Start(ActionSlot slot, int layer, string label, int frame, bool checkCancel, ActionParams args, int skillID, bool costsStamina)
    {
        if (_char is not { } owner)
            return false;
        if (slot.Running is { } same && same.poolname == label)
            return Restart(slot, same, layer, label, frame, checkCancel, args);
        if (checkCancel && !chkCancelLvActionSkill(label))
            return false;

        // Set before the old action undoes itself: it looks where its layer goes next.
        if (slot.Running is { } old)
            slot.LastName = old.poolname;
        slot.NextName = label;
        ActionBase action = ActionManager.instance.GetAction(label);
        slot.Clear(switchAction: true);
        slot.NextName = label;
        slot.Running = action;
        action.InitAction(owner);
        action.speed = owner.charData.PlaySpeed;
        if (skillID != 0)
            action.skillActionId = skillID;
        if (costsStamina)
            action.isCostStaminaAction = true;
        Mirror(owner.charData, layer, action);
        slot.Begin(action, frame, args);
        return true;
    }

    bool Restart(ActionSlot slot, ActionBase running, int layer, string label, int frame, bool checkCancel, ActionParams args)
    {
        if (layer == GameEnum.ActionLayer.UpLayer && checkCancel && !chkCancelLvActionSkill(label))
            return false;
        if (running is CmdAction timeline && timeline.playSameActionNeedSwitchAct())
            timeline.executeSwichAction();
        slot.Begin(running, frame, args);
        return true;
    }

    static void Mirror(CharData data, int layer, ActionBase action)
    {
        switch (layer)
        {
            case GameEnum.ActionLayer.BaseLayer:
                data.currentBaseActionType = action.actionType;
                data.currentBaseAction = action.poolname;
                data.isCostStaminaAction = action.isCostStaminaAction;
                if (action.totalFrame == 0)
                    data.currentBaseActionFrame = -1;
                break;
            case GameEnum.ActionLayer.UpLayer:
                data.currentUpLayerActionType = action.actionType;
                data.currentUpLayerAction = action.poolname;
                break;
            default:
                data.currentAddLayerActionType = action.actionType;
                data.currentAddLayerAction = action.poolname;
                break;
        }
    }

    ActionSlot? SlotOf(int layer) => layer switch
    {
        GameEnum.ActionLayer.BaseLayer => baseSlot,
        GameEnum.ActionLayer.UpLayer => upSlot,
        GameEnum.ActionLayer.AddLayer => addSlot,
        _ => null,
    };

    static ActionBase? Named(ActionSlot slot, string label) => slot.Running?.poolname == label ? slot.Running : null;
}
