namespace LastCamp.Game.App;

/// <summary>What the TCP links use when their caller names no host.</summary>
[AutoRegistLua]
public static class GameConst
{
    public const int SocketPort = 9800;
    public const string SocketAddress = "127.0.0.1";

    public static V2 ReferenceResolution => new(640, 1140);
}
