namespace LastCamp.Game.Net;

/// <summary>Asks a battle server which battle it hosts, so that its map can be loaded before anybody logs in.</summary>
[AutoRegistLua]
public sealed class BattleDoor : LazySingleton<BattleDoor>
{
    const int Patience = 5000;

    ClientTransporter? link;

    /// <summary>Asks the server that the settings name. The scripts hear the answer: the reason why not, or 0, mode and map.</summary>
    public static void Ask()
    {
        GameSettings settings = GameSettings.Instance;
        Instance.Knock(new ClientTransporter(settings.serverAddress, settings.serverPort, BattleVersion.Own()) { ConnectMillionsecondsTimeout = Patience });
    }

    /// <summary>Aims at a battle that a camp has prepared, with the number and the key that this player has there.</summary>
    public static void Aim(string host, int port, string uid, string key)
    {
        GameSettings settings = GameSettings.Instance;
        (settings.serverAddress, settings.serverPort) = (host, (ushort)port);
        settings.connectId = settings.UID = uid;
        (settings.battleKey, settings.sharesBattleKey) = (key, true);
    }

    void Knock(ClientTransporter server)
    {
        link?.Stop();
        link = server;
        server.Register<BattleQueryRsp>((_, told) =>
        {
            if (told.IsReady)
                Close(0, told.ModeId, told.SceneId);
        });
        server.onDisconnected = () => Close(server.LastEnd, 0, 0);
        server.Start();
    }

    void Close(LinkEnd why, int mode, int map)
    {
        ClientTransporter? old = link;
        link = null;
        old?.onDisconnected = null;
        old?.Stop();
        EventCenter.sendForLua(SystemEvent.BATTLE_ON_SERVER_ANSWER, (int)why, mode, map);
    }
}
