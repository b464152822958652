using System.Net;
using LastCamp.Game;
using LastCamp.Game.GameData;
using LastCamp.Service.Battles;
using LastCamp.Service.Links;
using LastCamp.Service.People;

namespace LastCamp.Service.Gathering;

// What battle servers say. After a broken link they say it again, so nothing here may count twice.
sealed partial class Lobby
{
    static readonly TimeSpan MissedBeats = TimeSpan.FromSeconds(11);

    readonly Dictionary<uint, Command<Battle>> reports = [];
    readonly HashSet<Link> battleLinks = [];

    void HearReports()
    {
        Hear<Heartbeat>(BATTLE_CMD.Heartbeat, static (_, m) => new HeartbeatRsp { Counter = m.Counter });
        Hear<BattleClose>(BATTLE_CMD.Battleclost, (battle, m) =>
        {
            if (!battle.IsOver)
            {
                foreach ((string uid, Settlement result) in m.SettlementMap)
                    Count(battle, uid, result);
                End(battle, new UserSettlement { SettlementMap = { m.SettlementMap }, ResultList = { m.ResultList } },
                    $", {string.Join(" : ", m.ResultList.Select(camp => $"{camp.CampScore} ({PeopleOf(camp)})"))}");
            }
            return new BattleCloseRsp();

            // Camps may have changed their numbers since the battle began.
            string PeopleOf(CampResult camp) => string.Join(", ", m.SettlementMap.Values.Where(result => result.CampId == camp.CampId && battle.Find(result.UID) is not null)
                .Select(static result => result.NickName)) is { Length: > 0 } names ? names : "bots";
        });
        Hear<SurvivalSettlement>(BATTLE_CMD.SurvivalSettlement, (battle, m) =>
        {
            if (Count(battle, m.Uid, m.SettlementMap.GetValueOrDefault(m.Uid)) && m.ResultList is [{ CampScore: > 0 and var place }])
                journal.Write($"battle {battle.Mark}: {battle.Info.UserInfo[m.Uid].NickName} has place {place}");
            if (!battle.IsOver)
                accounts.Keep(battle.Info);
            // Whoever has left before the end waits for his result, too.
            if (Find(m.Uid) is { } player)
                accounts.WhenKept(() => TellResult(battle, player, new UserSettlement { SettlementMap = { m.SettlementMap }, ResultList = { m.ResultList } }));
            if (battle.Find(m.Uid) is { } participant)
            {
                battle.IsWatched = true;
                Release(battle, participant);
            }
            if (!battle.IsOver)
                accounts.Keep(battle.Info);
            return new SurvivalSettlementRsp();
        });
        Hear<KickOutBattle>(BATTLE_CMD.KickOutBattle, (battle, m) =>
        {
            if (!battle.IsOver)
            {
                Player? player = battle.Find(m.Uid);
                TakeOut(battle, m.Uid);
                // He may be on his way back, or be asked whether he wants to return.
                accounts.WhenKept(() => player?.Tell(GAME_CMD.GateCmdUsersettlement, new UserSettlement { SettlementMap = { [m.Uid] = new Settlement { UID = m.Uid, Result = BATTLE_RESULT.Lose } } }));
            }
            return new KickOutBattleRsp();
        });
        Hear<TaskSettlement>(BATTLE_CMD.TaskSettlement, static (_, _) => new TaskSettlementRsp());
        Hear<CloseMidway>(BATTLE_CMD.CloseMidway, static (battle, _) =>
        {
            battle.IsClosed = true;
            return new CloseMidwayRsp();
        });
        Hear<SurvivalBattleClose>(BATTLE_CMD.SurvivalBattleClose, static (_, _) => new SurvivalBattleCloseRsp());
        Hear<NearbyPlayers>(BATTLE_CMD.NearbyPlayers, static (battle, m) =>
        {
            battle.Near = m.List.ToLookup(static pair => pair.Uid, static pair => pair.NearUid);
            return null;
        });
    }

    void Hear<T>(BATTLE_CMD cmd, Func<Battle, T, IMessage?> does) where T : IMessage<T>, new() => reports[(uint)cmd] = Command<Battle>.For(does);

    public void ArriveFromBattle(Link link) => worker.Do(() => battleLinks.Add(link));

    public void LeaveFromBattle(Link link) => worker.Do(() =>
    {
        battleLinks.Remove(link);
        if (link.Battle is not { } battle || battle.Link != link)
            return;
        battle.Link = null;
        if (battle.IsOver)
            return;
        journal.Write($"battle {battle.Mark}: the link to its server is broken");
        WaitForServer(battle);
    });

