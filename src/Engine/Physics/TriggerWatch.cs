namespace LastCamp.Engine;

/// <summary>Remembers who is inside which trigger, and tells the trigger's node who came and who left.</summary>
sealed class TriggerWatch
{
    readonly PhysicsWorld world = Peer.Current.Get<PhysicsWorld>();
    readonly List<Component> listeners = [];
    readonly List<Collider> triggers = [];
    readonly List<Pair> left = [];
    readonly List<Pair> entered = [];
    List<Pair> before = [];
    List<Pair> now = [];
    Collider[] inside = new Collider[64];

    /// <summary>Lives count because a pooled object comes back as somebody else.</summary>
    readonly record struct Pair(Collider Trigger, int TriggerLife, Collider Other, int OtherLife);

    /// <summary>Who was inside at the last announcement, with the trigger's place among all that are listened to.</summary>
    public List<(int Trigger, Node Body)> Inside
    {
        get => [.. before.Where(static p => !EngineObject.Gone(p.Other)).Select(p => (triggers.IndexOf(p.Trigger), p.Other.Node))];
        set
        {
            FindTriggers();
            before.Clear();
            foreach ((int trigger, Node body) in value)
            {
                if (trigger >= 0 && trigger < triggers.Count && body.Components.Find(static c => c is Collider { Notifies: true }) is Collider other)
                    before.Add(new Pair(triggers[trigger], triggers[trigger].Life, other, other.Life));
            }
        }
    }

    public void Listen(Component c)
    {
        if (c.ListensToTriggers)
            return;
        c.ListensToTriggers = true;
        listeners.Add(c);
    }

    public void Announce()
    {
        FindTriggers();
        now.Clear();
        foreach (Collider trigger in triggers)
            AddInside(trigger);
        Compare(before, now, left);
        Compare(now, before, entered);
        (before, now) = (now, before);

        foreach (Pair p in left)
            Tell(p, hasEntered: false);
        foreach (Pair p in entered)
            Tell(p, hasEntered: true);
    }

    void FindTriggers()
    {
        triggers.Clear();
        int kept = 0;
        for (int i = 0; i < listeners.Count; i++)
        {
            Component c = listeners[i];
            if (!c.Running)
            {
                c.ListensToTriggers = false;
                continue;
            }
            listeners[kept++] = c;
            foreach (Component other in c.Node.Components)
            {
                if (other is Collider { IsTrigger: true, Running: true } trigger && !triggers.Contains(trigger))
                    triggers.Add(trigger);
            }
        }
        listeners.RemoveRange(kept, listeners.Count - kept);
        triggers.Sort(Collider.Compare);
    }

    void AddInside(Collider trigger)
    {
        int count = world.NotifiersIn(trigger, ref inside);
        for (int i = 0; i < count; i++)
            now.Add(new Pair(trigger, trigger.Life, inside[i], inside[i].Life));
    }

    /// <summary>What is in one list and not in the other, in its order.</summary>
    static void Compare(List<Pair> all, List<Pair> without, List<Pair> into)
    {
        into.Clear();
        int next = 0;
        foreach (Pair p in all)
        {
            // Most pairs stay, and stay in order.
            if (next < without.Count && without[next] == p)
                next++;
            else if (without.IndexOf(p) is var at && at >= 0)
                next = at + 1;
            else
                into.Add(p);
        }
    }

    static void Tell(in Pair p, bool hasEntered)
    {
        if (EngineObject.Gone(p.Trigger) || (hasEntered && !p.Trigger.Running))
            return;
        List<Component> all = p.Trigger.Node.Components;
        for (int i = 0; i < all.Count; i++)
        {
            Component c = all[i];
            try
            {
                // A switched-off trigger still hears who left, or it would remember them for ever.
                if (!hasEntered)
                    c.OnTriggerLeft(p.Other);
                else if (c.Running)
                    c.OnTriggerEntered(p.Other);
            }
            catch (Exception e)
            {
                Log.Caught(e, c);
            }
        }
    }
}
