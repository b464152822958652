using System.Collections.Frozen;

namespace LastCamp.Game.Actions.Framework;

/// <summary>All kinds of timeline commands, by the name that events use.</summary>
public static partial class AFC_Manager
{
    static readonly FrozenDictionary<string, AFC_Kind> Kinds =
        new[] { Transitions(), Movement(), Combat(), Looks(), Views() }.SelectMany(rows => rows).ToFrozenDictionary(kind => kind.Key);

    /// <summary>Builds the table before the first battle needs it.</summary>
    public static void init() => _ = Kinds.Count;

    /// <summary>A new command of this kind; null for an unknown one.</summary>
    public static AFC_Base_Cmd? getAFC(string typeName) => Kinds.GetValueOrDefault(typeName)?.Make();

    /// <summary>What keeps an event from working: an unknown command or a missing value. Null when all is well.</summary>
    public static string? Check(AFC_Base_Data data) =>
        Kinds.TryGetValue(data.eventName, out AFC_Kind? kind) ? kind.Check(data) : "no such command";
}
