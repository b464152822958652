using System.Collections.Concurrent;

namespace LastCamp.Game.Net;

/// <summary>Brings what happens on the link to a camp from its threads to the scripts, once a frame.</summary>
[AutoRegistLua]
public sealed class LuaFuncManager : SingletonT<LuaFuncManager>
{
    readonly Dictionary<string, List<LuaFunction>> listeners = [];
    readonly ConcurrentQueue<(string Name, byte[] Body)> bodies = [];
    readonly ConcurrentQueue<(string Name, string Text)> texts = [];

    public void addCustomListener(string name, LuaFunction heard)
    {
        if (!listeners.TryGetValue(name, out List<LuaFunction>? all))
            listeners[name] = all = [];
        all.Add(heard);
    }

    internal void dispatchCustomEvent(string name, byte[] body) => bodies.Enqueue((name, body));
    internal void dispatchCustomEvent(string name, string text) => texts.Enqueue((name, text));

    /// <summary>Messages first, so that the last ones still arrive before the end of their link.</summary>
    internal void Update()
    {
        while (bodies.TryDequeue(out (string Name, byte[] Body) message))
            Call(message.Name, message.Body);
        while (texts.TryDequeue(out (string Name, string Text) news))
            Call(news.Name, news.Text);
    }

    internal void ForgetEvents()
    {
        bodies.Clear();
        texts.Clear();
    }

    /// <summary>Scripts that have ended hear nothing any more.</summary>
    internal void ForgetListeners() => listeners.Clear();

    void Call<T>(string name, T payload)
    {
        if (!listeners.TryGetValue(name, out List<LuaFunction>? all))
            return;
        for (int i = 0; i < all.Count; i++)
            all[i].Send(payload);
    }
}
