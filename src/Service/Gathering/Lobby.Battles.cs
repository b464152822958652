using System.Net;
using System.Security.Cryptography;
using LastCamp.Game;
using LastCamp.Game.GameData;
using LastCamp.Service.Battles;
using LastCamp.Service.Links;
using LastCamp.Service.People;

namespace LastCamp.Service.Gathering;

// Battles, from the first word to the last.
sealed partial class Lobby
{
    /// <summary>Nobody asks what became of a battle that ended so long ago.</summary>
    static readonly TimeSpan MissesNothingAfter = TimeSpan.FromMinutes(10);

    readonly Dictionary<string, Battle> battles = [];
    readonly Ports ports;

    /// <summary>Somebody has been waiting for a port since the owner was told so.</summary>
    bool isCrowded;

    void HearChoices()
    {
        Hear<Casting>(GAME_CMD.GateCmdCasting, static (player, m) =>
        {
            if (player.Battle is not { IsStarted: false } battle)
                return ERROR_CODE.ErrBattleIdInvalid;
            if (!Loadout.IsFighter(m.CharacterId))
                return ERROR_CODE.ErrCharacterInvalid;
            Loadout.Dress(battle.Info.UserInfo[player.Uid], player.Profile, m.CharacterId);
            foreach (Player mate in battle.CampOf(player))
                mate.Tell(GAME_CMD.GateCmdSpreadcasting, new SpreadCasting { UID = player.Uid, CharacterId = m.CharacterId, IsDetermine = m.IsDetermine });
            return ERROR_CODE.Success;
        });
        Hear<QuitBattle>(GAME_CMD.GateCmdQuitBattle, (player, _) => Quit(player));
    }

    /// <summary>Starts a battle server for these; false when no port is free.</summary>
    bool Begin(ExcelData.MatchItem mode, List<Party>[] camps, List<Party> parties)
    {
        if (ports.Take(port => battles.Values.Any(b => b.Port == port)) is not { } port)
        {
            if (!isCrowded)
                journal.Write($"NO BATTLE CAN BEGIN: all UDP ports {ports.Range} are in use, for {Journal.Count(battles.Count, "battle")}. Whoever looks for one waits until another ends.");
            isCrowded = true;
            return false;
        }
        var info = new BattleInfo { BattleId = RandomNumberGenerator.GetHexString(32), ModeId = mode.ModeId, SceneId = mode.Map[0], TcpListenAddr = $":{port}" };
        foreach (BattleUserInfo user in Draw.Participants(mode, camps))
            info.UserInfo[user.UID] = user;
        var battle = new Battle(info, parties.SelectMany(static party => party.Members));
        battles[battle.Id] = battle;
        accounts.Keep(info);

        Invite(battle, parties);
        journal.Write($"battle {battle.Mark}: {mode.ModeName}, {Journal.Count(battle.People.Count, "player")}, port {port}");
        battle.EndServer = servers.Start(["-host", $"{(options.Host.Length > 0 ? options.Host : IPAddress.Loopback)}:{options.BattleDoor}", "-uport", $"{port}", "-battleid", battle.Id, "-modeid", $"{info.ModeId}", "-sceneid", $"{info.SceneId}"],
            words => worker.Do(() => BreakOff(battle, $"its server has ended. {words}")));
        worker.After(ChoiceFor(battle), () => Open(battle));
        WaitForServer(battle);
        return true;
    }

    /// <summary>Takes these out of the queue, and tells them whom they will meet. Only who has come out again can be ready for the next battle.</summary>
    void Invite(Battle battle, List<Party> parties)
    {
        byte[] found = Packets.Push(GAME_CMD.GateCmdMatchSucPush, battle.Introduce());
        parties.ForEach(Dequeue);
        foreach (Player player in parties.SelectMany(static party => party.Members))
        {
            player.Battle = battle;
            player.Link?.Send(found);
            if (player.Team is { } team)
                SetReady(team, player, false);
            TellFriends(player);
        }
    }

