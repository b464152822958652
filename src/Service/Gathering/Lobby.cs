using LastCamp.Engine;
using LastCamp.Game.GameData;
using LastCamp.Service.Battles;
using LastCamp.Service.Links;
using LastCamp.Service.People;
using LastCamp.Service.Voices;

namespace LastCamp.Service.Gathering;

/// <summary>All that the players of a camp share: teams, talk, the queue and the battles. One thread owns it; links only hand it packets.</summary>
sealed partial class Lobby : IDisposable
{
    static readonly TimeSpan Beat = TimeSpan.FromSeconds(0.25), Saving = TimeSpan.FromSeconds(2), Cleaning = TimeSpan.FromMinutes(1), Telling = TimeSpan.FromMinutes(1);
    static readonly TimeSpan Copying = TimeSpan.FromMinutes(10);

    readonly Dictionary<uint, Command<Player>> commands = [];
    readonly Dictionary<string, Player> players = [];
    readonly TaskCompletionSource closed = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly ServiceOptions options;
    readonly IBattleServers servers;
    readonly Journal journal;
    readonly Accounts accounts;
    readonly Worker worker;
    readonly Relay voices;

    bool closing;

    /// <summary>What every player of this camp needs.</summary>
    public string Version { get; }

    /// <summary>"tables" is the text of the game's table file, "version" names the whole game that is played here.</summary>
    public Lobby(ServiceOptions options, string tables, string version, IBattleServers servers, Journal journal)
    {
        (this.options, Version, this.servers, this.journal) = (options, version, servers, journal);
        voices = new Relay(options.Port);
        accounts = new Accounts(options.Data, journal);
        accounts.Restored += () =>
        {
            foreach (Player player in players.Values)
                accounts.Changed(player);
            foreach (Battle battle in battles.Values.Where(static battle => !battle.IsOver))
                accounts.Changed(battle.Info);
            foreach (Party team in teams.Values)
                accounts.Changed(team);
        };
        ports = new Ports(options.FirstBattle);
        HearProfile();
        HearTeams();
        HearFriends();
        HearTalk();
        HearQueue();
        HearChoices();
        HearReports();
        // The lobby's thread reads the game's own tables.
        var game = new Peer();
        LogSink log = game.Get<LogSink>();
        log.ToConsole = false;
        log.Written += (level, line) =>
        {
            if (level == Level.Error)
                journal.Write(line);
        };
        using (game.Enter())
            ExcelData.Load(tables);
        worker = new Worker("Lobby", journal, accounts.WriteIfChanged, work =>
        {
            using (game)
            using (game.Enter())
                work();
        });
        worker.Do(RestoreBattles);
        worker.Do(RestoreTeams);
        worker.Do(() =>
        {
            told = Numbers;
            worker.Every(Beat, FillBattles);
            worker.Every(Beat, SeatVoices);
            worker.Every(TimeSpan.FromSeconds(1), CloseSilentLinks);
            worker.Every(Saving, accounts.Write);
            worker.Every(Cleaning, ForgetThoseWhoLeft);
            worker.Every(Copying, newcomers.ForgetOld);
            worker.Every(Copying, accounts.Copy);
            worker.Every(Telling, TellHowItGoes);
        });
    }

    /// <summary>Completed when all that was decided until now is in the file. What players are told shall be true after a crash, too.</summary>
    public Task Kept => worker.Settled;

    /// <summary>Players with other tables can get those of this camp here.</summary>
    public bool OffersContent { get; init; }

    /// <summary>What players who prove themselves call this camp by.</summary>
    public required string Mark { get; init; }

    /// <summary>Lets nobody begin anything new and sends away all who aren't in a battle; done when the last battle has ended.</summary>
    public Task Close()
    {
        worker.Do(() =>
        {
            closing = true;
            foreach (Player player in players.Values.Where(static p => p.Battle is null))
                SendAway(player, Farewell.Closing);
            if (battles.Count > 0)
                journal.Write($"To play to the end: {Journal.Count(battles.Count, "battle")}. Ctrl+C again doesn't wait; then the result comes in when the camp is open again.");
            else
                closed.TrySetResult();
        });
        return closed.Task;
    }

    /// <summary>Everything that was asked for is done and kept.</summary>
    public void Dispose()
    {
        worker.Dispose();
        voices.Dispose();
        accounts.Dispose();
    }

    void Hear<T>(GAME_CMD cmd, Func<Player, T, IMessage?> does) where T : IMessage<T>, new() => commands[(uint)cmd] = Command<Player>.For(does);

    void Hear<T>(GAME_CMD cmd, Func<Player, T, ERROR_CODE> does) where T : IMessage<T>, new() =>
        Hear<T>(cmd, (player, message) => Packets.Only(does(player, message)));

    /// <summary>Somebody by his number, whether he is here or not.</summary>
    Player? Find(string uid) => players.TryGetValue(uid, out Player? known) ? known : Known(accounts.Find(uid));

    /// <summary>There is one of each player: who has been read from the file may be here already, also when his number was written in another way.</summary>
    Player? Known(Player? read) => read is null ? null : players.TryGetValue(read.Uid, out Player? here) ? here : players[read.Uid] = read;

    // What they have is in the file; whoever comes back is read anew.
    void ForgetThoseWhoLeft()
    {
        // From this a camp that is opened again knows how long it was closed.
        foreach (Party team in teams.Values)
            accounts.Changed(team);
        accounts.Write();
        foreach (Player player in players.Values.Where(p => p is { IsHere: false, Party: null, Battle: null } && accounts.Knows(p)).ToList())
            players.Remove(player.Uid);
    }
}
