using Google.Protobuf;

namespace LastCamp.Game.Net;

/// <summary>The battle server's links to its clients.</summary>
public class ServerMgr : ComponentSingleton<ServerMgr>
{
    public void Register() { }
    public virtual void Broadcast(IMessage message) { }
    public void StopServer() { }
}
