namespace LastCamp.Game.Core;

/// <summary>
/// Runs callbacks later, counted in logic time or logic frames. It advances on logic passes only, so that a timer of the battle fires
/// on the same frame for everybody.
/// </summary>
public sealed class TimerManager : SingletonT<TimerManager>
{
    /// <summary>Room for a heavy exchange of fire, where each tracer ends by a timer.</summary>
    const int Usual = 256;

    /// <summary>Seconds of a logic frame.</summary>
    public float Step { get; set; } = 0.06666f;

    readonly List<TimerItemModel> timerList = new(Usual);
    readonly List<TimerItemModel> addingTimerList = new(Usual);
    readonly Pool<TimerItemModel> pool = new("TimerItemModelPool");

    public TimerManager() => pool.prepare(Usual);

    /// <summary>The tag of the timer whose callback runs.</summary>
    internal int FiringTag { get; private set; }

    /// <summary>Runs a callback once after some seconds. With <paramref name="coverBefore"/> it takes the place of its earlier timers.</summary>
    public void Once(float delay, Action? callback, bool coverBefore = false) => Add(delay, false, false, callback, coverBefore, 0);

    internal void Once(float delay, Action callback, bool coverBefore, int tag) => Add(delay, false, false, callback, coverBefore, tag);

    public void Loop(float delay, Action? callback, bool coverBefore = false) => Add(delay, false, true, callback, coverBefore, 0);

    public void FrameOnce(float delayFrame, Action? callback, bool coverBefore = false) => Add(delayFrame, true, false, callback, coverBefore, 0);

    public void FrameLoop(float delayFrame, Action? callback, bool coverBefore = false) => Add(delayFrame, true, true, callback, coverBefore, 0);

    public void ClearTimer(Action callback)
    {
        Mark(timerList, callback);
        Mark(addingTimerList, callback);
    }

    public void ClearAllTimer()
    {
        DebugLog.Log("All timers are cleared");
        foreach (TimerItemModel timer in timerList)
            timer.removeFlag = true;
        foreach (TimerItemModel timer in addingTimerList)
            timer.removeFlag = true;
    }

    /// <summary>What is left of a callback's first timer; 0 without one.</summary>
    public float GetRemainingTime(Action callback) => findTimeItem(callback) is { } timer ? timer.delay - timer.during : 0;

    public TimerItemModel? findTimeItem(Action callback) => Find(timerList, callback) ?? Find(addingTimerList, callback);

    /// <summary>One logic frame, at its end.</summary>
    public void doUpdate()
    {
        timerList.AddRange(addingTimerList);
        addingTimerList.Clear();
        RemoveFinished();

        // Nothing leaves the list here, and new timers wait in the other one.
        for (int i = 0; i < timerList.Count; i++)
            Advance(timerList[i], Step);
        FiringTag = 0;
    }

    void Advance(TimerItemModel timer, float step)
    {
        if (timer.delay == 0)
        {
            timer.removeFlag = true;
        }
        else
        {
            timer.during += timer.isFrame ? 1 : step;
            if (timer.during < timer.delay)
                return;
            if (timer.isLoop)
                timer.during = 0;
            else
                timer.removeFlag = true;
        }
        FiringTag = timer.tag;
        try
        {
            timer.callBack?.Invoke();
        }
        catch (Exception e)
        {
            // The other timers must advance all the same, or this peer leaves the others behind.
            Log.Caught(e);
        }
    }

    void RemoveFinished()
    {
        int kept = 0;
        for (int i = 0; i < timerList.Count; i++)
        {
            TimerItemModel timer = timerList[i];
            if (timer.removeFlag || timer.callBack is null)
                timer.recycleSelf();
            else
                timerList[kept++] = timer;
        }
        timerList.RemoveRange(kept, timerList.Count - kept);
    }

    void Add(float delay, bool isFrame, bool isLoop, Action? callback, bool coverBefore, int tag)
    {
        if (callback is null)
            return;
        if (coverBefore)
            ClearTimer(callback);
        TimerItemModel timer = pool.get();
        timer.callBack = callback;
        timer.isFrame = isFrame;
        timer.delay = delay;
        timer.isLoop = isLoop;
        timer.during = 0;
        timer.removeFlag = false;
        timer.tag = tag;
        addingTimerList.Add(timer);
    }

    static void Mark(List<TimerItemModel> timers, Action callback)
    {
        foreach (TimerItemModel timer in timers)
        {
            if (timer.callBack == callback)
                timer.removeFlag = true;
        }
    }

    static TimerItemModel? Find(List<TimerItemModel> timers, Action callback)
    {
        foreach (TimerItemModel timer in timers)
        {
            if (timer.callBack == callback && !timer.removeFlag)
                return timer;
        }
        return null;
    }
}
