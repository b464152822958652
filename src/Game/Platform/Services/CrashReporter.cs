using System.Globalization;

namespace LastCamp.Game.Platform;

/// <summary>Writes down what ended the program, beside its log, for whoever is asked for help. Nothing leaves the device.</summary>
sealed class CrashReporter : IDisposable
{
    readonly Peer peer = Peer.Current;

    public CrashReporter() => AppDomain.CurrentDomain.UnhandledException += OnCrash;

    internal string Channel { get; set; } = "";
    internal string User { get; set; } = "Unknown";

    public void Dispose() => AppDomain.CurrentDomain.UnhandledException -= OnCrash;

    /// <summary>Stores a report and gives its file; null where nothing can be written.</summary>
    internal string? Write(object problem)
    {
        // A crash may come on any thread.
        using Peer.Scope _ = peer.Enter();
        string time = Utils.UtcNow.ToString("yyyy-MM-dd HH.mm.ss", CultureInfo.InvariantCulture);
        string file = Path.Combine(Paths.Writable, $"crash {time}.txt");
        try
        {
            File.WriteAllText(file, $"{time} UTC\nVersion: {Engine.App.Version}\nChannel: {Channel}\nPlayer: {User}\nSystem: {Environment.OSVersion}\n\n{problem}\n");
            return file;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    void OnCrash(object sender, UnhandledExceptionEventArgs crash) => Write(crash.ExceptionObject);
}
