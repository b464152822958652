namespace LastCamp.Game.FrameSync;

public partial class SyncServerGameFrame
{
    /// <summary>So much of what a client should not have said stands in the log.</summary>
    const int MostNamed = 20;

    /// <summary>Milliseconds after which somebody who isn't heard stands still, or he would run and fire on until his link is given up.</summary>
    const int LongestSilence = 2000;

    /// <summary>Milliseconds; a client logs in as soon as it hears that the battle is open.</summary>
    const int LongestLogin = 10_000;

    readonly Dictionary<int, Guest> guests = []; // by connection
    readonly BattleCmdMsgList range = new();

    /// <summary>The connection of a player; none while he is away.</summary>
    public NetworkConnection? GetNetworkConnectionByPvpId(int pvpId) => GuestOf(pvpId)?.Connection;

    public int GetConnectionId(int pvpId) => GuestOf(pvpId)?.Connection.connectionId ?? -1;

    /// <summary>Ends a player's connection.</summary>
    public void Disconnect(int pvpId)
    {
        if (GuestOf(pvpId) is { } guest)
            ServerMgr.Instance?.Disconnect(guest.Connection.connectionId);
    }

    public void OnClientConnected(NetworkConnection conn)
    {
        if (isStart)
            ServerMgr.Instance?.SendToClient(conn, Ready());
    }

    public void OnClientDisconnected(NetworkConnection conn)
    {
        if (!guests.Remove(conn.connectionId, out Guest? gone))
            return;
        addPlayerDisconnected(gone.PvpId);
        if (Data.GetPlayerByPvpId(gone.PvpId) is { } player)
            SyncPlayerStateShot.instance.delToSync(player);
    }

    /// <summary>Takes what a client does into the open frame, and ends the link of one who sends what no client of ours does.</summary>
    public void OnRecievedBattleCmd(NetworkConnection conn, CharBattleCmdList msg)
    {
        if (!isStart || receivePaused || !guests.TryGetValue(conn.connectionId, out Guest? guest))
            return;
        // What the battle itself decides has no number, and nobody's hands are held to their own time by it.
        if (msg.SendId <= 0 || !guest.MaySay(msg.CmdList.Count, CurrentFrame) || !ClientCommands.IsHonest(msg, guest.PvpId))
        {
            DebugLog.LogError("A client sends what no client would:", guest.PvpId, conn.address, conn.port, string.Join(' ', msg.CmdList.Take(MostNamed).Select(static m => $"{m.CmdType}:{m.Value1}")));
            ServerMgr.Instance?.Disconnect(conn.connectionId, LinkEnd.Nonsense);
        }
        else if (msg.PvpId == -1)
        {
            foreach (BattleCmdMsg m in msg.CmdList)
                Give(m);
        }
        else
        {
            msg.PvpId = guest.PvpId;
            AddFrameCmd(msg);
        }
    }

    /// <summary>Sends frames again, from one that the client has lost.</summary>
    public void OnRecievedBattleNeedMsgList(NetworkConnection conn, BattleNeedMsgList msg)
    {
        if (guests.TryGetValue(conn.connectionId, out Guest? guest) && !guest.CatchesUp && msg.BeginFrame >= 0 && msg.BeginFrame < guest.NextFrame)
            (guest.NextFrame, guest.CatchesUp) = (msg.BeginFrame, true);
    }

    /// <summary>The server's first word to everybody.</summary>
    BattleQueryRsp Ready() => new() { IsReady = isStart, ModeId = Data.ModeID, SceneId = Data.SceneID };

    Guest? GuestOf(int pvpId)
    {
        foreach (Guest guest in guests.Values)
        {
            if (guest.PvpId == pvpId)
                return guest;
        }
        return null;
    }

    /// <summary>Whoever doesn't log in has no business here.</summary>
    void DropStrangers()
    {
        if (ServerMgr.Instance is not { } door || door.Connections.Count <= guests.Count)
            return;
        long latest = Wires.Now - LongestLogin;
        if (openedAt < latest && door.Connections.FirstOrDefault(c => c.Since < latest && !guests.ContainsKey(c.connectionId)) is { } stranger)
            door.Disconnect(stranger.connectionId);
    }

    void NoteSilence()
    {
        foreach (Guest guest in guests.Values)
        {
            bool isSilent = guest.Connection.Silence > LongestSilence;
            if (isSilent == guest.IsSilent)
                continue;
            guest.IsSilent = isSilent;
            if (isSilent)
                addPlayerDisconnected(guest.PvpId);
            else
                addPlayerConnected(guest.PvpId);
        }
    }

    /// <summary>Lets everybody have the frames that he lacks, as fast as his link carries them.</summary>
    void SendFrames()
    {
        GameSettings settings = GameSettings.Instance;
        if (CurrentFrame % Math.Max(1, settings.FixFrameRate / settings.ServerSendFrameRate) != 0)
            return;
        foreach (Guest guest in guests.Values)
        {
            while (guest.NextFrame < CurrentFrame && !guest.Connection.IsBusy)
            {
                (range.BeginFrame, range.IsBreakline) = (guest.NextFrame, guest.CatchesUp);
                ReadOnlySpan<byte> lists = closed.Fill(range);
                ServerMgr.Instance!.SendToClient(guest.Connection, range, lists);
                guest.NextFrame = range.EndFrame + 1;
                guest.CatchesUp &= guest.NextFrame < CurrentFrame;
            }
        }
    }
}
