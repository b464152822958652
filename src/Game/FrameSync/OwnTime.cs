namespace LastCamp.Game.FrameSync;

/// <summary>
/// Lets everybody's hands run as many frames between two deeds on the server as on his device, so that they come to the same. Commands travel now faster,
/// now slower, and some wait for a network that stands still; so each list tells the frame in which the device did it. Nobody gets more frames than
/// have passed, as no device is ahead of the battle's frames.
/// </summary>
sealed class OwnTime
{
    /// <summary>Logic frames; a line that delays some commands by a fifth of a second and loses many needs no more. After a silence that comes on top.</summary>
    const int Most = 12;

    /// <summary>Frames; whoever is silent for longer has lost his link.</summary>
    const int LongestSilence = 150;

    /// <summary>The share of a silence that is lost in each frame after it: what was begun in it ends soon, too, however long it was.</summary>
    const float Forgotten = 0.02f;

    /// <summary>Frames that the hands may still have to get when the device has caught up with a silence: for a while its line is uneven.</summary>
    const int Uneven = 15;

    readonly Dictionary<int, Told> all = []; // by player

    static int Now => ObjManager.CurrRenderFrameId;

    public void Clear() => all.Clear();

    /// <summary>Frames of a silence by which a device may be ahead of the server.</summary>
    public int Silence(int pvpId) => all.TryGetValue(pvpId, out Told last) ? (int)Left(last) : 0;

    /// <summary>Frames by which somebody's device tells later than usual what he does now, as it still has to catch up with a silence.</summary>
    public int Late(int pvpId) => all.TryGetValue(pvpId, out Told last) ? Math.Min((int)Left(last), Now - last.Device) : 0;

    /// <summary>
    /// A device is heard after so many frames, and did in this one what it tells. Gives the frames that its player's hands have run on it, but not on the
    /// server; below 0 they have run too many on the server.
    /// </summary>
    public int Hear(int pvpId, int silence, int frame)
    {
        bool isKnown = all.TryGetValue(pvpId, out Told last);
        float unheard = Math.Max(isKnown ? Left(last) : 0, Math.Min(silence, LongestSilence));
        frame = Math.Clamp(frame, last.Device, Now);
        int owed = isKnown ? frame - last.Device - (Now - last.Server) : 0;
        // Once the device has caught up with a silence, there is little left of it for the hands to get.
        int missed = Math.Min(Math.Max(last.Missed, silence), Now - frame);
        // All together, or a clock that stands still while the hands rest would have time in store for when they are busy.
        if (!SyncServerGameFrame.Instance!.Refusals.Within("hands ahead", last.Won + owed, Most))
            owed = Most - last.Won;
        all[pvpId] = new Told(frame, Now, unheard, missed, Math.Max(-Math.Min((int)unheard, Math.Max(missed, Uneven)), last.Won + owed));
        return owed;
    }

    static float Left(Told last) => last.Silence * SimMath.Pow(1 - Forgotten, Now - last.Server);

    /// <param name="Device">The frame of the device.</param>
    /// <param name="Server">The server's, in which that was heard.</param>
    /// <param name="Missed">Frames of a silence that the device hasn't run yet.</param>
    /// <param name="Won">Frames that his hands have got, and not given back; below 0 they still have to get those of a silence.</param>
    readonly record struct Told(int Device, int Server, float Silence, int Missed, int Won);
}
