using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace LastCamp.Engine;

/// <summary>
/// The component and record classes that content and scripts may name. Programs add their assemblies at start,
/// which also limits what content can create.
/// </summary>
public sealed class ComponentTypes
{
    readonly Dictionary<string, Type> byName = [];
    readonly Dictionary<string, Type> records = [];
    readonly HashSet<Assembly> assemblies = [];

    public ComponentTypes() => AddAssembly(typeof(Component).Assembly);

    static ComponentTypes Own => Peer.Current.Get<ComponentTypes>();

    /// <summary>Registers all component and record classes of an assembly under their own names.</summary>
    public static void Register(Assembly assembly) => Own.AddAssembly(assembly);

    public static bool TryGet(string name, [NotNullWhen(true)] out Type? type) => Own.byName.TryGetValue(name, out type);

    /// <summary>A record class by its name.</summary>
    public static bool TryGetRecord(string name, [NotNullWhen(true)] out Type? type) => Own.records.TryGetValue(name, out type);

    internal static Component? Make(string name)
    {
        if (TryGet(name, out Type? type))
            return (Component)Activator.CreateInstance(type, nonPublic: true)!;
        Log.Write(Level.Error, $"No component class is called '{name}'");
        return null;
    }

    void AddAssembly(Assembly assembly)
    {
        if (!assemblies.Add(assembly))
            return;
        foreach (Type t in assembly.GetTypes())
        {
            if (t.IsAbstract || t.ContainsGenericParameters)
                continue;
            if (t.IsSubclassOf(typeof(Component)))
                byName.TryAdd(t.Name, t);
            else if (t.IsSubclassOf(typeof(Record)))
                records.TryAdd(t.Name, t);
        }
    }
}
