namespace LastCamp.Engine;

/// <summary>What clip players and animators share about the time of a clip.</summary>
static class ClipClock
{
    internal static float Wrap(float time, float length) => length > 0 ? time - MathF.Floor(time / length) * length : 0;

    /// <summary>Calls the events that a clip passed on its way forwards.</summary>
    internal static void Tell(Clip clip, float before, float after, bool loop, Node at)
    {
        if (clip.Events.Length == 0 || after <= before)
            return;
        // The last frame tells what stands at the very end too.
        if (!loop && after >= clip.Length)
            after = float.PositiveInfinity;
        // A frame longer than the clip still tells each event once.
        float from = loop ? MathF.Max(before, after - clip.Length) : before;
        foreach (ClipEvent e in clip.Events)
        {
            bool first = e.Time >= from && e.Time < after;
            if (first || (loop && e.Time + clip.Length >= from && e.Time + clip.Length < after))
                at.Send(e.Method, e.Boxed);
        }
    }
}
