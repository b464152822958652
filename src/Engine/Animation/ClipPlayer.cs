namespace LastCamp.Engine;

/// <summary>Plays single clips by name, without states: weapons, boxes, previews. A headless program keeps the times and poses nothing.</summary>
public sealed class ClipPlayer : Component, IPosed
{
    readonly List<ClipState> states = [];

    /// <summary>The clips it starts with, under their own names.</summary>
    public Clip?[] Clips = [];

    /// <summary>The first clip starts with the component.</summary>
    public bool PlayOnStart;

    /// <summary>Any clip is playing.</summary>
    public bool Playing { get; private set; }

    public IReadOnlyList<ClipState> States => states;

    protected override void OnCreate()
    {
        foreach (Clip? clip in Clips)
        {
            if (clip)
                Add(clip.Name, clip);
        }
    }

    protected override void OnActivate() => Peer.Current.Get<PosedList>().Add(this);
    protected override void OnDeactivate() => Peer.Current.Get<PosedList>().Remove(this);

    protected internal override void OnStart()
    {
        if (PlayOnStart && states.Count > 0)
            Fade(states[0].Name, 0);
    }

    public bool Has(string name) => Of(name) is not null;

    /// <summary>Adds a clip under a name, or puts it in the place of the one that has it.</summary>
    public void Add(string name, Clip clip)
    {
        int i = states.FindIndex(s => s.Name == name);
        if (i < 0)
            states.Add(new ClipState(name, clip));
        else
            states[i] = new ClipState(name, clip);
    }

    public ClipState? Of(string name)
    {
        foreach (ClipState s in states)
        {
            if (s.Name == name)
                return s;
        }
        return null;
    }

    /// <summary>Plays a clip from its present time and lets the others fade out.</summary>
    public void Fade(string name, float seconds)
    {
        if (!Alive() || Of(name) is not { } started)
            return;
        foreach (ClipState s in states)
            s.FadeTo(ReferenceEquals(s, started) ? 1 : 0, Playing ? seconds : 0);
        started.Ended = false;
        Playing = true;
    }

    public void Stop()
    {
        Playing = false;
        foreach (ClipState s in states)
            s.FadeTo(0, 0);
    }

    /// <summary>Poses the nodes for the present times at once.</summary>
    public void Sample()
    {
        if (!Alive() || Peer.Current.Headless)
            return;
        float sum = 0;
        foreach (ClipState s in states)
        {
            if (s.Weight <= 0)
                continue;
            // Each clip takes its share of what those before it left.
            sum += s.Weight;
            s.Pose(Node, s.Weight / sum);
        }
    }

    void IPosed.Pose(float dt)
    {
        if (!Playing)
            return;
        bool any = false;
        for (int i = 0; i < states.Count; i++)
        {
            states[i].Advance(dt, Node);
            any |= states[i].Weight > 0 && !states[i].Ended;
        }
        Sample();
        Playing &= any;
    }
}
