namespace LastCamp.Game.FrameSync;

/// <summary>
/// By how much somebody's hands may be quicker than here. Commands travel now faster, now slower, and some wait for a network that stands still. So he
/// may have reloaded on his own device while that still keeps his hands busy here, and what he does next would come to nothing. But in the long run
/// nobody is quicker than the rules: only the time in which nothing was heard of him comes on top.
/// </summary>
sealed class Haste
{
    /// <summary>Logic frames; commands that follow each other travel so unevenly on a line that delays some by a fifth of a second and loses many.</summary>
    const int Most = 12;

    /// <summary>What is regained in a frame.</summary>
    const float Regained = 0.1f;

    /// <summary>Frames; whoever is silent for longer has lost his link.</summary>
    const int LongestSilence = 150;

    /// <summary>Of the time of a silence, this much is lost in each frame after it: what was begun in it ends soon, too.</summary>
    const float Forgotten = 0.25f;

    readonly Dictionary<int, Account> all = []; // by player

    static int Now => ObjManager.CurrRenderFrameId;

    public void Clear() => all.Clear();

    /// <summary>A device is heard again after so many frames.</summary>
    public void Hear(int pvpId, int silence)
    {
        Account known = Of(pvpId);
        all[pvpId] = known with { Silence = Math.Max(known.Silence, Math.Min(silence, LongestSilence)) };
    }

    /// <summary>Frames of a silence that somebody's device may be ahead of here.</summary>
    public int Silence(int pvpId) => (int)Of(pvpId).Silence;

    /// <summary>Lets somebody's hands finish what they do, if they can have done so on his device. Gives the frames that it took.</summary>
    public int Free(Player player)
    {
        (int pvpId, SkillPart hands) = (player.charData.PvpId, player.GetSkillPart());
        Account known = Of(pvpId);
        if (hands.HandsLeft == 0 || !SyncServerGameFrame.Instance!.Refusals.Within("hands ahead", hands.HandsLeft, (int)(known.Usual + known.Silence)))
            return 0;
        int frames = hands.FreeHands();
        float ofSilence = Math.Min(frames, known.Silence);
        all[pvpId] = known with { Silence = known.Silence - ofSilence, Usual = known.Usual - (frames - ofSilence) };
        return frames;
    }

    Account Of(int pvpId)
    {
        if (!all.TryGetValue(pvpId, out Account known))
            return new Account(Most, 0, Now);
        int since = Now - known.Frame;
        return new Account(Math.Min(Most, known.Usual + since * Regained), Math.Max(0, known.Silence - since * Forgotten), Now);
    }

    readonly record struct Account(float Usual, float Silence, int Frame);
}
