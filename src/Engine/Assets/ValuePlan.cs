using System.Collections;

namespace LastCamp.Engine;

/// <summary>The nodes and components of the copy that is being filled.</summary>
readonly ref struct CopyParts(ReadOnlySpan<Node> nodes, ReadOnlySpan<Component?> components)
{
    internal readonly ReadOnlySpan<Node> Nodes = nodes;
    internal readonly ReadOnlySpan<Component?> Components = components;
}

/// <summary>An authored value, understood once and made again for each copy.</summary>
abstract class ValuePlan
{
    internal abstract object? Make(CopyParts parts);
}

/// <summary>A value that all copies may share: numbers, texts, vectors.</summary>
sealed class SharedValue(object? value) : ValuePlan
{
    internal override object? Make(CopyParts parts) => value;
}

/// <summary>A node of the same copy.</summary>
sealed class NodeValue(int index) : ValuePlan
{
    internal override object Make(CopyParts parts) => parts.Nodes[index];
}

/// <summary>A component of the same copy.</summary>
sealed class ComponentValue(int index) : ValuePlan
{
    internal override object? Make(CopyParts parts) => parts.Components[index];
}

/// <summary>Another asset. Looked up again when its bundle was closed and opened since.</summary>
sealed class AssetValue(SourceValue at, string path, Type type, AssetStore? near) : ValuePlan
{
    Asset? found;
    bool missing;

    internal override object? Make(CopyParts parts)
    {
        if (found)
            return found;
        found = Peer.Current.Get<AssetFinder>().Load(path, type, near);
        if (found is null && !missing)
        {
            missing = true;
            at.Complain($"no {type.Name} '{path}'");
        }
        return found;
    }
}

sealed class ArrayValue(Type item, ValuePlan[] items) : ValuePlan
{
    internal override object Make(CopyParts parts)
    {
        var array = Array.CreateInstance(item, items.Length);
        for (int i = 0; i < items.Length; i++)
            array.SetValue(items[i].Make(parts), i);
        return array;
    }
}

/// <summary>A list, set or other collection that can be filled one by one.</summary>
sealed class ListValue(Type list, ValuePlan[] items) : ValuePlan
{
    internal override object Make(CopyParts parts)
    {
        var made = (IList)Activator.CreateInstance(list)!;
        foreach (ValuePlan item in items)
            made.Add(item.Make(parts));
        return made;
    }
}

sealed class DictionaryValue(Type dictionary, (object Key, ValuePlan Value)[] items) : ValuePlan
{
    internal override object Make(CopyParts parts)
    {
        var made = (IDictionary)Activator.CreateInstance(dictionary)!;
        foreach ((object key, ValuePlan value) in items)
            made[key] = value.Make(parts);
        return made;
    }
}

/// <summary>A plain class or struct of settings.</summary>
sealed class ObjectValue(Type type, Setting[] settings) : ValuePlan
{
    internal override object Make(CopyParts parts)
    {
        object made = Activator.CreateInstance(type, nonPublic: true)!;
        foreach (Setting s in settings)
            s.Apply(made, parts);
        return made;
    }
}

/// <summary>A member with the value it gets.</summary>
readonly struct Setting(Member member, ValuePlan value, SourceValue at)
{
    internal void Apply(object target, CopyParts parts)
    {
        try
        {
            member.Set(target, value.Make(parts));
        }
        catch (Exception e)
        {
            at.Complain((e.InnerException ?? e).Message);
        }
    }
}