    // After a restart of the camp the servers of its battles dial again.
    void RestoreBattles()
    {
        foreach (BattleInfo info in accounts.Running())
        {
            var battle = new Battle(info, info.UserInfo.Values.Where(static user => !user.IsAi && !user.HasLeft).Select(user => Find(user.UID)).OfType<Player>());
            battles[battle.Id] = battle;
            foreach (Player player in battle.People)
                player.Battle = battle;
            worker.After(ChoiceFor(battle), () => Open(battle));
            WaitForServer(battle);
            // Nobody needs to wait for one that was lost with its machine: it has given back its port.
            worker.After(Soon, () =>
            {
                if (battle is { IsStarted: true, Link: null, IsHere: true } && Ports.IsFree(battle.Port))
                    BreakOff(battle, "its server has gone");
            });
        }
        if (battles.Count > 0)
            journal.Write($"{Journal.Count(battles.Count, "battle")} of the last time may still be running");
    }

    TimeSpan Soon => options.BattlePatience / 6;

    TimeSpan ChoiceFor(Battle battle) => options.Choice ?? TimeSpan.FromSeconds(Loadout.Mode(battle.Info.ModeId).SelectRoleTime);

    // A busy machine may need long for the map. Should the server end then, that is told at once.
    void WaitForServer(Battle battle)
    {
        long since = battle.AloneSince = Environment.TickCount64;
        worker.After((battle.IsStarted ? 1 : 3) * options.BattlePatience, () =>
        {
            if (battle.Link is null && battle.AloneSince == since)
                BreakOff(battle, "its server can't be heard");
        });
    }

    /// <summary>Lets everybody in, once all have chosen and the battle server is there.</summary>
    void Open(Battle battle)
    {
        if (battle.IsStarted || battle.IsOver || battle.Link is null || Environment.TickCount64 - battle.Since < ChoiceFor(battle).TotalMilliseconds)
            return;
        battle.Info.BattleStatus = BATTLE_STATUS.Start;
        accounts.Keep(battle.Info);
        battle.Link.Send(Packets.Push(BATTLE_CMD.Battleinfo, battle.Info));
        LetIn(battle, battle.People);
    }

    static void LetIn(Battle battle, IEnumerable<Player> players)
    {
        byte[] loading = Packets.Push(GAME_CMD.GateCmdLoading, battle.Announce());
        foreach (Player player in players)
        {
            player.Link?.Send(loading);
            player.Tell(GAME_CMD.GateCmdBattleAddrPush, new BattleAddrPush { Addr = battle.Info.TcpListenAddr, BattleKey = battle.Info.UserInfo[player.Uid].BattleKey });
        }
    }

    /// <summary>For somebody who has just logged in: back into his team and his battle.</summary>
    static void BringBack(Player player)
    {
        Battle? battle = player.Battle;
        if (battle is { IsStarted: false })
            player.Tell(GAME_CMD.GateCmdMatchSucPush, battle.Introduce());
        bool missedEnd = battle is null && DateTimeOffset.UtcNow - player.MissedEndAt < MissesNothingAfter;
        player.MissedEndAt = default;
        if (player.Team is null && !missedEnd && battle is not { IsStarted: true })
            return;
        var back = new ReconnectPush { IsTeam = player.Team is not null, TeamInfo = player.Team?.Describe(), BattleStatus = missedEnd ? BATTLE_STATUS.GameOver : default };
        if (battle is { IsStarted: true })
        {
            (back.IsBattle, back.BattleStatus, back.ModeId, back.SceneId) = (true, BATTLE_STATUS.Start, battle.Info.ModeId, battle.Info.SceneId);
            (back.BattleAddr, back.BattleKey) = (battle.Info.TcpListenAddr, battle.Info.UserInfo[player.Uid].BattleKey);
            back.UserInfoMap.Add(battle.Introduce().UserInfoMap);
        }
        player.Tell(GAME_CMD.GateCmdReconnectPush, back);
    }

