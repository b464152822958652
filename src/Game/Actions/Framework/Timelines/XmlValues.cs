using System.Globalization;
using System.Xml.Linq;

namespace LastCamp.Game.Actions.Framework;

/// <summary>Reads attributes of authored XML; false for one that is missing or not of its type.</summary>
static class XmlValues
{
    internal static bool Read(this XElement e, string attribute, out string value)
    {
        value = e.Attribute(attribute)?.Value ?? "";
        return e.Attribute(attribute) is not null;
    }

    internal static bool Read(this XElement e, string attribute, out int value) =>
        int.TryParse(e.Attribute(attribute)?.Value, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);

    internal static bool Read(this XElement e, string attribute, out float value) =>
        float.TryParse(e.Attribute(attribute)?.Value, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);

    internal static bool Read(this XElement e, string attribute, out bool value) =>
        bool.TryParse(e.Attribute(attribute)?.Value, out value);

    internal static bool Text(XElement e, out string value) => e.Read("value", out value);
    internal static bool Whole(XElement e, out int value) => e.Read("value", out value);
    internal static bool Number(XElement e, out float value) => e.Read("value", out value);
    internal static bool Switch(XElement e, out bool value) => e.Read("value", out value);

    internal static bool Vector(XElement e, out V3 value)
    {
        bool read = e.Read("x", out float x) & e.Read("y", out float y) & e.Read("z", out float z);
        value = new V3(x, y, z);
        return read;
    }
}
