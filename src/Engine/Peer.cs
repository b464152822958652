namespace LastCamp.Engine;

/// <summary>What a program decides before its engine starts.</summary>
public sealed class PeerSettings
{
    /// <summary>No window, no sound, no scripts: renderers and emitters load as plain data.</summary>
    public bool Headless { get; init; } = true;

    /// <summary>The folder of packaged content; without one, that which the build made.</summary>
    public string? Packaged { get; init; }

    /// <summary>The folder for preferences and downloads; every peer of a process needs its own. Without one, nothing is stored.</summary>
    public string? Writable { get; init; }

    /// <summary>Another peer has the same folder, and keeps the preferences.</summary>
    public bool ReadsOnly { get; init; }

    /// <summary>For trials: no pool lends a thing twice. A battle that then goes otherwise has something left over from an earlier life.</summary>
    public bool MakesAnew { get; init; }
}

/// <summary>
/// One running program: its nodes, clock, services and singletons. Several live side by side in one process, so that
/// a server and its players fit into one test. Everything that looks static belongs to <see cref="Current"/>.
/// </summary>
public sealed partial class Peer : IDisposable
{
    [ThreadStatic] static Peer? current;

    object?[] slots = new object?[64];

    public Peer(PeerSettings? settings = null)
    {
        Settings = settings ?? new PeerSettings();
        using (Enter())
        {
            // Other threads may write lines, so it must not be made twice.
            Get<LogSink>();
            Frame = new FrameLoop(this);
        }
    }

    /// <summary>The program that the calling thread works for.</summary>
    public static Peer Current => current ?? throw new InvalidOperationException("No program runs on this thread: enter a peer first.");

    public static bool Any => current is not null;

    public PeerSettings Settings { get; }
    public bool Headless => Settings.Headless;

    internal FrameLoop Frame { get; }
    internal Clock Clock { get; } = new();
    internal List<EngineObject> Doomed { get; } = [];

    /// <summary>Makes this peer the current one until the scope ends.</summary>
    public Scope Enter() => new(this);

    /// <summary>Runs one engine frame of this length; nothing in it reads a clock.</summary>
    public void RunFrame(double seconds)
    {
        using (Enter())
            Frame.Run(seconds);
    }

    /// <summary>The peer's only object of a type, or null. Costs about as much as reading a static field.</summary>
    public T? Find<T>() where T : class
    {
        object?[] all = slots;
        int i = Slot<T>.Index;
        return i < all.Length ? System.Runtime.CompilerServices.Unsafe.As<T?>(all[i]) : null;
    }

    /// <summary>The peer's only object of a type, made on first use.</summary>
    public T Get<T>() where T : class, new()
    {
        T? found = Find<T>();
        if (found is not null)
            return found;
        T made = new();
        Set(made);
        return made;
    }

    /// <summary>Makes an object the peer's only one of its type; null forgets it.</summary>
    public void Set<T>(T? value) where T : class
    {
        int i = Slot<T>.Index;
        if (i >= slots.Length)
            Array.Resize(ref slots, Math.Max(i + 1, slots.Length * 2));
        slots[i] = value;
    }

    /// <summary>Forgets the single objects of a kind, such as those that carry an interface; the next question makes new ones.</summary>
    public void Forget<TKind>() where TKind : class
    {
        for (int i = 0; i < slots.Length; i++)
        {
            if (slots[i] is TKind)
                slots[i] = null;
        }
    }

    /// <summary>Ends all nodes and closes what the services hold open.</summary>
    public void Dispose()
    {
        using (Enter())
        {
            Frame.Quit();
            for (int i = slots.Length - 1; i >= 0; i--)
            {
                if (slots[i] is IDisposable d)
                    d.Dispose();
            }
            Array.Clear(slots);
        }
    }

    public readonly ref struct Scope
    {
        readonly Peer? before;

        internal Scope(Peer peer)
        {
            before = current;
            current = peer;
        }

        public void Dispose() => current = before;
    }
}

/// <summary>Numbers the types that are single in a peer; the one counter that is shared by all peers of a process.</summary>
static class SlotCounter
{
    static int last;

    internal static int Next() => Interlocked.Increment(ref last) - 1;
}

static class Slot<T>
{
    internal static readonly int Index = SlotCounter.Next();
}
