using LastCamp.Game.FrameSync;

namespace LastCamp.Bench;

/// <summary>Somebody who wants to see every death again, and notes whether each replay ends with it; or who could, and doesn't look.</summary>
sealed class Replays(bool looks)
{
    // Pictures of the client after which a replay is drawn, the last of each few being stored: shadows and grass come a piece at a time.
    const int Apart = 70, Drawn = 4;

    int due, asked, seen, exact, shown;

    /// <summary>The folder for pictures of what is shown; without one nothing is drawn.</summary>
    public string Pictures { get; init; } = "";

    /// <summary>Looks at the client after a picture.</summary>
    public void Look()
    {
        SyncDeadReplay replay = SyncDeadReplay.instance;
        if (Pictures != "")
            Photograph();
        if (SyncDeadReplay.isDeadRePlay)
        {
            due = replay.MyDeadFrame;
            return;
        }
        if (due > 0)
        {
            seen++;
            exact += LaterWorld.Instance?.Frame == due ? 1 : 0;
            due = 0;
        }
        if (!looks || replay.LastDeadCurrentFrame == asked)
            return;
        asked = replay.LastDeadCurrentFrame;
        replay.BeginToPlay(ReplayType.DeadReplay);
    }

    public void Tell()
    {
        Measure.Print("replays", seen, "");
        Measure.Print("replays-that-end-with-the-death", exact, "");
    }

    void Photograph()
    {
        Drawing drawing = Peer.Current.Get<Drawing>();
        if (!drawing.Paused && shown % Apart == Drawn)
            File.WriteAllBytes(Path.Combine(Pictures, $"{seen:00}-{SyncDeadReplay.instance.replayType}-{shown / Apart}.png"), drawing.Screenshot().Png());
        shown = SyncDeadReplay.isDeadRePlay || shown % Apart is > 0 and < Drawn ? shown + 1 : 0;
        drawing.Paused = shown == 0 || shown % Apart > Drawn;
    }
}
