using System.Collections.Immutable;
using System.Reflection;

namespace LastCamp.Game.Controls;

/// <summary>Reads the keys of a battle, and tells menus what each does.</summary>
[AutoRegistLua]
public static class PlayerKeys
{
    static readonly ImmutableArray<DoesAttribute> All = [.. Enum.GetNames<PlayerKey>().Select(static name => typeof(PlayerKey).GetField(name)!.GetCustomAttribute<DoesAttribute>()!)];

    public static int Count => All.Length;

    public static bool IsHeld(this PlayerKey key) => All[(int)key].IsHeld;
    public static bool IsPressed(this PlayerKey key) => All[(int)key].IsPressed;
    public static bool IsReleased(this PlayerKey key) => All[(int)key].IsReleased;

    public static Key Of(PlayerKey key) => All[(int)key].Key;

    /// <summary>What a key does, in the English words that name its text.</summary>
    public static string Words(PlayerKey key) => All[(int)key].Words;

    /// <summary>The letter or digit of a key; others, and mouse buttons, as the engine calls them.</summary>
    public static string Name(PlayerKey key) => All[(int)key].Name;
}
