using System.Runtime.InteropServices;
using System.Text;

namespace LastCamp.Game.Core;

/// <summary>Free objects of many kinds, each kind under a pool name. The one used last is handed out first.</summary>
public class MultiplePool(string name) : IPool
{
    readonly Dictionary<string, List<IPoolObj>> map = [];
    int newId = 1;

    /// <summary>A free object of that pool name, or a new one.</summary>
    public T get<T>(string poolname) where T : PoolObj, new() => Take<T>(poolname, typeof(T)) ?? HandOut(Prepare(new T(), poolname));

    /// <summary>The same, where a new object is of a type known only at run time.</summary>
    public T get<T>(string poolname, Type type) where T : PoolObj =>
        Take<T>(poolname, type) ?? HandOut(Prepare((T)ObjectFactory.Create(type), poolname));

    /// <summary>Makes one object ahead of its use.</summary>
    public void prepare(string poolname, Type type) => recycle(Prepare((PoolObj)ObjectFactory.Create(type), poolname));

    public virtual void recycle(IPoolObj item)
    {
        if (item.isRecycled)
            return;
        item.isRecycled = true;
        item.isRecycleState = true;
        FreeOf(item.poolname).Add(item);
        onRecycle(item);
    }

    public int CreateID() => newId++;

    /// <summary>Releases the free objects of one pool name.</summary>
    public void clear(string poolname)
    {
        if (!map.TryGetValue(poolname, out List<IPoolObj>? free))
            return;
        map[poolname] = [];
        for (int i = free.Count - 1; i >= 0; i--)
        {
            onClear(free[i]);
            free[i].Release();
        }
    }

    /// <summary>Releases all free objects.</summary>
    public virtual void clearAll()
    {
        foreach (List<IPoolObj> free in map.Values.ToArray())
        {
            IPoolObj[] taken = [.. free];
            free.Clear();
            for (int i = taken.Length - 1; i >= 0; i--)
                taken[i].Release();
        }
    }

    /// <summary>Forgets a pool name with its free objects.</summary>
    public void DelPool(string poolname) => map.Remove(poolname);

    public ReadOnlySpan<IPoolObj> Resting(string poolname) => CollectionsMarshal.AsSpan(FreeOf(poolname));

    /// <summary>If the wanted one is among the free objects of that pool name, it is handed out next.</summary>
    public void Prefer(string poolname, Predicate<IPoolObj> wanted)
    {
        List<IPoolObj> free = FreeOf(poolname);
        if (free.FindLastIndex(wanted) is >= 0 and var i)
            (free[i], free[^1]) = (free[^1], free[i]);
    }

    public int getCount(string poolname) => map.TryGetValue(poolname, out List<IPoolObj>? free) ? free.Count : 0;

    public string getName() => name;

    public virtual string toString()
    {
        var text = new StringBuilder();
        foreach ((string poolname, List<IPoolObj> free) in map)
            text.Append(poolname).Append(" onPool count: ").Append(free.Count).Append(" \n");
        return text.ToString();
    }

    protected int NameCount => map.Count;

    protected virtual void onGet(PoolObj item) { }
    protected virtual void onRecycle(IPoolObj item) { }
    protected virtual void onClear(IPoolObj item) { }

    List<IPoolObj> FreeOf(string poolname)
    {
        if (!map.TryGetValue(poolname, out List<IPoolObj>? free))
            map[poolname] = free = [];
        return free;
    }

    // Things of different classes may share a model, and with it a pool name.
    T? Take<T>(string poolname, Type type) where T : PoolObj
    {
        if (Peer.Current.Settings.MakesAnew)
            return null;
        List<IPoolObj> free = FreeOf(poolname);
        for (int i = free.Count - 1; i >= 0; i--)
        {
            if (free[i].GetType() != type)
                continue;
            var item = (T)free[i];
            free.RemoveAt(i);
            return HandOut(item);
        }
        return null;
    }

    T Prepare<T>(T item, string poolname) where T : PoolObj
    {
        item.pool = this;
        item.poolname = poolname;
        item.isRecycled = false;
        item.isRecycleState = false;
        item.id = CreateID();
        item.init();
        return item;
    }

    T HandOut<T>(T item) where T : PoolObj
    {
        onGet(item);
        item.pool = this;
        item.isRecycled = false;
        item.isRecycleState = false;
        ((IPoolObj)item).onGet();
        return item;
    }
}
