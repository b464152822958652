namespace LastCamp.Engine.Desktop;

/// <summary>Places a peer's voices around its listener, decides which are heard when there are too many, and tells the mixer once a frame.</summary>
sealed class SoundStage : ISoundDevice
{
    /// <summary>The mixer's other channels are for sounds that fade out.</summary>
    internal const int MostVoices = 48;

    const float HushDecibels = -5, HushSeconds = 0.03f, RecoverySeconds = 0.3f;
    const float CutDecibels = -6, CutRecovery = 0.1f;

    readonly AudioFront front;
    readonly StagedVoice[] staged = [.. Enumerable.Range(0, Mixer.Channels).Select(static _ => new StagedVoice())];
    readonly ChannelOrder[] orders = new ChannelOrder[Mixer.Channels];
    readonly int[] finished = new int[Mixer.Channels];
    float hushed, cut;

    internal SoundStage(Peer peer)
    {
        front = peer.Get<AudioFront>();
        front.Device = this;
        peer.Frame.AppendEngine(Phase.PostLateUpdate, Tell);
    }

    internal Mixer Mixer { get; } = new();

    public void Start(Voice voice)
    {
        voice.Over = true;
        if (voice.Clip is not { Frames: > 0 } clip || Array.Find(staged, static s => s.Free) is not { } next)
            return;
        next.Prepare(voice, clip, front);
        if ((!voice.Loop && next.Loudness == 0) || !MakeRoom(next))
            return;
        voice.Over = false;
        next.Begin(voice);
    }

    public void Stop(Voice voice)
    {
        foreach (StagedVoice s in staged)
        {
            if (s.Voice == voice)
                s.Stop();
        }
    }

    /// <summary>Gives up the quietest voice if need be; false when that is the new one.</summary>
    bool MakeRoom(StagedVoice next)
    {
        StagedVoice? quietest = next.Kept ? null : next;
        int playing = 0;
        foreach (StagedVoice s in staged)
        {
            if (s.Voice is null)
                continue;
            playing++;
            if (!s.Kept && (quietest is null || s.Loudness < quietest.Loudness))
                quietest = s;
        }
        if (playing < MostVoices)
            return true;
        if (quietest is null || quietest == next)
            return false;
        quietest.Drop();
        return true;
    }

    void Tell()
    {
        float seconds = Time.UnscaledDelta;
        bool loud = Array.Exists(staged, static s => s.Voice is not null && s.Hushes);
        hushed = Math.Clamp(hushed + seconds / (loud ? HushSeconds : -RecoverySeconds), 0, 1);
        cut = Array.Exists(staged, static s => s.Voice is not null && s.Cuts) ? 1 : MathF.Max(0, cut - seconds / CutRecovery);
        float hush = Hearing.GainOf(hushed * HushDecibels), lower = Hearing.GainOf(cut * CutDecibels);
        for (int i = 0; i < staged.Length; i++)
        {
            staged[i].Follow(front, hush, lower, seconds);
            orders[i] = staged[i].Order;
        }
        Mixer.Exchange(orders, finished);
        for (int i = 0; i < staged.Length; i++)
        {
            if (finished[i] == orders[i].Ticket)
                staged[i].Finish();
        }
    }
}
