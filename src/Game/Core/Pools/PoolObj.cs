namespace LastCamp.Game.Core;

/// <summary>
/// Base of everything a battle makes and throws away all the time. Such an object comes out of a pool and goes back there by its own
/// <see cref="recycleSelf()"/>: at once, after a delay, or at the end of the logic frame.
/// </summary>
[AutoRegistLua]
public abstract class PoolObj : IPoolObj
{
    readonly Action delayedReturn;

    protected PoolObj() => delayedReturn = onDelayRecycle;

    /// <summary>Given when the pool makes the object; stays the same when it is used again.</summary>
    public int id { get; set; }

    /// <summary>The free list this object returns to.</summary>
    public string poolname { get; set; } = nameof(PoolObj);

    public IPool? pool { get; set; }

    /// <summary>True while the object lies in its pool.</summary>
    public bool isRecycled { get; set; }

    /// <summary>True from the wish to go back until the next hand-out.</summary>
    public bool isRecycleState { get; set; }

    /// <summary>Seconds between the wish to go back and the return.</summary>
    public float delayRecycleTime { get; set; }

    /// <summary>Without a delay, the object returns at the end of the logic frame.</summary>
    public bool isRecycledInLaterUpdate { get; set; }

    /// <summary>How often the object has come out of its pool; tells one use from the next.</summary>
    internal int HandOuts { get; private set; }

    /// <summary>Sets a new object up, once in its life.</summary>
    public virtual void init() { }

    /// <summary>Prepares the object for its next use.</summary>
    public virtual void onGet() { }

    /// <summary>Clears the object on its way back.</summary>
    public virtual void onRecycle() { }

    /// <summary>Runs when the delay of a return is over.</summary>
    public virtual void onDelayRecycleToDo() { }

    /// <summary>Cleans up for good. What rests in a pool has been through <see cref="onRecycle"/> before, what is still in use has not.</summary>
    public virtual void onRelease() { }

    public virtual void recycleSelf() => recycleSelf(immediate: false);

    void IPoolObj.onGet()
    {
        HandOuts++;
        onGet();
    }

    public void recycleSelf(bool immediate)
    {
        if (pool is null || isRecycled)
            return;
        if (!immediate && (delayRecycleTime > 0 || isRecycledInLaterUpdate))
        {
            isRecycleState = true;
            if (delayRecycleTime > 0)
                onRecycle();
            TimerManager.Instance.Once(Math.Max(0, delayRecycleTime), delayedReturn, coverBefore: false, tag: HandOuts);
            return;
        }
        onRecycle();
        pool?.recycle(this);
    }

    /// <summary>Returns the object at once, also when a later return is on its way.</summary>
    public void recycleSelfImm()
    {
        if (isRecycled)
            return;
        isRecycleState = true;
        recycleSelf(immediate: true);
        CancelDelayedReturn();
    }

    /// <summary>Takes the object out of pooling for good.</summary>
    public void Release()
    {
        CancelDelayedReturn();
        // What ends with it, such as a purchase on its way, must not use it again.
        isRecycleState = true;
        onRelease();
        pool = null;
    }

    void onDelayRecycle()
    {
        // A timer of an earlier use may still fire when the object has long been handed out again.
        if (pool is null || isRecycled || !isRecycleState || TimerManager.Instance.FiringTag != HandOuts)
            return;
        if (delayRecycleTime > 0)
            onDelayRecycleToDo();
        else if (isRecycledInLaterUpdate)
            onRecycle();
        isRecycled = false;
        isRecycleState = true;
        pool?.recycle(this);
    }

    void CancelDelayedReturn()
    {
        if (delayRecycleTime > 0 || isRecycledInLaterUpdate)
            TimerManager.Instance.ClearTimer(delayedReturn);
    }
}
