namespace LastCamp.Engine;

/// <summary>A value that runs to a goal over time. It starts by itself and ends silently with its owner.</summary>
public abstract class Tween
{
    double at;
    bool started, prepared;
    int loopsDone;
    float delay;

    protected Tween(float seconds, EngineObject? owner)
    {
        Seconds = seconds;
        Owner = owner;
        HasOwner = owner is not null;
    }

    /// <summary>The length of one loop.</summary>
    public float Seconds { get; protected set; }

    /// <summary>Time before the first loop.</summary>
    public float Delay
    {
        get => delay;
        set => delay = MathF.Max(0, value);
    }

    /// <summary>-1 is endless.</summary>
    public int Loops { get; set; } = 1;

    public LoopKind LoopKind { get; set; }
    public Ease Ease { get; set; }

    /// <summary>The end is a distance from the start.</summary>
    public bool Relative { get; set; }

    /// <summary>Jumps to the goal and runs back to where the value was.</summary>
    public bool From { get; set; }

    /// <summary>Forgotten once complete; without it the tween can be played again.</summary>
    public bool AutoKill { get; set; } = true;

    public bool Playing { get; private set; } = true;
    public bool IsComplete { get; private set; }
    public bool Killed { get; private set; }

    public Action? OnStart { get; set; }
    public Action? OnPlay { get; set; }
    public Action? OnPause { get; set; }
    public Action? OnRewind { get; set; }
    public Action? OnUpdate { get; set; }

    /// <summary>At the end of each loop.</summary>
    public Action? OnStep { get; set; }

    public Action? OnComplete { get; set; }
    public Action? OnKill { get; set; }

    internal EngineObject? Owner { get; }
    internal bool HasOwner { get; }

    /// <summary>True for one that a sequence moves.</summary>
    internal bool Nested { get; set; }

    internal double Whole => Loops < 0 ? double.PositiveInfinity : Delay + (double)Seconds * Math.Max(1, Loops);

    /// <summary>Runs a number, vector, rotation or colour to its end.</summary>
    public static Tween To<T>(Func<T> get, Action<T> set, T end, float seconds, EngineObject? owner = null) where T : struct =>
        Start(new ValueTween<T>(get, set, end, seconds, owner));

    /// <summary>Swings a value out into a direction and back, weaker each time; <paramref name="elasticity"/> is how far it swings past.</summary>
    public static Tween Punch(Func<V3> get, Action<V3> set, V3 direction, float seconds, int vibrato = 10, float elasticity = 1, EngineObject? owner = null) =>
        Start(new PunchTween(get, set, direction, seconds, vibrato, elasticity, owner));

    /// <summary>Shakes a value at random around where it is.</summary>
    public static Tween Shake(Func<V3> get, Action<V3> set, V3 strength, float seconds, int vibrato = 10, float randomness = 90, bool fadeOut = true, EngineObject? owner = null) =>
        Start(new ShakeTween(get, set, strength, seconds, vibrato, randomness, fadeOut, owner));

    private protected static T Start<T>(T tween) where T : Tween
    {
        Peer.Current.Get<TweenRunner>().Add(tween);
        return tween;
    }

    /// <summary>Jumps to the goal now, also before a delay, and runs back to where the value was. Sequences can't.</summary>
    public void Reverse()
    {
        if (this is Sequence || prepared)
            return;
        From = prepared = true;
        Prepare();
        Show(0, 0);
    }

    public void Play()
    {
        if (Playing || Killed)
            return;
        Playing = true;
        Call(OnPlay);
    }

    public void Pause()
    {
        if (!Playing || Killed)
            return;
        Playing = false;
        Call(OnPause);
    }

    /// <summary>Back to the start, delay included, and waits there.</summary>
    public void Rewind()
    {
        if (Killed)
            return;
        ToStart();
        Playing = false;
        Call(OnRewind);
    }

    public void Restart()
    {
        if (Killed)
            return;
        ToStart();
        Playing = true;
        Call(OnPlay);
    }

    /// <summary>Jumps to the end; an endless one can't be completed.</summary>
    public void Complete()
    {
        if (!Killed && !IsComplete && Loops >= 0)
            MoveTo(Whole);
    }

    public void Kill(bool complete = false)
    {
        if (Killed)
            return;
        if (complete)
            Complete();
        if (Killed)
            return;
        Killed = true;
        Playing = false;
        Call(OnKill);
    }

    internal void KillSilently()
    {
        Killed = true;
        Playing = false;
    }

    internal void Advance(double dt)
    {
        if (Playing && !Killed && !IsComplete)
            MoveTo(at + dt);
    }

    /// <summary>Brings the value to a time, which counts from the start of the delay.</summary>
    internal void MoveTo(double time)
    {
        at = time;
        double run = time - Delay;
        if (run < 0)
            return;
        if (!started)
        {
            started = true;
            if (!prepared)
                Prepare();
            prepared = true;
            Call(OnStart);
            Call(OnPlay);
        }

        // Endless loops of no length would never let the frame end.
        int all = Loops >= 0 ? Math.Max(1, Loops) : Seconds > 0 ? int.MaxValue : 1;
        int loop = Seconds <= 0 ? all : (int)Math.Min(all, Math.Floor(run / Seconds));
        bool over = loop >= all;
        double inLoop = over ? Seconds : run - (double)loop * Seconds;
        int shown = over ? all - 1 : loop;
        bool back = LoopKind == LoopKind.BackAndForth && (shown & 1) == 1;
        Show(back ? Seconds - inLoop : inLoop, LoopKind == LoopKind.Incremental ? shown : 0);
        Call(OnUpdate);
        // Counted first, since a listener may start the tween anew.
        int ended = loop - loopsDone;
        loopsDone = Math.Max(loopsDone, loop);
        for (int i = 0; i < ended && !Killed; i++)
            Call(OnStep);
        if (!over || Killed)
            return;
        IsComplete = true;
        Playing = false;
        Call(OnComplete);
        if (AutoKill && !Nested && IsComplete)
            Kill();
    }

    /// <summary>Remembers the start values; called once, when the delay is over.</summary>
    private protected abstract void Prepare();

    /// <summary>Sets the value for a time inside the loop, after a number of incremental loops.</summary>
    private protected abstract void Show(double time, int loopsBefore);

    internal virtual void ToStart()
    {
        if (started)
            Show(0, 0);
        at = 0;
        loopsDone = 0;
        IsComplete = false;
    }

    private protected static void Call(Action? action)
    {
        try
        {
            action?.Invoke();
        }
        catch (Exception e)
        {
            Log.Caught(e);
        }
    }
}