    ERROR_CODE Quit(Player player)
    {
        if (player.Battle is not { } battle)
            return ERROR_CODE.ErrBattleIdInvalid;
        TakeOut(battle, player.Uid);
        return ERROR_CODE.Success;
    }

    /// <summary>Somebody has left the battle, or has been away for too long.</summary>
    void TakeOut(Battle battle, string uid)
    {
        battle.Link?.Send(Packets.Push(BATTLE_CMD.UserQuitBattlePush, new UserQuitBattlePush { Uid = uid }));
        // Battle royale reports by itself how far he got; elsewhere leaving counts as lost.
        if (Loadout.Mode(battle.Info.ModeId).ModeType != (int)GameEnum.BattleModeType.BattleRoyale)
            Count(battle, uid, null);
        if (battle.Find(uid) is { } player)
            Release(battle, player);
        if (!battle.IsOver)
            accounts.Keep(battle.Info);
        // Its server would go on for minutes, and whoever did so again and again would soon have all ports of the camp. First it tells how far the last one got.
        if (battle is { People.Count: 0, IsWatched: false })
            worker.After(battle.IsStarted ? Soon : TimeSpan.Zero, () => BreakOff(battle, "everybody has left"));
    }

    /// <summary>Adds a result to what a player has, once for each battle; false when that was done before. Without one he has lost.</summary>
    bool Count(Battle battle, string uid, Settlement? result)
    {
        if (!battle.Info.UserInfo.TryGetValue(uid, out BattleUserInfo? user) || user.IsAi || user.IsSettlement || Find(uid) is not { } player)
            return false;
        user.IsSettlement = true;
        player.Profile.Battles++;
        player.Profile.Wins += result?.Result == BATTLE_RESULT.Win ? 1 : 0;
        player.Profile.Kills += Math.Max(0, result?.KillCount ?? 0);
        accounts.Changed(player);
        return true;
    }

    /// <summary>Back into the camp, where the team still stands together.</summary>
    void Release(Battle battle, Player player)
    {
        battle.Release(player);
        if (player.Team is null)
            player.Party = null;
        TellFriends(player);
        if (closing)
            SendAway(player, Farewell.Closing);
        else if (!player.IsHere)
        {
            player.MissedEndAt = DateTimeOffset.UtcNow;
            KeepPlace(player);
        }
    }

    /// <summary>A battle without a result: nobody has won or lost. Its server may hang, and would keep its port for ever.</summary>
    void BreakOff(Battle battle, string why)
    {
        if (battle.IsOver)
            return;
        journal.Write($"battle {battle.Mark} has broken off: {why}");
        battle.IsOver = true;
        accounts.End(battle.Id);
        foreach (Player player in battle.People)
            player.Tell(GAME_CMD.GateCmdUsersettlement, new UserSettlement());
        Free(battle);
        battle.EndServer();
    }

    /// <summary>A battle with a result. Nobody hears it before it is kept, but a full disk keeps nobody from the next battle.</summary>
    void End(Battle battle, UserSettlement told, string result = "")
    {
        battle.IsOver = true;
        accounts.End(battle.Id);
        List<Player> people = [.. battle.People];
        accounts.WhenKept(() =>
        {
            journal.Write($"battle {battle.Mark} has ended{result}");
            people.ForEach(player => TellResult(battle, player, told));
        });
        Free(battle);
    }

    /// <summary>Whoever plays the next battle by now has read it in this one.</summary>
    static void TellResult(Battle battle, Player player, UserSettlement told)
    {
        if (player.Battle is null || player.Battle == battle)
            player.Tell(GAME_CMD.GateCmdUsersettlement, told);
    }

    void Free(Battle battle)
    {
        battles.Remove(battle.Id);
        foreach (Player player in battle.People.ToList())
            Release(battle, player);
        if (closing && battles.Count == 0)
            closed.TrySetResult();
    }
}
