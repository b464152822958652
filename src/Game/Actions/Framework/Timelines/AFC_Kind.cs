namespace LastCamp.Game.Actions.Framework;

/// <summary>
/// A kind of timeline command: the name events call it by, the values they must give it, and what makes one.
/// Values are written like <c>"int startFrame, bool chkCancelLv, float? wait"</c>; one with a question mark may be left out.
/// </summary>
sealed class AFC_Kind
{
    readonly Func<AFC_Base_Cmd> make;
    readonly (string Type, string Name)[] required;

    internal AFC_Kind(string key, string values, Func<AFC_Base_Cmd> make)
    {
        Key = key;
        this.make = make;
        required = [.. values.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(v => v.Split(' ')).Where(v => !v[0].EndsWith('?')).Select(v => (v[0], v[1]))];
    }

    internal AFC_Kind(string key, string values, Action<AFC_Base_Cmd>? run = null, Action<AFC_Base_Cmd, int>? each = null, Action<AFC_Base_Cmd>? undo = null)
        : this(key, values, () => new AFC_Table_Cmd(run, each, undo)) { }

    internal string Key { get; }

    /// <summary>The command takes the length of its work from the event, which therefore has to last.</summary>
    internal bool Lasts { get; init; }

    internal AFC_Base_Cmd Make() => make();

    /// <summary>What keeps this event from working, or null.</summary>
    internal string? Check(AFC_Base_Data data)
    {
        if (Lasts && (!data.isDuration || data.length <= 0))
            return "has to last";
        foreach ((string type, string name) in required)
        {
            bool given = type switch
            {
                "int" => data.IntAbb.ContainsKey(name),
                "float" => data.floatAbb.ContainsKey(name),
                "bool" => data.BoolAbb.ContainsKey(name),
                "string" => data.StringAbb.ContainsKey(name),
                _ => data.Vec3Abb.ContainsKey(name),
            };
            if (!given)
                return $"{type} \"{name}\" is missing";
        }
        return null;
    }
}
