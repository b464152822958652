namespace LastCamp.Engine;

/// <summary>
/// Sound by events of banks. Without a device and on a headless program nothing sounds, but every call still answers,
/// and tests may read them from <see cref="Log"/>.
/// </summary>
public static class Audio
{
    static AudioFront Front => Peer.Current.Get<AudioFront>();

    /// <summary>Every call as a line, once a test has switched recording on.</summary>
    public static List<string> Log => Front.Log;

    public static bool Recording
    {
        get => Front.Recording;
        set => Front.Recording = value;
    }

    public static string Language
    {
        get => Front.Language;
        set => Front.Language = value;
    }

    public static void Load(string bank) => Front.Load(bank);
    public static void Unload(string bank) => Front.Unload(bank);
    public static void ClearBanks() => Front.ClearBanks();

    /// <summary>
    /// Reads these files, in place of those before, for <see cref="Load"/> to take from; false when they are the same. What was loaded out of
    /// other files is unloaded.
    /// </summary>
    public static bool Stock((string Name, string Path)[] files) => Front.Stock(files);

    /// <summary>The number of an event's name, which may come in parts; the same whether a bank holds it or not.</summary>
    public static uint Id(params ReadOnlySpan<string> name) => Front.Id(name);

    /// <summary>Starts an event at a node and gives the playing id, 0 when no bank holds the event.</summary>
    public static uint Post(uint ev, Node at) => Front.Post(ev, at);

    /// <summary>Lets the gun's loop at a node sound one more of its shots.</summary>
    public static void Shoot(Node at) => Front.Shoot(at);

    public static void Switch(string group, string state, Node at) => Front.Switch(group, state, at);
    public static void Parameter(string name, float value) => Front.Parameter(name, value);
}
