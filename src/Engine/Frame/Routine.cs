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
    int lastFrame = -1;
    bool stepping;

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
        if (Done)
            return;
        Done = true;
        waitsFor = null;
        // Its "finally" blocks run, unless it stops itself.
        if (!stepping)
            Close();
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
        lastFrame = Time.FrameCount;
        stepping = true;
        try
        {
            Run();
        }
        catch (Exception e)
        {
            Log.Caught(e, Owner);
            Done = true;
        }
        stepping = false;
        if (Done)
            Close();
    }

    void Run()
    {
        while (!Done && calls.TryPeek(out IEnumerator? top))
        {
            if (!top.MoveNext())
            {
                calls.Pop();
                continue;
            }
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

    bool WaitIsOver() => WaitsForFrameEnd || (lastFrame != Time.FrameCount && waitsFor switch
    {
        Wait => Time.Seconds >= until,
        WaitReal => Time.RealSeconds >= until,
        Routine r => r.Done,
        AsyncOp op => op.Done,
        _ => true,
    });

    void Close()
    {
        while (calls.TryPop(out IEnumerator? call))
        {
            try
            {
                (call as IDisposable)?.Dispose();
            }
            catch (Exception e)
            {
                Log.Caught(e, Owner);
            }
        }
    }
}
