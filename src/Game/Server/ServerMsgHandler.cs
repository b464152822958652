using Google.Protobuf;

namespace LastCamp.Game.Server;

/// <summary>The battle server's link to the service that starts battles and takes their results.</summary>
public class ServerMsgHandler : SingletonT<ServerMsgHandler>
{
    public void Register<T>(Action<T> handler) where T : IMessage { }
    public void Unregister<T>(Action<T> handler) where T : IMessage { }
    public void Send(int cmd, IMessage msg) { }
}
