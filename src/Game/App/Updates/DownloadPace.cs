namespace LastCamp.Game.App;

/// <summary>How fast a download runs: the average over the last seconds, so that the number stays readable.</summary>
sealed class DownloadPace
{
    const double Seconds = 3;

    readonly Queue<(double At, ulong Bytes)> notes = [];

    internal double BytesPerSecond { get; private set; }

    internal void Note(double now, ulong bytes)
    {
        notes.Enqueue((now, bytes));
        // Fewer than before: a file had to begin anew.
        while (now - notes.Peek().At > Seconds || notes.Peek().Bytes > bytes)
            notes.Dequeue();
        (double since, ulong before) = notes.Peek();
        BytesPerSecond = now > since ? (bytes - before) / (now - since) : 0;
    }
}
