using System.Text;

namespace LastCamp.Game.Core;

/// <summary>A pool that also knows which of its objects are in use.</summary>
public class MultipleOnListPool<T>(string name) : MultiplePool(name) where T : PoolObj
{
    protected readonly List<T> onList = [];

    /// <summary>The objects in use, in the order they were handed out.</summary>
    public List<T> getOnList() => onList;

    /// <summary>Sends every object in use back; without <paramref name="immediate"/>, delayed returns keep their delay.</summary>
    public virtual void recycleAll(bool immediate)
    {
        T[] used = TakeAll();
        for (int i = used.Length - 1; i >= 0; i--)
        {
            if (immediate)
                used[i].recycleSelfImm();
            else
                used[i].recycleSelf();
        }
    }

    public override void clearAll()
    {
        T[] used = TakeAll();
        for (int i = used.Length - 1; i >= 0; i--)
            used[i].Release();
        base.clearAll();
    }

    public override string toString() =>
        new StringBuilder(getName()).Append(" \nmapCount: ").Append(NameCount).Append(" \n onList count: ").Append(onList.Count)
            .Append(" \n").Append(base.toString()).ToString();

    protected override void onGet(PoolObj item)
    {
        var used = (T)item;
        if (!onList.Contains(used))
            onList.Add(used);
    }

    protected override void onRecycle(IPoolObj item) => onList.Remove((T)item);
    protected override void onClear(IPoolObj item) => onList.Remove((T)item);

    T[] TakeAll()
    {
        T[] used = [.. onList];
        onList.Clear();
        return used;
    }
}
