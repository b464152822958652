namespace LastCamp.Game.Core;

/// <summary>Told when a pool has made this item.</summary>
public interface IPoolItemOnCreate { void OnCreated(); }

/// <summary>Told when a pool hands this item out.</summary>
public interface IPoolItemOnSpawn { void OnSpawn(); }

/// <summary>Told when this item comes back to its pool.</summary>
public interface IPoolItemOnDespawn { void OnDespawn(); }

/// <summary>Told before a pool destroys this item.</summary>
public interface IPoolItemOnDestroy { void OnDestroy(); }

/// <summary>Lends items of one kind and takes back only what it lent. The item used last is lent first.</summary>
public abstract class PoolBase<T>(Func<T>? create, Action<T>? destroy = null) where T : class
{
    readonly List<T> objects = [];
    readonly HashSet<T> spawned = new(ReferenceEqualityComparer.Instance);

    public Action<T>? onCreate, onSpawn, onDespawn, onDestroy;

    /// <summary>A free or new item; none when the pool is empty and can't make one.</summary>
    public virtual T? Spawn()
    {
        T? item;
        if (objects.Count > 0)
        {
            item = objects[^1];
            objects.RemoveAt(objects.Count - 1);
        }
        else
        {
            item = create?.Invoke();
            if (item is not null)
                OnCreate(item);
        }
        if (item is null)
            return null;
        spawned.Add(item);
        OnSpawn(item);
        return item;
    }

    /// <summary>Takes an item back; false when this pool did not lend it.</summary>
    public virtual bool Despawn(T? item)
    {
        if (item is null || !spawned.Remove(item))
            return false;
        OnDespawn(item);
        objects.Add(item);
        return true;
    }

    public virtual void DespawnAll()
    {
        foreach (T item in spawned)
            OnDespawn(item);
        objects.AddRange(spawned);
        spawned.Clear();
    }

    /// <summary>Destroys the free items, if this pool knows how.</summary>
    public virtual void Clear()
    {
        if (destroy is null)
            return;
        for (int i = objects.Count - 1; i >= 0; i--)
        {
            OnDestroy(objects[i]);
            destroy(objects[i]);
        }
        objects.Clear();
    }

    protected IReadOnlyCollection<T> Spawned => spawned;

    void OnCreate(T item)
    {
        onCreate?.Invoke(item);
        (item as IPoolItemOnCreate)?.OnCreated();
    }

    void OnSpawn(T item)
    {
        onSpawn?.Invoke(item);
        (item as IPoolItemOnSpawn)?.OnSpawn();
    }

    void OnDespawn(T item)
    {
        onDespawn?.Invoke(item);
        (item as IPoolItemOnDespawn)?.OnDespawn();
    }

    void OnDestroy(T item)
    {
        onDestroy?.Invoke(item);
        (item as IPoolItemOnDestroy)?.OnDestroy();
    }
}
