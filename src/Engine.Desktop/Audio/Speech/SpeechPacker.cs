using Concentus;
using Concentus.Enums;

namespace LastCamp.Engine.Desktop;

/// <summary>Packs the player's own speech, 20 ms a packet. Silence makes none.</summary>
sealed class SpeechPacker
{
    internal const int Rate = 16000, Frame = Rate * SpeechPacket.StepMilliseconds / 1000;

    // With a lower rate, or less loss to expect, the codec leaves out what lost packets are repaired from.
    const int BitRate = 24000, ExpectedLoss = 20, Complexity = 5;

    /// <summary>So many steps go on after the last loud one, so that soft ends of words aren't cut.</summary>
    const int Tail = 12;

    const float SoftestSpeech = 0.003f, AboveNoise = 3, LeastNoise = 0.0003f, MostNoise = 0.02f;

    readonly IOpusEncoder encoder;
    readonly Action<ReadOnlySpan<byte>> send;
    readonly SpeechLevel level = new();
    readonly short[] before = new short[Frame], now = new short[Frame], even = new short[Frame];
    readonly byte[] packet = new byte[SpeechPacket.Most];

    float noise = SoftestSpeech;
    int left;
    ushort number;

    internal SpeechPacker(Action<ReadOnlySpan<byte>> send)
    {
        this.send = send;
        OpusCodecFactory.AttemptToUseNativeLibrary = false;
        encoder = OpusCodecFactory.CreateEncoder(Rate, 1, OpusApplication.OPUS_APPLICATION_VOIP);
        encoder.Bitrate = BitRate;
        encoder.Complexity = Complexity;
        encoder.UseInbandFEC = true;
        encoder.PacketLossPercent = ExpectedLoss;
        encoder.SignalType = OpusSignal.OPUS_SIGNAL_VOICE;
    }

    internal bool IsTalking { get; private set; }

    /// <summary>The number of the list of hearers that was told last.</summary>
    internal ushort List { get; set; }

    /// <summary>Numbers are time, and it goes on while nothing is recorded.</summary>
    internal void Rest(TimeSpan length) => number += (ushort)((long)length.TotalMilliseconds / SpeechPacket.StepMilliseconds);

    /// <summary>Takes the next 20 ms. What is said while the microphone is shut becomes silence before anything else sees it.</summary>
    internal void Take(ReadOnlySpan<short> heard, bool open)
    {
        if (open)
            heard.CopyTo(now);
        else
            Array.Clear(now);
        bool talked = IsTalking;
        IsTalking = open && IsSpeech();
        // A word begins before it is loud.
        if (IsTalking && !talked)
        {
            encoder.ResetState();
            Send(before, SpeechFlags.First, number);
        }
        number++;
        if (IsTalking || talked)
            Send(now, IsTalking ? SpeechFlags.None : SpeechFlags.Last, number);
        now.CopyTo(before, 0);
    }

    bool IsSpeech()
    {
        double power = 0;
        foreach (short sample in now)
            power += (double)sample * sample;
        float level = (float)Math.Sqrt(power / Frame) / short.MaxValue;
        // Noise is what stays: it is followed down at once, and up only slowly.
        noise = Math.Clamp(level < noise ? noise + (level - noise) * 0.2f : noise * 1.005f, LeastNoise, MostNoise);
        left = level > Math.Max(SoftestSpeech, noise * AboveNoise) ? Tail : left - 1;
        return left > 0;
    }

    void Send(short[] frame, SpeechFlags flags, ushort at)
    {
        SpeechPacket.Write(packet, flags, at, List);
        level.Even(frame, even);
        int length = encoder.Encode(even, Frame, packet.AsSpan(SpeechPacket.Head), packet.Length - SpeechPacket.Head);
        send(packet.AsSpan(0, SpeechPacket.Head + length));
    }
}
