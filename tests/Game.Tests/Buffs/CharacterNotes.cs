using System.Collections;
using System.Globalization;
using System.Reflection;

namespace LastCamp.Game.Tests.Buffs;

/// <summary>Writes down every number, switch and sum of a character, and who listens to it, so that two moments can be compared.</summary>
static class CharacterNotes
{
    static readonly string[] Own =
    [
        SystemEvent.CHARACTER_ON_HURT, SystemEvent.CHARACTER_ON_ATTACK, SystemEvent.ON_RESCUE_SELF_COMPLETE, CharEvent.Char_ButtleHit,
        CharEvent.ON_USE_ITEM_BEGIN, CharEvent.ON_USE_ITEM_COMPLETED, CharEvent.ON_USE_ITEM_CANCELLED,
    ];

    internal static SortedDictionary<string, string> Of(Player player)
    {
        var notes = new SortedDictionary<string, string>();
        for (Type type = typeof(CharData); typeof(ObjData).IsAssignableFrom(type); type = type.BaseType!)
        {
            foreach (FieldInfo field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                Note(InnerState.PlainName(field), field.GetValue(player.charData));
        }
        Note("state", player.GetCurStateID());
        Note("marks", player.charData.MarkPlayers.Count);
        foreach (string name in Own)
            Note("hears " + name, player.GetEvent().GetDynamicDelegate(name, false)?.Count ?? 0);
        foreach (string name in (string[])[SystemEvent.CHARACTER_ON_KILLED, SystemEvent.CHARACTER_ON_KNOCKDOWN])
            Note("hears of " + name, EventCenter.eventDispatcher.GetDynamicDelegate(name, false)?.Count ?? 0);
        return notes;

        // A sum of 0 is as good as none.
        void Note(string name, object? value)
        {
            switch (value)
            {
                case IDictionary sums:
                    foreach (DictionaryEntry entry in sums)
                        Note($"{name}[{entry.Key}]", entry.Value);
                    break;
                case Array { Rank: 1 } list:
                    for (int i = 0; i < list.Length; i++)
                        Note($"{name}[{i}]", list.GetValue(i));
                    break;
                case HashSet<GameEnum.Weapon_GunType> guns:
                    notes[name] = string.Join(' ', guns.Order());
                    break;
                case int or float or bool or Enum or string:
                    string text = Convert.ToString(value, CultureInfo.InvariantCulture)!;
                    if (text != "0")
                        notes[name] = text;
                    break;
            }
        }
    }

    /// <summary>What differs, as lines "name: before -> after".</summary>
    internal static string[] Changes(SortedDictionary<string, string> before, SortedDictionary<string, string> after) =>
        [.. before.Keys.Union(after.Keys).Order(StringComparer.Ordinal)
            .Where(name => before.GetValueOrDefault(name) != after.GetValueOrDefault(name))
            .Select(name => $"{name}: {before.GetValueOrDefault(name, "0")} -> {after.GetValueOrDefault(name, "0")}")];
}
