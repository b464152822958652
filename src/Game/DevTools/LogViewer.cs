using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace LastCamp.Game.DevTools;

/// <summary>Shows developers the last lines of the log behind a button, and how much memory the scripts hold.</summary>
public sealed partial class LogViewer : ComponentSingleton<LogViewer>
{
    const int KeptLines = 40, LongestLine = 170;

    readonly ConcurrentQueue<string> recent = new();
    volatile bool hasNews;

    public Button? open;
    public Text? openText, label, lines;
    public Node? sheet;

    /// <summary>Until now it was not seen and kept nothing.</summary>
    public void Offer(string buttonText)
    {
        openText?.Value = buttonText;
        Node.Active = true;
    }

    public void Toggle() => sheet?.Active = !sheet.Active;

    protected override void OnCreate() => open?.Clicked.Add(Toggle);
    protected override void OnActivate() => Peer.Current.Get<LogSink>().Written += Keep;
    protected override void OnDeactivate() => Peer.Current.Get<LogSink>().Written -= Keep;

    protected override void Tick()
    {
        if (!hasNews || sheet?.Active != true)
            return;
        hasNews = false;
        lines?.Value = string.Join('\n', recent);
    }

    void Keep(Level level, string text)
    {
        string line = $"{level}: {Markup().Replace(text, "")}";
        recent.Enqueue(line[..Math.Min(line.Length, LongestLine)]);
        if (recent.Count > KeptLines)
            recent.TryDequeue(out _);
        hasNews = true;
    }

    /// <summary>Colours, and all below the first line.</summary>
    [GeneratedRegex(@"</?color(=\w+)?>|\n.*")]
    private static partial Regex Markup();
}
