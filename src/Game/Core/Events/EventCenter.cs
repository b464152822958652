namespace LastCamp.Game.Core;

/// <summary>
/// The bus for events that concern everybody, and their way to the scripts: "native" reaches the game's own listeners,
/// "Lua" the function "dispatchEvent" of the scripts' table "EventManager".
/// </summary>
public static class EventCenter
{
    public static EventDispatcher eventDispatcher => Peer.Current.Get<EventBus>().Dispatcher;

    /// <summary>Waits for the scripts to announce their table.</summary>
    public static void init() => eventDispatcher.addListener(SystemEvent.LUA_INIT_COMPLETE, initLuaTable);

    /// <summary>Binds the scripts' table; from then on they hear events.</summary>
    public static void initLuaTable()
    {
        Peer.Current.Get<EventBus>().Scripts = Peer.Current.Find<LuaState>()?.GetTable("EventManager");
        eventDispatcher.removeListener(SystemEvent.LUA_INIT_COMPLETE, initLuaTable);
    }

    /// <summary>Forgets the scripts' table, before other scripts take their place.</summary>
    public static void UnbindScripts() => Peer.Current.Get<EventBus>().Scripts = null;

    public static void ClearAll() { }

    public static void sendForNative(string name) => eventDispatcher.Raise(name, new EventArgs());
    public static void sendForNative<T1>(string name, T1 a) => eventDispatcher.Raise(name, new EventArgs<T1>(a));
    public static void sendForNative<T1, T2>(string name, T1 a, T2 b) => eventDispatcher.Raise(name, new EventArgs<T1, T2>(a, b));
    public static void sendForNative<T1, T2, T3>(string name, T1 a, T2 b, T3 c) => eventDispatcher.Raise(name, new EventArgs<T1, T2, T3>(a, b, c));
    public static void sendForNative<T1, T2, T3, T4>(string name, T1 a, T2 b, T3 c, T4 d) => eventDispatcher.Raise(name, new EventArgs<T1, T2, T3, T4>(a, b, c, d));
    public static void sendForNative<T1, T2, T3, T4, T5>(string name, T1 a, T2 b, T3 c, T4 d, T5 e) => eventDispatcher.Raise(name, new EventArgs<T1, T2, T3, T4, T5>(a, b, c, d, e));
    public static void sendForNative<T1, T2, T3, T4, T5, T6>(string name, T1 a, T2 b, T3 c, T4 d, T5 e, T6 f) => eventDispatcher.Raise(name, new EventArgs<T1, T2, T3, T4, T5, T6>(a, b, c, d, e, f));
    public static void sendForNative<T1, T2, T3, T4, T5, T6, T7>(string name, T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g) => eventDispatcher.Raise(name, new EventArgs<T1, T2, T3, T4, T5, T6, T7>(a, b, c, d, e, f, g));
    public static void sendForNative<T1, T2, T3, T4, T5, T6, T7, T8>(string name, T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h) => eventDispatcher.Raise(name, new EventArgs<T1, T2, T3, T4, T5, T6, T7, T8>(a, b, c, d, e, f, g, h));

    public static void sendForLua(string name) => ToScripts(name, new EventArgs());
    public static void sendForLua<T1>(string name, T1 a) => ToScripts(name, new EventArgs<T1>(a));
    public static void sendForLua<T1, T2>(string name, T1 a, T2 b) => ToScripts(name, new EventArgs<T1, T2>(a, b));
    public static void sendForLua<T1, T2, T3>(string name, T1 a, T2 b, T3 c) => ToScripts(name, new EventArgs<T1, T2, T3>(a, b, c));
    public static void sendForLua<T1, T2, T3, T4>(string name, T1 a, T2 b, T3 c, T4 d) => ToScripts(name, new EventArgs<T1, T2, T3, T4>(a, b, c, d));
    public static void sendForLua<T1, T2, T3, T4, T5>(string name, T1 a, T2 b, T3 c, T4 d, T5 e) => ToScripts(name, new EventArgs<T1, T2, T3, T4, T5>(a, b, c, d, e));
    public static void sendForLua<T1, T2, T3, T4, T5, T6>(string name, T1 a, T2 b, T3 c, T4 d, T5 e, T6 f) => ToScripts(name, new EventArgs<T1, T2, T3, T4, T5, T6>(a, b, c, d, e, f));
    public static void sendForLua<T1, T2, T3, T4, T5, T6, T7>(string name, T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g) => ToScripts(name, new EventArgs<T1, T2, T3, T4, T5, T6, T7>(a, b, c, d, e, f, g));
    public static void sendForLua<T1, T2, T3, T4, T5, T6, T7, T8>(string name, T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h) => ToScripts(name, new EventArgs<T1, T2, T3, T4, T5, T6, T7, T8>(a, b, c, d, e, f, g, h));

    public static void sendForNativeLua(string name) => ToBoth(name, new EventArgs());
    public static void sendForNativeLua<T1>(string name, T1 a) => ToBoth(name, new EventArgs<T1>(a));
    public static void sendForNativeLua<T1, T2>(string name, T1 a, T2 b) => ToBoth(name, new EventArgs<T1, T2>(a, b));
    public static void sendForNativeLua<T1, T2, T3>(string name, T1 a, T2 b, T3 c) => ToBoth(name, new EventArgs<T1, T2, T3>(a, b, c));
    public static void sendForNativeLua<T1, T2, T3, T4>(string name, T1 a, T2 b, T3 c, T4 d) => ToBoth(name, new EventArgs<T1, T2, T3, T4>(a, b, c, d));
    public static void sendForNativeLua<T1, T2, T3, T4, T5>(string name, T1 a, T2 b, T3 c, T4 d, T5 e) => ToBoth(name, new EventArgs<T1, T2, T3, T4, T5>(a, b, c, d, e));
    public static void sendForNativeLua<T1, T2, T3, T4, T5, T6>(string name, T1 a, T2 b, T3 c, T4 d, T5 e, T6 f) => ToBoth(name, new EventArgs<T1, T2, T3, T4, T5, T6>(a, b, c, d, e, f));
    public static void sendForNativeLua<T1, T2, T3, T4, T5, T6, T7>(string name, T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g) => ToBoth(name, new EventArgs<T1, T2, T3, T4, T5, T6, T7>(a, b, c, d, e, f, g));
    public static void sendForNativeLua<T1, T2, T3, T4, T5, T6, T7, T8>(string name, T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h) => ToBoth(name, new EventArgs<T1, T2, T3, T4, T5, T6, T7, T8>(a, b, c, d, e, f, g, h));

    static void ToBoth<TArgs>(string name, in TArgs args) where TArgs : struct, IEventArgs
    {
        eventDispatcher.Raise(name, args);
        ToScripts(name, args);
    }

    static void ToScripts<TArgs>(string name, in TArgs args) where TArgs : struct, IEventArgs
    {
        if (Peer.Current.Get<EventBus>().Scripts is { } scripts)
            Deliver(scripts, name, args);
    }

    /// <summary>Apart: what the runtime inlines it also binds, and a program without scripts must do without their library.</summary>
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    static void Deliver<TArgs>(LuaTable scripts, string name, in TArgs args) where TArgs : struct, IEventArgs
    {
        if (!scripts.Released && scripts.GetFunction("dispatchEvent") is { } dispatch)
            args.Deliver(dispatch, name);
    }
}
