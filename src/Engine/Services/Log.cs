using System.Text.RegularExpressions;

namespace LastCamp.Engine;

public enum Level
{
    Info,
    Warning,
    Error,
}

/// <summary>Where all log lines leave the program. May be used on any thread; lines never mix.</summary>
public static partial class Log
{
    /// <summary>Writes a line. Its stamp, such as the time, says nothing of whether two lines are alike.</summary>
    public static void Write(Level level, string text, object? at = null, string stamp = "")
    {
        string line = at is null ? text : $"{text} ({Place(at)})";
        if (Peer.Any)
            Peer.Current.Get<LogSink>().Write(level, line, stamp, Time.FrameCount);
        else
            Console.Error.WriteLine(Plain(line) + stamp);
    }

    /// <summary>Reports an exception that was caught at a border between subsystems.</summary>
    public static void Caught(Exception e, object? at = null) => Write(Level.Error, e.ToString(), at);

    /// <summary>A line as people read it, without the colours that a viewer shows.</summary>
    public static string Plain(string line) => ColorTag().Replace(line, "");

    [GeneratedRegex(@"</?color(=\w+)?>")]
    private static partial Regex ColorTag();

    static string Place(object at) => at switch
    {
        Node n => n.Path,
        Component c => $"{c.GetType().Name} on {c.Node.Path}",
        _ => at.ToString() ?? at.GetType().Name,
    };
}

/// <summary>
/// Takes a peer's log lines, counts warnings and errors, and hands each line to whoever listens. A problem of every frame gets few lines.
/// </summary>
public sealed class LogSink
{
    readonly Lock gate = new();
    readonly Recurring recurring = new();

    /// <summary>Called for each line, one at a time, on the thread that wrote it.</summary>
    public event Action<Level, string>? Written;

    /// <summary>Lines go to the console unless a program turns it off.</summary>
    public bool ToConsole { get; set; } = true;

    public int Warnings { get; private set; }
    public int Errors { get; private set; }

    public void Write(Level level, string text) => Write(level, text, "", 0);

    internal void Write(Level level, string text, string stamp, int frame)
    {
        lock (gate)
        {
            if (level == Level.Warning)
                Warnings++;
            else if (level == Level.Error)
                Errors++;
            if (level != Level.Info)
            {
                if (recurring.Tell(text, frame) is not { } told)
                    return;
                text = told;
            }
            string line = text + stamp;
            if (ToConsole)
                (level == Level.Info ? Console.Out : Console.Error).WriteLine(Log.Plain(line));
            Written?.Invoke(level, line);
        }
    }
}
