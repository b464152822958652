namespace LastCamp.Engine;

/// <summary>Values for one renderer that win over those of its materials.</summary>
public sealed class Overrides
{
    internal Dictionary<int, V4> Values { get; } = [];

    public void Set(int id, float value) => Values[id] = new V4(value, 0, 0, 0);
    public void Set(int id, V4 value) => Values[id] = value;
    public void Set(int id, Color value) => Values[id] = value.Vector;
    public V4 Get(int id) => Values.GetValueOrDefault(id);
    public void Clear() => Values.Clear();
    public bool IsEmpty => Values.Count == 0;
}
