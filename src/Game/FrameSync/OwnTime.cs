namespace LastCamp.Game.FrameSync;

/// <summary>
/// Lets everybody's hands run as many frames between two deeds as on his own device, so that they come to the same here. Commands travel now faster, now
/// slower, and some wait for a network that stands still; so each list tells the frame in which its player did it there. Nobody gets more frames than
/// have passed, as no device is ahead of the battle's frames.
/// </summary>
sealed class OwnTime
{
    /// <summary>Logic frames; a line that delays some commands by a fifth of a second and loses many needs no more. After a silence that comes on top.</summary>
    const int Most = 12;

    /// <summary>Frames; whoever is silent for longer has lost his link.</summary>
    const int LongestSilence = 150;

    /// <summary>Of the time of a silence, this much is lost in each frame after it: what was begun in it ends soon, too.</summary>
    const float Forgotten = 0.25f;

    readonly Dictionary<int, Told> all = []; // by player

    static int Now => ObjManager.CurrRenderFrameId;

    public void Clear() => all.Clear();

    /// <summary>Frames of a silence that somebody's device may be ahead of here.</summary>
    public int Silence(int pvpId) => all.TryGetValue(pvpId, out Told last) ? (int)Left(last) : 0;

    /// <summary>
    /// Somebody's device is heard after so many frames, and did in this one what it tells. Gives the frames that his hands have run there, but not here;
    /// below 0 they have run too many here.
    /// </summary>
    public int Hear(int pvpId, int silence, int frame)
    {
        bool isKnown = all.TryGetValue(pvpId, out Told last);
        float unheard = Math.Max(isKnown ? Left(last) : 0, Math.Min(silence, LongestSilence));
        frame = Math.Clamp(frame, last.There, Now);
        int owed = isKnown ? frame - last.There - (Now - last.Here) : 0;
        // All together, or a clock that stands still while the hands rest would have time in store for when they are busy.
        if (!SyncServerGameFrame.Instance!.Refusals.Within("hands ahead", last.Won + owed, Most))
            owed = Most - last.Won;
        all[pvpId] = new Told(frame, Now, unheard, Math.Max(-(int)unheard, last.Won + owed));
        return owed;
    }

    static float Left(Told last) => Math.Max(0, last.Silence - (Now - last.Here) * Forgotten);

    /// <param name="There">The frame of his device.</param>
    /// <param name="Here">The one in which that was heard.</param>
    /// <param name="Won">Frames that his hands have got, and not given back; below 0 they still have to get those of a silence.</param>
    readonly record struct Told(int There, int Here, float Silence, int Won);
}
