/*
 * Finds an option by taking the argument right after its "--" name; the usual value is returned
 * when the name is missing or stands last.
 */
using System.Globalization;

namespace LastCamp.Bench;

/// <summary>Reads options like "--frames 60".</summary>
static class Args
{
    internal static string Text(string[] args, string name, string usual)
    {
        int at = Array.IndexOf(args, "--" + name);
        return at >= 0 && at + 1 < args.Length ? args[at + 1] : usual;
    }

    internal static float Number(string[] args, string name, float usual) => float.Parse(Text(args, name, usual.ToString(CultureInfo.InvariantCulture)), CultureInfo.InvariantCulture);
}
