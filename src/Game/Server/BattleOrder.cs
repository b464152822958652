using System.Globalization;

namespace LastCamp.Game.Server;

/// <summary>What a battle service writes behind the program's name when it starts a battle server.</summary>
public sealed record BattleOrder
{
    public string ServiceAddress { get; init; } = "";
    public ushort ServicePort { get; init; }

    /// <summary>Where players come in; 0 for any free port.</summary>
    public ushort Port { get; init; }

    public string BattleId { get; init; } = "";
    public int ModeId { get; init; }
    public int SceneId { get; init; }

    /// <summary>Null when no service has started this program. Names count in any case; a value that makes no sense is reported and left out.</summary>
    public static BattleOrder? Read(IReadOnlyList<string> words)
    {
        var order = new BattleOrder();
        bool isOrder = false;
        for (int i = 0; i < words.Count; i++)
        {
            string name = words[i].ToLowerInvariant();
            if (name is not ("-host" or "-uport" or "-battleid" or "-modeid" or "-sceneid") || i + 1 == words.Count)
                continue;
            isOrder = true;
            if (order.With(name, words[++i]) is { } told)
                order = told;
            else
                DebugLog.LogError("This can't be the value of", name, words[i]);
        }
        return isOrder ? order : null;
    }

    BattleOrder? With(string name, string value)
    {
        switch (name)
        {
            case "-battleid":
                return this with { BattleId = value };
            case "-host":
                // An address of version 6 has colons of its own.
                int colon = value.LastIndexOf(':');
                return colon > 0 && ushort.TryParse(value.AsSpan(colon + 1), CultureInfo.InvariantCulture, out ushort service)
                    ? this with { ServiceAddress = value[..colon].Trim('[', ']'), ServicePort = service }
                    : null;
            case "-uport":
                return ushort.TryParse(value, CultureInfo.InvariantCulture, out ushort port) ? this with { Port = port } : null;
            default:
                if (!int.TryParse(value, CultureInfo.InvariantCulture, out int id))
                    return null;
                return name == "-modeid" ? this with { ModeId = id } : this with { SceneId = id };
        }
    }
}
