/*
 * Keeps free items in a list used as a stack: get takes the last one or makes one, recycle puts it
 * back, and isRecycled keeps an item from being listed twice.
 */
namespace LastCamp.Game.Core;

/// <summary>Free objects of a single kind.</summary>
public sealed class Pool<T>(string poolName) : IPool where T : PoolObj, new()
{
    List<T> list = [];

    public T get()
    {
        T item;
        if (list.Count > 0)
        {
            item = list[^1];
            list.RemoveAt(list.Count - 1);
        }
        else
        {
            item = CreateItem();
        }
        item.pool = this;
        item.poolname = poolName;
        item.isRecycled = false;
        item.isRecycleState = false;
        ((IPoolObj)item).onGet();
        return item;
    }

    /// <summary>Makes items ahead of their use.</summary>
    public void prepare(int count)
    {
        for (int i = 0; i < count; i++)
            recycle(CreateItem());
    }

    public void recycle(IPoolObj item)
    {
        if (item.isRecycled)
            return;
        item.isRecycled = true;
        item.isRecycleState = true;
        list.Add((T)item);
    }

    public void clearAll()
    {
        List<T> old = list;
        // The list is swapped before the releases, so an item that comes back during them lands in
        // the new list and leaves the loop undisturbed.
        list = [];
        for (int i = old.Count - 1; i >= 0; i--)
            old[i].Release();
    }

    public string getName() => poolName;

    T CreateItem()
    {
        var item = new T { pool = this };
        // Here init can use the pool but not yet the poolname, which get sets.
        item.init();
        return item;
    }
}
