using System.Security.Cryptography;
using System.Text;

namespace LastCamp.Game.FrameSync;

// The door of the battle: who comes in, as whom, and what he is told first.
public partial class SyncServerGameFrame
{
    const int FirstPvpId = 100, NotListed = 99;
    const int LongestId = 64;

    /// <summary>
    /// Living fighters of all frames that a client surely runs in three seconds, also on a busy machine and with its code still cold. Beyond,
    /// the battle comes as a whole.
    /// </summary>
    const int MostToRun = 150_000;

    /// <summary>Logic frames from one login of a player to the next, and how many he has in hand: each can cost as much as several frames.</summary>
    const int LoginEvery = 75, MostLogins = 5;

    readonly Dictionary<string, int> logins = []; // by player, the frame up to which his are used up

    static GameSettings Settings => GameSettings.Instance;
    static BattleData Data => BattleData.Instance;

    /// <summary>A player's battle id follows from his place in the list of those who may play.</summary>
    public static int GetPvpId(string connectId) => Settings.UIDWhiteList.IndexOf(connectId) is >= 0 and var place ? FirstPvpId + place : NotListed;

    /// <summary>Somebody wants to take part: a person over his connection, or a bot, which has none.</summary>
    public virtual void OnRecievedBattleLoginIn(NetworkConnection conn, BattleLoginIn msg)
    {
        if (guests.ContainsKey(conn.connectionId))
            return;
        bool isBot = conn.connectionId == 0;
        if (!isBot && Refuse(conn, msg) is { } why)
        {
            DebugLog.LogWarning("A login is refused:", why, msg.ConnectId, msg.Nickname, conn.address, conn.port);
            ServerMgr.Instance?.SendToClient(conn, new BattleLoginInBack { PvpId = -1, ServerEndFrameId = CurrentFrame, ServerFixFrameRate = Settings.FixFrameRate, Refusal = (int)why });
            ServerMgr.Instance?.FlushImmediately(conn.connectionId);
            ServerMgr.Instance?.Disconnect(conn.connectionId, why);
            return;
        }
        if (!isBot && ComesTooOften(msg.ConnectId))
        {
            ServerMgr.Instance?.Disconnect(conn.connectionId, LinkEnd.Full);
            return;
        }
        if (GetPvpId(msg.ConnectId) == NotListed)
            Settings.UIDWhiteList.Add(msg.ConnectId);
        int pvpId = GetPvpId(msg.ConnectId);
        DebugLog.Log(isBot ? "Bot" : msg.Nickname, msg.ConnectId, "plays with the number", pvpId);

        PlayerBattleInfo? known = Data.GetPlayer(msg.ConnectId);
        PlayerBattleInfo player = known ?? Register(msg);
        player.PvpId = player.CameraTargetPvpId = pvpId;
        if (!isBot)
        {
            if (player.BattleKey.Length == 0)
                player.BattleKey = msg.BattleKey;
            // He may be back before the old link is given up.
            if (GuestOf(pvpId) is { } before)
            {
                OnClientDisconnected(before.Connection);
                ServerMgr.Instance?.Disconnect(before.Connection.connectionId, LinkEnd.Elsewhere);
            }
            if (known is not null)
                addPlayerConnected(pvpId);
        }
        BroadcastPlayerInfo(player.UID);
        if (!isBot)
            Welcome(new Guest(conn, pvpId) { NextFrame = Math.Clamp(msg.BeginFrame, 0, CurrentFrame) }, player);
        addPlayerEnterCmd(pvpId);
    }

    /// <summary>Tells a person who takes part and how far the battle is. He runs its frames, or gets it as a whole when that would take too long.</summary>
    void Welcome(Guest guest, PlayerBattleInfo player)
    {
        NetworkConnection conn = guest.Connection;
        bool isNew = guest.NextFrame == 0, asWhole = isNew && lived > (Settings.sendsSnapshots ? 0 : MostToRun);
        guests[conn.connectionId] = guest;
        conn.Link?.IsKnown = true;
        if (Settings.UseNetSyncState)
            SyncPlayerStateShot.instance.addToSync(player);
        ServerMgr.Instance?.SendToClient(conn, Roster(Data.players.Values, atFirst: isNew && !asWhole));
        ServerMgr.Instance?.SendToClient(conn, new BattleLoginInBack { PvpId = guest.PvpId, ServerEndFrameId = CurrentFrame, ServerFixFrameRate = Settings.FixFrameRate });
        if (!asWhole)
            return;
        if (SyncSnapshot.sendToClient(conn))
            guest.NextFrame = CurrentFrame;
        else
            ServerMgr.Instance?.SendToClient(conn, Roster(Data.players.Values, atFirst: true));
    }

