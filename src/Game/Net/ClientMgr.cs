using Google.Protobuf;

namespace LastCamp.Game.Net;

/// <summary>A client's link to the battle server: hands each received message to whoever asked for its kind.</summary>
public class ClientMgr : ComponentSingleton<ClientMgr>
{
    public void RegisterDefault() { }
    public void Register<T>(Action<T> handler) where T : IMessage { }
    public void Unregister<T>(Action<T> handler) where T : IMessage { }
    public void StopClient() { }
}
