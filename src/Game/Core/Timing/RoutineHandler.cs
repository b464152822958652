using System.Collections;

namespace LastCamp.Game.Core;

/// <summary>A running routine that can pause, go on and stop. It notices each of these at its next step.</summary>
public sealed class RoutineHandler(IEnumerator? routine)
{
    /// <summary>Called at the end; true when the routine was stopped.</summary>
    public event Action<bool>? OnCompleted;

    public IEnumerator? Routine { get; private set; } = routine;
    public bool Paused { get; private set; }
    public bool Running { get; private set; }
    public bool Stopped { get; private set; }

    public void Start()
    {
        if (Routine is null)
        {
            Log.Write(Level.Info, "There is no routine to run");
            return;
        }
        Running = true;
        RoutineDriver.Run(Steps());
    }

    public void Pause() => Paused = true;
    public void Resume() => Paused = false;

    public void Stop()
    {
        Running = false;
        Stopped = true;
    }

    public RoutineHandler OnComplete(Action<bool> listener)
    {
        OnCompleted += listener;
        return this;
    }

    void Finish()
    {
        Action<bool>? listeners = OnCompleted;
        OnCompleted = null;
        Routine = null;
        listeners?.Invoke(Stopped);
    }

    IEnumerator Steps()
    {
        yield return null;
        while (Running)
        {
            if (Paused)
                yield return null;
            else if (Advance())
                yield return Routine!.Current;
            else
                Running = false;
        }
        Finish();
    }

    // A routine that fails has ended, and whoever waits for it must hear that.
    bool Advance()
    {
        try
        {
            return Routine?.MoveNext() ?? false;
        }
        catch (Exception e)
        {
            Log.Caught(e);
            return false;
        }
    }
}
