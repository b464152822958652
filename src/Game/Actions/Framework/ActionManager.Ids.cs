namespace LastCamp.Game.Actions.Framework;

public sealed partial class ActionManager
{
    const int FirstFreeId = 1000;

    readonly Dictionary<string, int> idOfLabel = [];
    readonly Dictionary<int, string> labelOfId = [];

    /// <summary>
    /// Authored labels without an id of their own. They get theirs in the order of the alphabet when the first id is asked for:
    /// files arrive in any order, but all programs in a battle must count alike.
    /// </summary>
    readonly SortedSet<string> unnumbered = new(StringComparer.Ordinal);
    int actionLabIDindex = FirstFreeId;

    public bool hasActionID(string label)
    {
        NumberAll();
        return idOfLabel.ContainsKey(label);
    }

    /// <summary>The label's id; whoever may hold a label without one asks <see cref="hasActionID"/> first.</summary>
    public int getActionID(string label)
    {
        NumberAll();
        if (idOfLabel.TryGetValue(label, out int id))
            return id;
        DebugLog.LogError("action without an id", label);
        return (int)GameEnum.BaseActionId.Null;
    }

    public string getActionLabelById(int id)
    {
        NumberAll();
        if (labelOfId.TryGetValue(id, out string? label))
            return label;
        DebugLog.LogError("actionID err", id);
        return GameEnum.ActionLabel.Null;
    }

    /// <summary>Makes each skill's id lead to the label it plays. Needs the data tables.</summary>
    public void initExcelSkillId()
    {
        NumberAll();
        foreach (ExcelData.SkillItem row in ExcelData.Skill.Values.Where(row => row.SkillId != 0).OrderBy(row => row.SkillId))
        {
            if (labelOfId.TryGetValue(row.SkillId, out string? before) && before != row.ActionLabel)
                DebugLog.LogError("action id taken twice", row.SkillId, before, row.ActionLabel);
            idOfLabel.TryAdd(row.ActionLabel, row.SkillId);
            labelOfId[row.SkillId] = row.ActionLabel;
        }
    }

    /// <summary>The first id a label gets stays; 0 takes the next free one.</summary>
    void addActionIDtoDic(string label, int id)
    {
        if (idOfLabel.ContainsKey(label))
            return;
        while (id == 0)
        {
            if (!labelOfId.ContainsKey(actionLabIDindex))
                id = actionLabIDindex;
            actionLabIDindex++;
        }
        if (!labelOfId.TryAdd(id, label))
            DebugLog.LogError("action id taken twice", id, labelOfId[id], label);
        idOfLabel[label] = id;
    }

    void NumberAll()
    {
        if (unnumbered.Count == 0)
            return;
        foreach (string label in unnumbered)
            addActionIDtoDic(label, 0);
        unnumbered.Clear();
    }
}
