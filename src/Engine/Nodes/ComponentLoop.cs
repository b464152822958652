/*
 * Drives the per-frame callbacks of components. A component enters through Add whenever it begins
 * to run, waits there until the next Start, and then moves into the tick lists that its class
 * needs. Those lists are sorted by Birth. Components that are gone drop out while a list is
 * walked, whereas switched-off ones keep their place and are only skipped.
 */
using System.Reflection;

namespace LastCamp.Engine;

/// <summary>Calls <c>OnStart</c>, <c>Tick</c> and <c>LateTick</c> of all running components, in the order of their creation.</summary>
sealed class ComponentLoop
{
    /// <summary>
    /// Caches the reflection results, so each class is inspected once.
    /// </summary>
    readonly Dictionary<Type, (bool Ticks, bool LateTicks, bool HearsTriggers)> kinds = [];
    readonly List<Component> waiting = [];
    /// <summary>
    /// OnStart may activate further components. They land in the waiting list, so the list being
    /// walked stays unchanged, and they start with the next call.
    /// </summary>
    readonly List<Component> starting = [];
    readonly List<Component> ticking = [];
    readonly List<Component> lateTicking = [];

    long births;

    internal long NextBirth() => ++births;

    internal void Add(Component component)
    {
        if (!component.Started)
            waiting.Add(component);
        if (KindOf(component.GetType()).HearsTriggers)
            Peer.Current.Get<TriggerWatch>().Listen(component);
    }

    internal void Start()
    {
        if (waiting.Count == 0)
            return;
        starting.AddRange(waiting);
        waiting.Clear();
        // Switching on, off and on again before the first start queues a component twice; the
        // Started check skips the second entry.
        foreach (Component c in starting)
        {
            // Whoever was switched off before its first frame is added again when it is switched on.
            if (EngineObject.Gone(c) || !c.Running || c.Started)
                continue;
            // Set before the call, so an OnStart that throws is not repeated and the component
            // still ticks.
            c.Started = true;
            c.Guard(static x => x.OnStart());
            (bool ticks, bool lateTicks, _) = KindOf(c.GetType());
            if (ticks)
                Insert(ticking, c);
            if (lateTicks)
                Insert(lateTicking, c);
        }
        starting.Clear();
    }

    // Who was created early but activated late still ticks early.
    static void Insert(List<Component> sorted, Component c)
    {
        // Searches from the end, as new components mostly have the highest births. With births 1,
        // 4, 6 and a new 3, i falls from 3 to 1, giving 1, 3, 4, 6.
        int i = sorted.Count;
        while (i > 0 && sorted[i - 1].Birth > c.Birth)
            i--;
        sorted.Insert(i, c);
    }

    internal void Tick() => Run(ticking, static c => c.Tick());

    internal void LateTick() => Run(lateTicking, static c => c.LateTick());

    static void Run(List<Component> components, Action<Component> call)
    {
        // Compacts in place while calling: with A, a gone B, and C, C moves to index 1, kept ends
        // at 2 and one tail entry is removed.
        int count = components.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            Component c = components[i];
            if (EngineObject.Gone(c))
                continue;
            components[kept++] = c;
            if (c.Running)
                c.Guard(call);
        }
        components.RemoveRange(kept, count - kept);
    }

    (bool Ticks, bool LateTicks, bool HearsTriggers) KindOf(Type type)
    {
        if (!kinds.TryGetValue(type, out (bool, bool, bool) kind))
        {
            kinds[type] = kind = (Overrides(type, nameof(Component.Tick)), Overrides(type, nameof(Component.LateTick)),
                Overrides(type, nameof(Component.OnTriggerEntered), typeof(Collider)) || Overrides(type, nameof(Component.OnTriggerLeft), typeof(Collider)));
        }
        return kind;
    }

    /// <summary>
    /// An inherited method reports Component as its declaring class, an overridden one the class
    /// that overrides it.
    /// </summary>
    static bool Overrides(Type type, string method, params Type[] arguments) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, arguments)!.DeclaringType != typeof(Component);
}
