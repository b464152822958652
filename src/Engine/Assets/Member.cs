using System.Reflection;

namespace LastCamp.Engine;

/// <summary>A field or property that content may fill.</summary>
sealed class Member
{
    readonly FieldInfo? field;
    readonly PropertyInfo? property;

    internal Member(FieldInfo field)
    {
        this.field = field;
        Type = field.FieldType;
    }

    internal Member(PropertyInfo property)
    {
        this.property = property;
        Type = property.PropertyType;
    }

    internal Type Type { get; }

    internal void Set(object target, object? value)
    {
        if (field is not null)
            field.SetValue(target, value);
        else
            property!.SetValue(target, value);
    }
}

/// <summary>The members of each class that content may fill, by name: what is public, and fields marked <see cref="SettingAttribute"/>.</summary>
sealed class MemberTable
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    readonly Dictionary<Type, Dictionary<string, Member>> known = [];

    internal Dictionary<string, Member> Of(Type type)
    {
        if (known.TryGetValue(type, out Dictionary<string, Member>? members))
            return members;
        members = new Dictionary<string, Member>(StringComparer.Ordinal);
        for (Type? t = type; t is not null && !IsRoot(t); t = t.BaseType)
            AddOwn(t, members);
        return known[type] = members;
    }

    // What all components and assets have is not authored as a setting.
    static bool IsRoot(Type t) => t == typeof(Component) || t == typeof(Asset) || t == typeof(Record) || t == typeof(object);

    static void AddOwn(Type type, Dictionary<string, Member> members)
    {
        foreach (FieldInfo f in type.GetFields(Own))
        {
            SettingAttribute? setting = f.GetCustomAttribute<SettingAttribute>();
            if (f.IsInitOnly || (!f.IsPublic && setting is null))
                continue;
            var member = new Member(f);
            members.TryAdd(f.Name, member);
            foreach (string former in setting?.FormerNames ?? [])
                members.TryAdd(former, member);
        }
        foreach (PropertyInfo p in type.GetProperties(Own))
        {
            if (p.SetMethod is { IsPublic: true } && p.GetIndexParameters().Length == 0)
                members.TryAdd(p.Name, new Member(p));
        }
    }
}
