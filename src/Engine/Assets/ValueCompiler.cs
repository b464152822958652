/*
 * Compiles authored values into plans that make the real value each time a copy is filled.
 * Settings matches the members of an object to those of a class by name and hands each value to
 * Compile, which goes by the wanted type and calls itself for list entries, dictionary entries and
 * nested objects. A value that does not fit is logged with its place and gives null, so the rest
 * of the object is still set. References to nodes and components become places in the TreePlan,
 * whose node list must be complete by then.
 */
using System.Collections;

namespace LastCamp.Engine;

/// <summary>
/// Turns authored values into what fields hold. The field's type decides what a text means:
/// "#a/b" a node below or its component, "@path" an asset, the name of an enumeration's value, or plain text.
/// </summary>
sealed class ValueCompiler(AssetStore? near, TreePlan? tree = null)
{
    readonly MemberTable members = Peer.Current.Get<MemberTable>();

    /// <summary>Fills an object that stands alone.</summary>
    internal void Fill(object target, SourceValue source)
    {
        // Without a tree, Reference refuses nodes and components, so no plan asks the empty
        // default parts for one.
        foreach (Setting s in Settings(target.GetType(), source, node: -1))
            s.Apply(target, default);
    }

    /// <summary>What an authored object sets on a class. Unknown names are reported and left out.</summary>
    internal Setting[] Settings(Type type, SourceValue source, int node)
    {
        var settings = new List<Setting>();
        Dictionary<string, Member> known = members.Of(type);
        foreach ((string name, SourceValue value) in source.Members ?? [])
        {
            // A name that stands twice gives two settings; they are applied in order, so the later
            // one wins.
            if (!known.TryGetValue(name, out Member? member))
                value.Complain($"{type.Name} has no setting '{name}'");
            else if (Compile(value, member.Type, node) is { } plan)
                settings.Add(new Setting(member, plan, value));
        }
        return settings.ToArray();
    }

    /// <summary>The plan for one value, or null after saying why in the log.</summary>
    ValuePlan? Compile(SourceValue v, Type type, int node)
    {
        // An authored null is a value here and needs a plan that holds null, because a null plan
        // means that the value was refused. For a plain value type such as int, null falls through
        // to the refusal at the end.
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return v.IsNull ? new SharedValue(null) : Compile(v, inner, node);
        if (v.IsNull && !type.IsValueType)
            return new SharedValue(null);
        if (type == typeof(SourceValue))
            return new SharedValue(v);

        // Has to come before the branch for plain objects, which would otherwise build a loose
        // component out of an authored object.
        if (type == typeof(Node) || type.IsAssignableTo(typeof(Component)))
            return Reference(v, type, node);
        // Only the form is checked now; the asset itself is loaded when a copy first needs it.
        if (type.IsAssignableTo(typeof(Asset)))
            return v.Text is ['@', .. string path] ? new AssetValue(v, path, type, near) : Refuse(v, $"an asset is written \"@path\"");
        // Null may mean the wrong type or the wrong value, so the checks go on. A text for an int
        // field passes them all and is refused at the end.
        if (Simple(v, type) is { } simple)
            return new SharedValue(simple);
        if (type.IsArray)
            return Items(v, type.GetElementType()!, node) is { } items ? new ArrayValue(type.GetElementType()!, items) : null;
        if (type.IsGenericType && type.IsAssignableTo(typeof(IList)))
            return Items(v, type.GetGenericArguments()[0], node) is { } listed ? new ListValue(type, listed) : null;
        if (type.IsGenericType && type.IsAssignableTo(typeof(IDictionary)))
            return Dictionary(v, type, node);
        if (v.Members is not null && !type.IsPrimitive && !type.IsEnum && !type.IsAbstract && type != typeof(string))
            return new ObjectValue(type, Settings(type, v, node));
        return Refuse(v, $"a {v.Kind} does not fit {Name(type)}");
    }

    static ValuePlan? Refuse(SourceValue v, string why)
    {
        v.Complain(why);
        return null;
    }

    /// <summary>
    /// Finds the target once, so that copies only look up a place. For "#Arm/Hand" the path is
    /// "Arm/Hand", searched from the node that holds the component; for "#" it is empty and gives
    /// that node itself.
    /// </summary>
    ValuePlan? Reference(SourceValue v, Type type, int node)
    {
        if (tree is null || v.Text is not ['#', .. string path])
            return Refuse(v, tree is null ? "only templates and scenes hold nodes" : "a node is written \"#a/b\", the own one \"#\"");
        int target = tree.Below(node, path);
        if (target < 0)
            return Refuse(v, $"no node '{path}' below '{tree.Nodes[node].Name}'");
        if (type == typeof(Node))
            return new NodeValue(target);
        int component = tree.ComponentAt(target, type);
        return component < 0 ? Refuse(v, $"'{tree.Nodes[target].Name}' has no {type.Name}") : new ComponentValue(component);
    }

