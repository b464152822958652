namespace LastCamp.Game.Core;

/// <summary>A pool that also keeps the list of those objects which are updated each logic frame.</summary>
public class MultipleOnListUpdatePool<T>(string name) : MultipleOnListPool<T>(name) where T : PoolObj
{
    protected readonly List<T> updateList = [];
    protected readonly List<T> delList = [];

    public List<T> getUpdateList() => updateList;

    public void addToUpdateList(T item)
    {
        if (!updateList.Contains(item))
            updateList.Add(item);
        delList.Remove(item);
    }

    /// <summary>Takes an object out of the updates at the end of this pass.</summary>
    public void delToUpdateList(T item)
    {
        if (!delList.Contains(item))
            delList.Add(item);
    }

    public void DelAllToUpdateList()
    {
        foreach (T item in delList)
            updateList.Remove(item);
        delList.Clear();
    }

    public override void recycleAll(bool immediate)
    {
        updateList.Clear();
        delList.Clear();
        base.recycleAll(immediate);
    }

    public override void clearAll()
    {
        updateList.Clear();
        delList.Clear();
        base.clearAll();
    }

    public override string toString() => $"{GetType().Name} onList count: {updateList.Count} \n";

    protected override void onRecycle(IPoolObj item)
    {
        updateList.Remove((T)item);
        base.onRecycle(item);
    }

    protected override void onClear(IPoolObj item)
    {
        updateList.Remove((T)item);
        base.onClear(item);
    }
}
