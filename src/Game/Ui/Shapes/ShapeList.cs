using System.Collections;

namespace LastCamp.Game.Ui;

/// <summary>Shapes that scripts edit like a list; what changes is drawn anew.</summary>
public abstract class ShapeList<T> : Graphic, IList<T> where T : struct, IEquatable<T>
{
    const float Same = 1e-10f;

    private protected abstract List<T> Values { get; }

    public int Count => Values.Count;
    public bool IsReadOnly => false;

    public T this[int index]
    {
        get => Values[index];
        set
        {
            Values[index] = value;
            Changed();
        }
    }

    public void Add(T item)
    {
        Values.Add(item);
        Changed();
    }

    public void Clear()
    {
        Values.Clear();
        Changed();
    }

    public bool Contains(T item) => Values.Contains(item);
    public int IndexOf(T item) => Values.IndexOf(item);
    public void CopyTo(T[] array, int arrayIndex) => Values.CopyTo(array, arrayIndex);

    public void Insert(int index, T item)
    {
        Values.Insert(index, item);
        Changed();
    }

    public bool Remove(T item)
    {
        bool removed = Values.Remove(item);
        Changed();
        return removed;
    }

    public void RemoveAt(int index)
    {
        Values.RemoveAt(index);
        Changed();
    }

    public IEnumerator<T> GetEnumerator() => Values.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected override void OnActivate()
    {
        base.OnActivate();
        Changed();
    }

    private protected static bool AreNear(V2 a, V2 b) => (a - b).LengthSquared() < Same;
}
