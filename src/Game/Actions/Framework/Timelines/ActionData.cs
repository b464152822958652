using System.Xml;
using System.Xml.Linq;

namespace LastCamp.Game.Actions.Framework;

/// <summary>An authored action: a label and the timeline of commands that runs under it.</summary>
public sealed class ActionData
{
    public int actionLayer;
    public int cancelPriority = GameEnum.CancelPriority.Stand_Move_Null;

    /// <summary>The label's id in messages; 0 takes the next free one.</summary>
    public int skillId;
    public string actionName = "";

    /// <summary>Seconds.</summary>
    public float length;
    public bool loop;

    /// <summary>Undo commands also run when the timeline wraps and when the label starts again while it runs.</summary>
    public bool actionEndToSwitchAct;

    /// <summary>In authored order, which is the order in which the commands of one frame run.</summary>
    public List<AFC_Base_Data> cmdDataList = [];

    public ActionData() { }

    public ActionData(string actionName) => this.actionName = actionName;

    /// <summary>Fills the definition from its XML text. Faults are logged; a faulty event is left out, the rest works.</summary>
    public void initTextAsset(string text) =>
        initTextAsset(text, (line, fault) => Log.Write(Level.Error, $"Action \"{actionName}\", line {line}: {fault}"));

    /// <summary>The same, telling each fault with its line.</summary>
    public void initTextAsset(string text, Action<int, string> fault)
    {
        cmdDataList.Clear();
        XElement? action = Parse(text, fault);
        if (action is null)
            return;

        int line = ((IXmlLineInfo)action).LineNumber;
        if (!action.Read("tag", out actionName))
            fault(line, "no \"tag\"");
        if (!action.Read("length", out length))
        {
            fault(line, $"the action \"{actionName}\" has no readable \"length\"");
            length = 1;
        }
        if (!action.Read("loop", out loop))
            fault(line, "no readable \"loop\"");

        foreach (XElement element in action.Elements().Elements())
            Add(element, fault);
    }

    public void Release() => cmdDataList = [];

    static XElement? Parse(string text, Action<int, string> fault)
    {
        try
        {
            // Created this way the reader refuses document types, and with them entities that grow without end.
            using XmlReader reader = XmlReader.Create(new StringReader(text));
            XElement? action = XDocument.Load(reader, LoadOptions.SetLineInfo).Element("Project")?.Element("Action");
            if (action is null)
                fault(1, "no \"Action\" under \"Project\"");
            return action;
        }
        catch (XmlException e)
        {
            fault(e.LineNumber, e.Message);
            return null;
        }
    }

    void Add(XElement element, Action<int, string> fault)
    {
        AFC_Base_Data data = new();
        if (data.initXml(element) is { } problem)
        {
            fault(data.Line, problem);
            return;
        }
        cmdDataList.Add(data);
        if (data.eventName != "ActionData")
            return;

        // What is missing here is named when the command is built.
        actionLayer = data.IntAbb.GetValueOrDefault("actionLayer");
        cancelPriority = data.IntAbb.GetValueOrDefault("cancelPriority");
        actionName = data.StringAbb.GetValueOrDefault("actionName", actionName);
        skillId = data.IntAbb.GetValueOrDefault("skillId");
        actionEndToSwitchAct = data.BoolAbb.GetValueOrDefault("actionEndToSwitchAct");
    }
}
