namespace LastCamp.Engine.Desktop;

/// <summary>
/// Adds up its channels into blocks of sound. The game's thread calls <see cref="Exchange"/> and another one <see cref="Next"/>; they
/// share nothing but two small arrays, and neither waits for more than the other's copying of them.
/// </summary>
sealed class Mixer
{
    internal const int Rate = 48000, Block = Rate / 200, Channels = 64;

    readonly Lock gate = new();
    readonly ChannelOrder[] handedOver = new ChannelOrder[Channels], orders = new ChannelOrder[Channels];
    readonly int[] finished = new int[Channels];
    readonly MixerChannel[] channels = [.. Enumerable.Range(0, Channels).Select(static _ => new MixerChannel())];
    readonly V2[] sum = new V2[Block];
    readonly Limiter limiter = new();
    volatile SpeechLine? speech;

    /// <summary>Brings the other players who are heard. The game's own volumes don't touch them.</summary>
    internal SpeechLine? Speech
    {
        get => speech;
        set => speech = value;
    }

    internal float SpeechVolume { get; set; } = 1;

    /// <summary>Takes the order for each channel, and gives the ticket that it has finished last.</summary>
    internal void Exchange(ReadOnlySpan<ChannelOrder> wanted, Span<int> finishedTickets)
    {
        lock (gate)
        {
            wanted.CopyTo(handedOver);
            finished.CopyTo(finishedTickets);
        }
    }

    internal ReadOnlySpan<V2> Next()
    {
        lock (gate)
        {
            handedOver.CopyTo(orders, 0);
            for (int i = 0; i < Channels; i++)
                finished[i] = channels[i].Finished;
        }
        Array.Clear(sum);
        for (int i = 0; i < Channels; i++)
            channels[i].Mix(orders[i], sum);
        speech?.Mix(sum, SpeechVolume);
        limiter.Limit(sum);
        return sum;
    }
}
