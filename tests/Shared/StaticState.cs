using System.Collections;
using System.Reflection;

namespace LastCamp.Tests;

/// <summary>
/// Finds static state. Several programs run side by side in one process, so whatever changes belongs to a peer.
/// </summary>
static class StaticState
{
    const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>The counter that numbers singleton types, and the thread's way to its peer.</summary>
    static bool IsKnown(string field) => field is "SlotCounter.last" or "Peer.current";

    public static IEnumerable<string> In(Assembly assembly) =>
        from type in assembly.GetTypes()
        where !IsCompilersOwn(type)
        from field in type.GetFields(Statics)
        where !field.Name.StartsWith('<') || field.Name.EndsWith("k__BackingField")
        where !field.IsLiteral && !(field.IsInitOnly && !IsChangeable(field.FieldType))
        let name = $"{type.Name}.{field.Name}"
        where !IsKnown(name)
        select name;

    static bool IsCompilersOwn(Type? type)
    {
        for (; type is not null; type = type.DeclaringType)
        {
            if (type.Name.StartsWith('<'))
                return true;
        }
        return false;
    }

    static bool IsChangeable(Type type) =>
        type != typeof(string) && type.IsAssignableTo(typeof(IEnumerable)) && !type.Name.StartsWith("Frozen") && !type.Name.StartsWith("Immutable");
}
