using System.Globalization;

namespace LastCamp.ContentBuilder;

/// <summary>A value for every <see cref="Control"/>.</summary>
readonly struct ControlPose()
{
    readonly float[] values = new float[(int)Control.Count];

    internal ref float this[Control c] => ref values[(int)c];
    internal ref float this[int c] => ref values[c];

    internal ControlPose Copy()
    {
        var copy = new ControlPose();
        values.CopyTo(copy.values, 0);
        return copy;
    }

    /// <summary>
    /// The pose with changes written like "py=.9 cp+=3"; "+=" adds. A word without "=" stands for the changes that <paramref name="named"/>
    /// knows by it. Gives null after telling what it doesn't understand.
    /// </summary>
    internal ControlPose? With(string changes, Func<string, string?> named, Action<string> complain)
    {
        ControlPose pose = Copy();
        foreach (string change in changes.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            int equals = change.IndexOf('=');
            if (equals < 0)
            {
                if (named(change) is not { } meant)
                {
                    complain($"there is no pose '{change}'");
                    return null;
                }
                if (pose.With(meant, named, complain) is not { } changed)
                    return null;
                pose = changed;
                continue;
            }
            bool adds = equals > 0 && change[equals - 1] == '+';
            string name = change[..(adds ? equals - 1 : equals)];
            if (!Enum.TryParse(name, out Control control) || control.ToString() != name
                || !float.TryParse(change.AsSpan(equals + 1), NumberStyles.Float, CultureInfo.InvariantCulture, out float value))
            {
                complain($"'{change}' changes nothing");
                return null;
            }
            pose[control] = adds ? pose[control] + value : value;
        }
        return pose;
    }
}