    /// <summary>Tells everybody how a player's record stands.</summary>
    public virtual void BroadcastPlayerInfo(string uid)
    {
        if (Data.GetPlayer(uid) is { } player)
            SendToGuests(Roster([player]));
    }

    void SendToGuests(IMessage message) => ServerMgr.Instance?.Broadcast(message, to => guests.ContainsKey(to.connectionId));

    LinkEnd? Refuse(NetworkConnection conn, BattleLoginIn msg)
    {
        if (!isStart || receivePaused)
            return LinkEnd.Closed;
        if (msg.ConnectId.Length is 0 or > LongestId || msg.BattleKey.Length > LongestId || Settings.UIDBlackList.Contains(msg.ConnectId))
            return LinkEnd.NotInvited;
        if (Data.GetPlayer(msg.ConnectId) is { } known)
        {
            if (known.IsAI || (known.BattleKey.Length > 0 && !IsSame(Settings.IsHostedServer ? BattlePass.Prove(known.BattleKey, conn.Link) : known.BattleKey, msg.BattleKey)))
                return LinkEnd.NotInvited;
            // His camp has counted the battle already, and nothing that he does here would count.
            return Settings.IsHostedServer && known.Status is PlayerBattleStatus.Exiting or PlayerBattleStatus.Exited ? LinkEnd.Closed : null;
        }
        if (!Settings.UIDWhiteList.Contains(msg.ConnectId) && !Settings.IgnoreUIDWhiteListChecker)
            return LinkEnd.NotInvited;
        return Data.players.Values.Count(static p => !p.IsAI && p.Status != PlayerBattleStatus.Exited) >= (ExcelData.Match.Find(Data.ModeID)?.MaxNumber ?? int.MaxValue) ? LinkEnd.Full : null;
    }

    /// <summary>No line breaks so often.</summary>
    bool ComesTooOften(string connectId)
    {
        int until = Math.Max(CurrentFrame, logins.GetValueOrDefault(connectId)) + LoginEvery;
        if (until > CurrentFrame + MostLogins * LoginEvery)
            return true;
        logins[connectId] = until;
        return false;
    }

    static bool IsSame(string own, string told) => CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(own), Encoding.UTF8.GetBytes(told));

    /// <summary>Somebody whom no service has announced. He is a person, whatever he says: what bots do has been seen here, and is believed.</summary>
    static PlayerBattleInfo Register(BattleLoginIn msg)
    {
        ExcelData.MatchItem? mode = ExcelData.Match.Find(Data.ModeID);
        int camp = Settings.IsHostedServer || (msg.Camp > 0 && msg.Camp <= mode?.MaxTeamCount) ? msg.Camp
            : Settings.modeType == GameEnum.BattleModeType.BattleRoyale && BattleManager.Instance!.BattlePhase < BattlePhase.Battle ? Squads.CampWithRoom(mode)
            : Data.camps.Values.MinBy(static c => (c.players.Values.Count(static p => !p.IsAI), c.players.Count))?.Camp ?? 1;
        int character = ExcelData.Character.ContainsKey(msg.RoleID) ? msg.RoleID : Settings.MyCharId;
        string name = string.Concat(msg.Nickname.Where(static c => !char.IsControl(c)).Take(GameConst.LongestName));
        PlayerBattleInfo player = Data.AddPlayer(msg.ConnectId, camp, camp, name, false, character, 0, 0, 0, 0);
        if (player.GetWeaponByItemId(msg.WeaponMain01) is { } gun)
            player.WeaponMain01 = gun;
        player.BringRavlen(msg.RavlenSkills);
        foreach (int fighter in ExcelHelper.instance.AllCharacterList)
            player.addOwnerCharacterInfo(new Md.CharacterInfo { CharacterId = fighter });
        if (!Settings.IsHostedServer)
        {
            player.OrderInTeam = Data.GetTeamOtherPlayer(player.UID).Count;
            player.IsLeader = player.OrderInTeam == 0;
        }
        return player;
    }

    static SyncPlayerInfo Roster(IEnumerable<PlayerBattleInfo> players, bool atFirst = false)
    {
        var roster = new SyncPlayerInfo { BattleId = Data.BattleID };
        foreach (PlayerBattleInfo player in players)
            roster.Players.Add(atFirst ? player.ToFirstRoster() : player.ToRoster());
        return roster;
    }
}