    /// <summary>Called by a link's own thread.</summary>
    public void TakeReport(Link link, CmdPacket packet)
    {
        PkgHead head = packet.Head;
        switch ((BATTLE_CMD)head.Cmd)
        {
            case BATTLE_CMD.Register:
                Register asked = Register.Parser.ParseFrom(packet.Body);
                worker.Do(() => TakeIn(link, head, asked));
                break;
            case BATTLE_CMD.GameLog:
                GameLog log = GameLog.Parser.ParseFrom(packet.Body);
                worker.Do(() => EndOfLog(link, head, log));
                break;
            default:
                if (!reports.TryGetValue(head.Cmd, out Command<Battle> report))
                    return;
                IMessage message = report.Parser.ParseFrom(packet.Body);
                worker.Do(() =>
                {
                    // Heartbeats begin before the map has loaded.
                    if (link.Battle is { } battle && report.Does(battle, message) is { } answer)
                        Confirm(link, head, answer);
                });
                break;
        }
    }

    // A battle server says everything again until it is confirmed, also to a camp that was killed: so nothing is forgotten.
    void Confirm(Link link, PkgHead head, IMessage answer)
    {
        if (answer is HeartbeatRsp)
            link.Send(Packets.Answer(head, answer));
        else
            accounts.WhenKept(() => link.Send(Packets.Answer(head, answer)));
    }

    /// <summary>A battle server names the battle that it was started for. Nobody else knows its number, and one link at a time holds it.</summary>
    void TakeIn(Link link, PkgHead head, Register asked)
    {
        if (!battles.TryGetValue(asked.BattleId, out Battle? battle))
        {
            if (!accounts.HasEnded(asked.BattleId))
            {
                link.Close("unknown battle");
                return;
            }
            // Its result has been counted; only the answer was lost.
            battle = new Battle(new BattleInfo { BattleId = asked.BattleId }, []) { IsOver = true };
        }
        if (battle.Link is { } before && before != link)
        {
            if (before.Silence < MissedBeats)
            {
                link.Close("this battle has its server");
                return;
            }
            before.Close("replaced");
        }
        if (asked.Version != Version && battle is { IsStarted: false, IsOver: false })
        {
            // It would turn all players of this camp away.
            BreakOff(battle, "its server is not of the same build as this camp. The game was built anew, or is another one on that machine. Close this camp and open it again.");
            // Each player's own game has the words for this, in his language.
            Proclaim(new Notice { NoticeType = Notice_TYPE.GameNotice });
            link.Close("another build");
            return;
        }
        (battle.Link, link.Battle) = (link, battle);
        if (!IPAddress.IsLoopback(link.From) && !battle.IsOver)
            battle.Info.TcpListenAddr = AddressOf(asked.TcpListenAddr, link.From);
        link.Send(Packets.Answer(head, new RegisterRsp { ModeId = battle.Info.ModeId, SceneId = battle.Info.SceneId }));
        if (battle.IsStarted)
            link.Send(Packets.Push(BATTLE_CMD.Battleinfo, battle.Info));
        else
            Open(battle);
    }

    // For a battle on this machine only the port is told: each player adds the address by which he reached the camp.
    static string AddressOf(string told, IPAddress from)
    {
        int colon = told.LastIndexOf(':');
        string host = colon > 0 ? told[..colon] : "", port = told[(colon + 1)..];
        bool isKnownElsewhere = host.Length > 0 && !(IPAddress.TryParse(host.Trim('[', ']'), out IPAddress? ip) && (IPAddress.IsLoopback(ip) || ip.Equals(IPAddress.Any)));
        return isKnownElsewhere ? told : new IPEndPoint(from, int.Parse(port)).ToString();
    }

    // In battle royale nothing else tells that all is said; the answer spares the battle server half a minute.
    void EndOfLog(Link link, PkgHead head, GameLog log)
    {
        if (link.Battle is not { } battle || Loadout.FindMode(battle.Info.ModeId)?.ModeType != (int)GameEnum.BattleModeType.BattleRoyale && !battle.IsOver)
            return;
        if (!battle.IsOver)
            End(battle, new UserSettlement());
        foreach (string refused in log.Refused)
            journal.Write($"battle {battle.Mark}: {refused}");
        Confirm(link, new PkgHead { Cmd = (uint)BATTLE_CMD.Battleclost, Serial = head.Serial }, new BattleCloseRsp());
    }
}
