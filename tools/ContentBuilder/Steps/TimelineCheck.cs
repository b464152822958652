/*
 * Run checks the timeline as a whole, then each event by itself, and passes each event to Relies,
 * which notes the labels, table rows and clips it names. Mistakes are reported and checking goes
 * on, so one run shows them all.
 */
namespace LastCamp.ContentBuilder;

/// <summary>What every timeline must hold, and the names it relies on.</summary>
sealed class TimelineCheck(Workbench bench, string file, string label)
{
    internal void Run(ActionData action)
    {
        List<AFC_Base_Data> heads = action.cmdDataList.FindAll(e => e.eventName == "ActionData");
        if (heads.Count != 1)
            Error(1, $"a timeline holds one \"ActionData\", not {heads.Count}");
        if (action.actionName != label)
            Error(heads.Count > 0 ? heads[0].Line : 1, $"the action is called '{action.actionName}', the file '{label}'");
        if (action.length <= 0)
            Error(1, "the length must be above 0");

        foreach (AFC_Base_Data e in action.cmdDataList)
        {
            // An event right at the end is allowed: with a length of 2.5, a time of 2.5 passes and
            // 2.6 is reported.
            if (e.time > action.length)
                Error(e.Line, $"\"{e.eventName}\" begins after the end");
            if (AFC_Manager.Check(e) is { } problem)
                Error(e.Line, $"\"{e.eventName}\": {problem}");
            Relies(e);
        }
    }

    void Relies(AFC_Base_Data e)
    {
        var at = new Place(file, e.Line);
        // Such a label can be met by a timeline, which offers its file name, or by the constants
        // that CodeStep offers.
        if (e.eventName != "ActionData" && e.StringAbb.TryGetValue("actionName", out string? next) && next.Length > 0)
            bench.Needs("", "Label/" + next, at);
        // An id of 0 asks for no row, while 7 asks for "Row/Effect/7".
        if (e.IntAbb.TryGetValue("effectId", out int effect) && effect != 0)
            bench.Needs("", $"Row/Effect/{effect}", at);
        if (e.IntAbb.TryGetValue("soundId", out int sound) && sound != 0)
            bench.Needs("", $"Row/GameSound/{sound}", at);
        if (e.StringAbb.TryGetValue("aniName", out string? clip))
            bench.Needs("", "Clip/" + clip, at);
    }

    void Error(int line, string text) => bench.Error(new Place(file, line), text);
}
