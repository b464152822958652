namespace LastCamp.Game.Actions.Framework;

/// <summary>
/// A battle object that acts but is no character: items, buildings, boxes, area balls, special objects. It does one thing at a
/// time, and whatever is started replaces it.
/// </summary>
[AutoRegistLua]
public class ActionObj : ObjBase
{
    readonly ActionSlot slot = new();

    public ActionObj() => charType = GameEnum.ObjType.Obj;

    public ActionBase? currentBaseAction => slot.Running;

    /// <summary>Always succeeds; layer and cancel rule mean nothing here.</summary>
    public override bool doActionSkillByLabel(string actionLabel, int frame, bool chkCancelLv, ActionParams args, int skillID)
    {
        if (slot.Running?.poolname != actionLabel)
        {
            ActionBase action = ActionManager.instance.GetAction(actionLabel);
            slot.Clear(switchAction: true);
            slot.Running = action;
            action.InitAction(this);
            if (skillID != 0)
                action.skillActionId = skillID;
        }
        slot.Begin(slot.Running!, frame, args);
        return true;
    }

    public override void Update()
    {
        if (currentBaseAction is { _pause: false } action)
            action.Update();
        base.Update();
    }

    /// <summary>After everything has moved in this pass.</summary>
    public virtual void LateUpdate() { }

    public void clearAction(bool switchAction) => slot.Clear(switchAction);

    public override void onRecycle()
    {
        clearAction(switchAction: false);
        base.onRecycle();
    }

    public override void onRelease()
    {
        clearAction(switchAction: false);
        base.onRelease();
    }
}
