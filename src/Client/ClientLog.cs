namespace LastCamp.Client;

/// <summary>Keeps all lines of this run in a file, for whoever reports a fault; the terminal gets only warnings and errors.</summary>
sealed class ClientLog : IDisposable
{
    readonly LogSink sink;
    readonly StreamWriter? file;

    /// <summary>Without a folder there is no file.</summary>
    public ClientLog(LogSink sink, string? folder)
    {
        this.sink = sink;
        sink.ToConsole = false;
        sink.Written += Write;
        if (folder is not null)
            file = Open(folder);
    }

    public void Dispose()
    {
        sink.Written -= Write;
        file?.Dispose();
    }

    StreamWriter? Open(string folder)
    {
        string path = Path.Combine(folder, "game.log");
        try
        {
            Directory.CreateDirectory(folder);
            // After a crash the game is started again before anybody thinks of its log.
            if (File.Exists(path))
                File.Move(path, Path.Combine(folder, "game-before.log"), overwrite: true);
            return new StreamWriter(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read)) { AutoFlush = true };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            sink.Write(Level.Warning, $"No log is kept: {e.Message}");
            return null;
        }
    }

    void Write(Level level, string text)
    {
        string line = $"{level}: {Log.Plain(text)}";
        if (level != Level.Info)
            Console.Error.WriteLine(line);
        try
        {
            file?.WriteLine(line);
        }
        catch (IOException)
        {
            // A full disk shall not end the battle.
        }
    }
}
