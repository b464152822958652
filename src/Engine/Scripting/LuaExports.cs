namespace LastCamp.Engine;

/// <summary>The classes that scripts may use. Nothing else of the program can be reached from there.</summary>
public sealed class LuaExports
{
    readonly Dictionary<string, LuaClass> byName = [];
    readonly Dictionary<Type, LuaClass> byType = [];
    readonly HashSet<string> outer = [];

    /// <summary>Those of the running program.</summary>
    public static LuaExports Own => Peer.Current.Get<LuaExports>();

    /// <summary>Exports a class under the name that scripts use; a nested one as "Outer.Inner".</summary>
    public void Add(string name, Type type, Action<LuaMembers> members)
    {
        var made = new LuaClass(name, type, members);
        byName[name] = made;
        byType[type] = made;
        for (int dot = name.LastIndexOf('.'); dot > 0; dot = name.LastIndexOf('.', dot - 1))
            outer.Add(name[..dot]);
    }

    internal LuaClass? Find(string name) => byName.GetValueOrDefault(name);

    /// <summary>Is this a name under which others stand?</summary>
    internal bool IsOuter(string name) => outer.Contains(name);

    /// <summary>The class itself, or the nearest of those it derives from.</summary>
    internal LuaClass? Nearest(Type? type)
    {
        for (; type is not null; type = type.BaseType)
        {
            if (byType.TryGetValue(type, out LuaClass? found))
                return found;
        }
        return null;
    }

    /// <summary>May scripts make and name objects of this type?</summary>
    public bool Has(Type type) => byType.ContainsKey(type);
}

/// <summary>A class as scripts see it; its members are put together when a script first asks for it.</summary>
sealed record LuaClass(string Name, Type Type, Action<LuaMembers> Members);
