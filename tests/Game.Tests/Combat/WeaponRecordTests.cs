using System.Collections;
using System.Reflection;

namespace LastCamp.Game.Tests.Combat;

/// <summary>A weapon has all values of its record, under the same names.</summary>
public class WeaponRecordTests
{
    const string Model = "Something else";

    [Fact]
    public void Every_value_of_a_record_reaches_the_gun()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        WeaponGun_Serializable record = DataManager.Instance!.WeaponGunDic[Model] = Unlike(new WeaponGun_Serializable());
        Weapon_GunData data = new Node(Model).Add<Weapon_GunData>();
        data.LoadDataFromRecord(Model);
        Assert.Empty(Missing(record, data));
    }

    [Fact]
    public void Every_value_of_a_record_reaches_the_blade()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        WeaponMelee_Serializable record = DataManager.Instance!.WeaponMeleeDic[Model] = Unlike(new WeaponMelee_Serializable());
        Weapon_MeleeData data = new Node(Model).Add<Weapon_MeleeData>();
        data.LoadDataFromRecord(Model);
        Assert.Empty(Missing(record, data));
    }

    /// <summary>The id is the item's own, as several share a model.</summary>
    static IEnumerable<FieldInfo> Values(Type record) => record.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly).Where(static f => f.Name != "ItemId");

    static T Unlike<T>(T record) where T : Asset
    {
        foreach (FieldInfo field in Values(typeof(T)))
            field.SetValue(record, Other(field.GetValue(record)!));
        return record;
    }

    static object Other(object value) => value switch
    {
        bool on => !on,
        int => 4321,
        float => 43.21f,
        string => Model,
        V2 => new V2(4, 3),
        V3 => new V3(4, 3, 2),
        MinMaxValue => new MinMaxValue(4, 3),
        V2[] => new V2[] { new(4, 3) },
        Enum => Enum.GetValues(value.GetType()).Cast<object>().First(other => !other.Equals(value)),
        _ => throw new NotSupportedException($"{value.GetType()}"),
    };

    static IEnumerable<string> Missing(Asset record, Component data) =>
        from field in Values(record.GetType())
        let wanted = field.GetValue(record)
        let found = data.GetType().GetField(field.Name)?.GetValue(data) ?? data.GetType().GetProperty(field.Name)?.GetValue(data)
        where !(wanted is Array list ? found is IEnumerable copy && list.Cast<object>().SequenceEqual(copy.Cast<object>()) : wanted!.Equals(found))
        select field.Name;
}
