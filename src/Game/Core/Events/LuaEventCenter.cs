namespace LastCamp.Game.Core;

/// <summary>How scripts raise an event for the game's own listeners.</summary>
[AutoRegistLua]
public static class LuaEventCenter
{
    public static void luaSendForNative(string name) => EventCenter.sendForNative(name);
    public static void luaSendForNative(string name, string a) => EventCenter.sendForNative(name, a);
    public static void luaSendForNative(string name, object? a) => EventCenter.sendForNative(name, a);
    public static void luaSendForNative(string name, bool a) => EventCenter.sendForNative(name, a);
    public static void luaSendForNative(string name, V2 a) => EventCenter.sendForNative(name, a);
    public static void luaSendForNative(string name, int a, object? b) => EventCenter.sendForNative(name, a, b);
    public static void luaSendForNative(string name, V2 a, bool b, double c) => EventCenter.sendForNative(name, a, b, c);
    public static void luaSendForNative(string name, int a, int b, int c) => EventCenter.sendForNative(name, a, b, c);
    public static void luaSendForNative(string name, int a, int b) => EventCenter.sendForNative(name, a, b);
    public static void luaSendForNative(string name, int a) => EventCenter.sendForNative(name, a);
}
