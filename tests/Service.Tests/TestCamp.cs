using LastCamp.Service.Battles;

namespace LastCamp.Service.Tests;

/// <summary>A camp in a hurry, with a folder of its own that outlives a restart.</summary>
sealed class TestCamp : IAsyncDisposable
{
    public static readonly ServiceOptions InHurry = new()
    {
        Data = "", Wait = TimeSpan.FromSeconds(0.2), Choice = TimeSpan.FromSeconds(0.2), KeepsPlace = TimeSpan.FromSeconds(1), BattlePatience = TimeSpan.FromSeconds(2),
        // Battle servers that only pretend send no heartbeats.
        BattleSilence = TimeSpan.MaxValue,
    };

    readonly List<Guest> guests = [];
    readonly StringWriter log = new();
    readonly DirectoryInfo data = Directory.CreateTempSubdirectory("camp-");

    Camp camp = null!;

    public int Port { get; private set; }
    public int BattleDoor => Port + 1;
    public string Version => camp.Lobby.Version;
    public PlayedBattles Battles { get; } = new();

    /// <summary>Other battle servers than those that only pretend.</summary>
    public IBattleServers? Servers { get; init; }

    public string Log
    {
        get
        {
            lock (log)
                return log.ToString();
        }
    }

    /// <summary>Where names and wins are kept.</summary>
    public string File => Path.Combine(data.FullName, "camp.db");

    public ServiceOptions Options { get; init; } = InHurry;

    /// <summary>The folder of what the game is made of.</summary>
    public string Content { get; init; } = Path.GetDirectoryName((string)AppContext.GetData("LastCamp.Content")!)!;

    public static async Task<TestCamp> Open(ServiceOptions? options = null, IBattleServers? servers = null)
    {
        var test = options is null ? new TestCamp { Servers = servers } : new TestCamp { Options = options, Servers = servers };
        await test.Start();
        return test;
    }

    /// <summary>A camp that plays another content.</summary>
    public static async Task<TestCamp> OpenWith(string content)
    {
        var test = new TestCamp { Content = content };
        await test.Start();
        return test;
    }

    /// <summary>Sends everybody home, as the owner does.</summary>
    public Task Close() => camp.Lobby.Close();

    /// <summary>What the owner types.</summary>
    public void Type(string line) => camp.Lobby.Obey(line);

    /// <summary>Waits until the owner reads this.</summary>
    public async Task Reads(string words)
    {
        for (var patience = System.Diagnostics.Stopwatch.StartNew(); !Log.Contains(words, StringComparison.Ordinal); await Task.Delay(10))
            Assert.True(patience.Elapsed < TimeSpan.FromMinutes(1), $"No \"{words}\" in: {Log}");
    }

    /// <summary>Closes without waiting for battles, and opens again.</summary>
    public async Task Restart(Action? meanwhile = null)
    {
        await camp.DisposeAsync();
        meanwhile?.Invoke();
        await Start();
    }

    public async Task<Guest> Guest(string name)
    {
        var guest = new Guest(name);
        guests.Add(guest);
        Assert.Equal(ERROR_CODE.Success, await guest.Enter(Port));
        return guest;
    }

    public async ValueTask DisposeAsync()
    {
        foreach (Guest guest in guests)
            guest.Dispose();
        await camp.DisposeAsync();
        data.Delete(recursive: true);
    }

    async Task Start()
    {
        while (true)
        {
            if (Port == 0)
                Port = FreePort();
            try
            {
                camp = await Camp.Open(Options with { Port = Port, Data = data.FullName }, Servers ?? Battles, new Journal(log), Content);
                return;
            }
            catch (IOException) when (guests.Count == 0)
            {
                // Somebody else took the port, or its neighbour, first.
                Port = 0;
            }
        }
    }

    /// <summary>The first of a block of ports that no other camp uses, below those that systems give to anybody who asks.</summary>
    static int FreePort()
    {
        const int Lowest = 10_000, Block = 200, Blocks = 110;
        return Lowest + Block * Random.Shared.Next(Blocks);
    }
}
