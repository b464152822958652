using System.Xml;
using System.Xml.Linq;

namespace LastCamp.Game.Actions.Framework;

/// <summary>One event of a timeline: which command runs when, and the values it was given, by type and name.</summary>
public sealed class AFC_Base_Data
{
    public string eventName = "";

    /// <summary>Seconds from the start of the timeline.</summary>
    public float time;

    /// <summary>The command is updated on every frame of its <see cref="length"/>.</summary>
    public bool isDuration;
    public float length;

    /// <summary>Runs once a start, however often the timeline passes by.</summary>
    public bool onceEvent;

    public readonly Dictionary<string, string> StringAbb = [];
    public readonly Dictionary<string, int> IntAbb = [];
    public readonly Dictionary<string, float> floatAbb = [];
    public readonly Dictionary<string, bool> BoolAbb = [];
    public readonly Dictionary<string, V3> Vec3Abb = [];
    public readonly Dictionary<string, List<string>> ArrayStrAbb = [];
    public readonly Dictionary<string, List<int>> ArrayIntAbb = [];
    public readonly Dictionary<string, List<float>> ArrayFloatAbb = [];
    public readonly Dictionary<string, List<bool>> ArrayBoolAbb = [];
    public readonly Dictionary<string, List<V3>> ArrayVec3Abb = [];

    delegate bool Reader<T>(XElement element, out T value);

    /// <summary>Where the event stands in its file; 0 when it was made in code.</summary>
    public int Line { get; private set; }

    /// <summary>Fills the event from its element. Gives what is missing or unreadable, or null when all is well.</summary>
    public string? initXml(XElement element)
    {
        Line = ((IXmlLineInfo)element).LineNumber;
        if (!element.Read("eventName", out eventName))
            return "no \"eventName\"";
        if (!element.Read("time", out time) || time < 0)
            return $"\"{eventName}\" has no readable \"time\"";
        if (!element.Read("isDuration", out isDuration))
            return $"\"{eventName}\" has no readable \"isDuration\"";
        if (isDuration && (!element.Read("length", out length) || length < 0))
            return $"\"{eventName}\" lasts, but has no readable \"length\"";

        foreach (XElement parameter in element.Elements())
        {
            if (!parameter.Read("name", out string name))
                return $"a parameter of \"{eventName}\" has no \"name\"";
            if (name == "onceEvent" ? !parameter.Read("value", out onceEvent) : !Store(parameter, name))
                return $"parameter \"{name}\" of \"{eventName}\" is unreadable";
        }
        return null;
    }

    bool Store(XElement e, string name) => e.Name.LocalName.ToLowerInvariant() switch
    {
        "string" => One(e, name, StringAbb, XmlValues.Text),
        "int" or "uint" or "enum" => One(e, name, IntAbb, XmlValues.Whole),
        "float" => One(e, name, floatAbb, XmlValues.Number),
        "bool" => One(e, name, BoolAbb, XmlValues.Switch),
        "vector3" or "eulerangle" => One(e, name, Vec3Abb, XmlValues.Vector),
        "array" => e.Read("type", out string type) && StoreMany(e, name, type),
        _ => true,
    };

    bool StoreMany(XElement e, string name, string type) => type.ToLowerInvariant() switch
    {
        "string" => Many(e, name, ArrayStrAbb, XmlValues.Text),
        "int" or "uint" or "enum" => Many(e, name, ArrayIntAbb, XmlValues.Whole),
        "float" => Many(e, name, ArrayFloatAbb, XmlValues.Number),
        "bool" => Many(e, name, ArrayBoolAbb, XmlValues.Switch),
        "vector3" or "eulerangle" => Many(e, name, ArrayVec3Abb, XmlValues.Vector),
        _ => true,
    };

    static bool One<T>(XElement e, string name, Dictionary<string, T> into, Reader<T> read)
    {
        if (!read(e, out T value))
            return false;
        into[name] = value;
        return true;
    }

    static bool Many<T>(XElement e, string name, Dictionary<string, List<T>> into, Reader<T> read)
    {
        List<T> values = into[name] = [];
        foreach (XElement child in e.Elements())
        {
            if (!read(child, out T value))
                return false;
            values.Add(value);
        }
        return true;
    }
}
