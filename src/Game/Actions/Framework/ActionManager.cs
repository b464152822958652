namespace LastCamp.Game.Actions.Framework;

/// <summary>
/// Knows every action label: the class or the timeline behind it, its layer, the priority with which it replaces others,
/// and its number in messages. Hands out actions by label.
/// </summary>
public sealed partial class ActionManager
{
    readonly Dictionary<string, CodedAction> coded = [];
    readonly Dictionary<string, ActionData> authored = [];

    public ActionManager() => initClass();

    public static ActionManager instance => Peer.Current.Get<ActionManager>();

    /// <summary>Registers an authored definition from its text.</summary>
    public void initOneActData(string text)
    {
        ActionData data = new();
        data.initTextAsset(text);
        initOneActionData(data);
    }

    /// <summary>Registers an authored definition; one that the label had before is given up, with its free instances.</summary>
    public void initOneActionData(ActionData data)
    {
        string label = data.actionName;
        if (label.Length == 0)
        {
            DebugLog.LogError("An authored action has no label");
            return;
        }
        if (authored.Remove(label, out ActionData? before))
        {
            before.Release();
            BattlePool.clear(label);
        }
        authored[label] = data;
        if (data.skillId != 0)
            addActionIDtoDic(label, data.skillId);
        else
            unnumbered.Add(label);
    }

    public ActionData? GetActionData(string label) => authored.GetValueOrDefault(label);

    public int GetActionLayer(string label) =>
        coded.TryGetValue(label, out CodedAction known) ? known.Layer : GetActionData(label)?.actionLayer ?? GameEnum.ActionLayer.BaseLayer;

    /// <summary>What the label brings when it asks to replace a running action.</summary>
    public int GetCancelPriority(string label) =>
        coded.TryGetValue(label, out CodedAction known) ? known.CancelPriority : GetActionData(label)?.cancelPriority ?? GameEnum.CancelPriority.Stand_Move_Null;

    /// <summary>An action out of the pool, not bound to anybody yet. A label that nobody knows gives "Stand".</summary>
    public ActionBase GetAction(string label)
    {
        if (!coded.TryGetValue(label, out CodedAction known))
        {
            if (authored.ContainsKey(label))
                return BattlePool.get<CmdAction>(label);
            DebugLog.LogError("There is no action named " + label);
            label = GameEnum.ActionLabel.Stand;
            known = coded[label];
        }
        ActionBase action = BattlePool.get<ActionBase>(label, known.Class);
        (action.actionLayer, action.defultPriority) = (known.Layer, known.CancelPriority);
        return action;
    }

    /// <summary>Makes what one more person in a fight will do at the same time as all the others.</summary>
    internal void PrepareFighter()
    {
        foreach (string label in (ReadOnlySpan<string>)[GameEnum.ActionLabel.Run, GameEnum.ActionLabel.Aiming, nameof(Jump), nameof(Dead), nameof(StandUp), nameof(ItemDrop)])
            BattlePool.Own.prepare(label, coded[label].Class);
        BattlePool.Own.prepare(nameof(CmdEvt_Joy_Move), typeof(CmdEvt_Joy_Move));
        BattlePool.Own.prepare(nameof(JudgeWeaponTimeToDead), typeof(JudgeWeaponTimeToDead));
    }

    /// <summary>How a body reacts to a hit.</summary>
    public string getBearAction(HitBox_Serializable hitData, bool isLie, bool inAir) =>
        isLie ? GameEnum.ActionLabel.HurtLie
        : inAir || hitData.knockDown || hitData.powerY != 0 ? GameEnum.ActionLabel.HurtUp
        : GameEnum.ActionLabel.Hurt;

    readonly record struct CodedAction(Type Class, int Layer, int CancelPriority);
}