    /// <summary>
    /// Null when the value is no list, which drops the whole setting. A single bad entry is logged
    /// and replaced by the default of its type instead, 0 for an int.
    /// </summary>
    ValuePlan[]? Items(SourceValue v, Type item, int node)
    {
        if (v.Items is not { } items)
        {
            v.Complain($"a {v.Kind} stands where a list belongs");
            return null;
        }
        var plans = new ValuePlan[items.Count];
        for (int i = 0; i < plans.Length; i++)
        {
            // A missing entry would move those behind it to other places.
            plans[i] = Compile(items[i], item, node) ?? new SharedValue(item.IsValueType ? Activator.CreateInstance(item) : null);
        }
        return plans;
    }

    /// <summary>
    /// Unlike in a list, an entry whose key or value does not fit is left out, since no other entry
    /// depends on its place.
    /// </summary>
    ValuePlan? Dictionary(SourceValue v, Type type, int node)
    {
        if (v.Members is not { } entries)
            return Refuse(v, $"a {v.Kind} stands where an object belongs");
        Type[] types = type.GetGenericArguments();
        var plans = new List<(object, ValuePlan)>();
        foreach ((string name, SourceValue value) in entries)
        {
            object? key = types[0] == typeof(string) ? name
                : types[0].IsEnum && Enum.TryParse(types[0], name, out object? e) ? e
                : types[0] == typeof(int) && int.TryParse(name, System.Globalization.CultureInfo.InvariantCulture, out int i) ? i
                : null;
            if (key is null)
                value.Complain($"'{name}' is no {Name(types[0])}");
            else if (Compile(value, types[1], node) is { } plan)
                plans.Add((key, plan));
        }
        return new DictionaryValue(type, plans.ToArray());
    }

    /// <summary>Values that copies may share, or null when the type or the value is none of them.</summary>
    static object? Simple(SourceValue v, Type type)
    {
        if (type == typeof(string))
            return v.Text;
        // Bool counts as a primitive type too, so it must be asked for before the numbers.
        if (type == typeof(bool))
            return v.Truth;
        if (type.IsEnum)
            return EnumValue(v, type);
        if (type.IsPrimitive)
            return v.Number is { } n ? NumberValue(n, type) : null;
        if (type == typeof(V2))
            return Floats(v, 2) is { } f ? new V2(f[0], f[1]) : null;
        if (type == typeof(V3))
            return Floats(v, 3) is { } f ? new V3(f[0], f[1], f[2]) : null;
        if (type == typeof(V4))
            return Floats(v, 4) is { } f ? new V4(f[0], f[1], f[2], f[3]) : null;
        // Floats wants the exact count, so four numbers are tried first and then three. The same
        // goes for Q below, where three numbers are angles.
        if (type == typeof(Color))
            return Floats(v, 4) is { } c ? new Color(c[0], c[1], c[2], c[3]) : Floats(v, 3) is { } rgb ? new Color(rgb[0], rgb[1], rgb[2]) : null;
        if (type == typeof(Q))
            return Floats(v, 4) is { } q ? new Q(q[0], q[1], q[2], q[3]) : Floats(v, 3) is { } e ? SimMath.Euler(e[0], e[1], e[2]) : null;
        return null;
    }

    static object? EnumValue(SourceValue v, Type type)
    {
        // Numbers in a text would pass for names.
        bool named = v.Text is { Length: > 0 } text && !char.IsAsciiDigit(text[0]) && text[0] != '-';
        // Upper and lower case must match the declared name.
        return named && Enum.TryParse(type, v.Text, out object? value) ? value : null;
    }

    static object? NumberValue(double n, Type type)
    {
        if (type == typeof(float))
            return (float)n;
        if (type == typeof(double))
            return n;
        // ChangeType would round 2.5 to 2 without a word, so fractions are refused first. NaN ends
        // here as well, being unequal to itself.
        if (n != Math.Floor(n))
            return null;
        try
        {
            // Throws for numbers out of range, such as 300 for a byte, and for types like char
            // that a double cannot become. Both end as a value that does not fit.
            return Convert.ChangeType(n, type, System.Globalization.CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is OverflowException or InvalidCastException)
        {
            return null;
        }
    }

    /// <summary>
    /// All or nothing: a wrong count or one entry that is no number gives null. It logs nothing, so
    /// the caller has to report it.
    /// </summary>
    internal static float[]? Floats(SourceValue v, int count)
    {
        if (v.Items is not { } items || items.Count != count)
            return null;
        float[] all = new float[count];
        for (int i = 0; i < count; i++)
        {
            if (items[i].Number is not { } n)
                return null;
            all[i] = (float)n;
        }
        return all;
    }

    /// <summary>
    /// For an enumeration the message also lists up to twelve of the names that may be written.
    /// </summary>
    static string Name(Type type) => type.IsEnum ? $"{type.Name} ({string.Join(", ", Enum.GetNames(type).Take(12))})" : type.Name;
}
