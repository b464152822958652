using System.Collections;

namespace LastCamp.Engine;

/// <summary>Pauses a routine in game time.</summary>
public sealed class Wait(float seconds)
{
    /// <summary>Pauses a routine until the frame's end.</summary>
    public static object FrameEnd => FrameEndMark.Instance;

    internal float Seconds { get; } = seconds;
}

/// <summary>Pauses a routine in real time, whatever the time scale.</summary>
public sealed class WaitReal(float seconds)
{
    internal float Seconds { get; } = seconds;
}

sealed class FrameEndMark
{
    internal static readonly FrameEndMark Instance = new();
}

/// <summary>
/// Work of a component spread over frames. It survives the component's deactivation and ends with its component,
/// at its own end or by an exception, which is logged.
/// </summary>
public sealed class Routine
{
    readonly Stack<IEnumerator> calls = new();
    object? waitsFor;
    double until;

    internal Routine(Component owner, IEnumerator body)
    {
        Owner = owner;
        calls.Push(body);
    }

    public bool Done { get; private set; }

    internal Component Owner { get; }
    internal bool WaitsForFrameEnd => waitsFor is FrameEndMark;

    internal void Stop()
    {
        Done = true;
        calls.Clear();
        waitsFor = null;
    }

    /// <summary>Runs on to the next wait, when the present one is over.</summary>
    internal void Step()
    {
        if (Done)
            return;
        if (EngineObject.Gone(Owner))
        {
            Stop();
            return;
        }
        if (!WaitIsOver())
            return;

        waitsFor = null;
        try
        {
            while (calls.TryPeek(out IEnumerator? top))
            {
                if (!top.MoveNext())
                {
                    if (calls.Count > 0 && ReferenceEquals(calls.Peek(), top))
                        calls.Pop();
                    continue;
                }
                if (Done)
                    return;
                if (top.Current is IEnumerator inner)
                {
                    calls.Push(inner);
                    continue;
                }
                waitsFor = top.Current;
                until = waitsFor switch
                {
                    Wait w => Time.Seconds + w.Seconds,
                    WaitReal r => Time.RealSeconds + r.Seconds,
                    _ => 0,
                };
                return;
            }
            Done = true;
        }
        catch (Exception e)
        {
            Log.Caught(e, Owner);
            Stop();
        }
    }

    bool WaitIsOver() => waitsFor switch
    {
        Wait => Time.Seconds >= until,
        WaitReal => Time.RealSeconds >= until,
        Routine r => r.Done,
        AsyncOp op => op.Done,
        _ => true,
    };
}

/// <summary>Steps all routines of a peer, oldest first.</summary>
sealed class RoutineRunner
{
    readonly List<Routine> all = [];

    internal Routine Start(Component owner, IEnumerator body)
    {
        var routine = new Routine(owner, body);
        routine.Step();
        if (!routine.Done)
            all.Add(routine);
        return routine;
    }

    internal void Stop(Component owner)
    {
        foreach (Routine r in all)
        {
            if (ReferenceEquals(r.Owner, owner))
                r.Stop();
        }
    }

    internal void Step() => Step(frameEnd: false);

    internal void StepFrameEnd() => Step(frameEnd: true);

    void Step(bool frameEnd)
    {
        int count = all.Count;
        for (int i = 0; i < count; i++)
        {
            if (all[i].WaitsForFrameEnd == frameEnd)
                all[i].Step();
        }
        all.RemoveAll(static r => r.Done);
    }
}
