namespace LastCamp.Engine.Tests;

/// <summary>A program for one test, headless unless asked otherwise, which draws the same chances in every run and remembers what it logged.</summary>
sealed class TestPeer : IDisposable
{
    readonly List<string> problems = [];

    public TestPeer(string? packaged = null, string? writable = null, bool windowed = false, bool makesAnew = false)
    {
        Peer = new Peer(new PeerSettings { Headless = !windowed, Packaged = packaged ?? "", Writable = writable, MakesAnew = makesAnew });
        using (Peer.Enter())
        {
            LogSink sink = Peer.Get<LogSink>();
            sink.ToConsole = false;
            sink.Written += (level, line) =>
            {
                if (level != Level.Info)
                    problems.Add(line);
            };
            Chance.Seed(1);
            ComponentTypes.Register(typeof(TestPeer).Assembly);
        }
    }

    public Peer Peer { get; }

    /// <summary>Warnings and errors, in order.</summary>
    public List<string> Problems => problems;

    public void Run(int frames = 1, double seconds = 0.1)
    {
        for (int i = 0; i < frames; i++)
            Peer.RunFrame(seconds);
    }

    /// <summary>Runs frames until something has happened that other threads take part in.</summary>
    public void RunUntil(Func<bool> happened)
    {
        if (!SpinWait.SpinUntil(() =>
        {
            Run();
            return happened();
        }, TimeSpan.FromMinutes(2)))
            throw new TimeoutException("It did not happen. " + string.Join('\n', problems));
    }

    public void Dispose() => Peer.Dispose();
}

/// <summary>A folder that ends with its test.</summary>
sealed class TestFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("lastcamp-test-").FullName;

    /// <summary>The files that lie directly in it, by name.</summary>
    public (string Name, string Path)[] Files => [.. Directory.GetFiles(Path).Order(StringComparer.Ordinal).Select(static file => (System.IO.Path.GetFileName(file), file))];

    public string Write(string name, string text) => Write(name, System.Text.Encoding.UTF8.GetBytes(text));

    public string Write(string name, byte[] bytes)
    {
        string file = System.IO.Path.Combine(Path, name);
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, bytes);
        return file;
    }

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
