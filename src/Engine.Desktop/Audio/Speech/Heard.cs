using Concentus;

namespace LastCamp.Engine.Desktop;

/// <summary>
/// One player who is heard. His packets are numbered by time, so playing is a steady count that runs a little behind them. How far behind
/// is changed where nobody notices: in pauses, or by blending two steps into one. Packets come on one thread and are played on another.
/// </summary>
sealed class Heard
{
    const int Frame = Mixer.Rate * SpeechPacket.StepMilliseconds / 1000, FramesAMillisecond = Mixer.Rate / 1000;
    const int Slots = 32, UsualWait = 3, MostConcealed = 5, StepsBetweenWaits = 10, StepsBetweenLooks = 50;

    /// <summary>Two steps to spare are needed for repairs; with this much, one can go.</summary>
    const int NeededSteps = 2, AmpleMilliseconds = 4 * SpeechPacket.StepMilliseconds;

    readonly Lock gate = new();
    readonly IOpusDecoder decoder;
    readonly Slot[] slots = [.. Enumerable.Range(0, Slots).Select(static _ => new Slot())];
    readonly float[] playing = new float[Frame], following = new float[Frame];

    int at = Frame, concealed, sinceWait, sinceLook;
    int leastSpare = int.MaxValue;
    ushort next;
    ushort? newest;
    bool known, silent = true, late;

    internal Heard(ulong player)
    {
        Player = player;
        OpusCodecFactory.AttemptToUseNativeLibrary = false;
        decoder = OpusCodecFactory.CreateDecoder(Mixer.Rate, 1);
    }

    internal ulong Player { get; }

    /// <summary>From 0 to 1, as the player wants to hear him.</summary>
    internal float Volume { get; set; } = 1;

    internal bool IsTalking => !Volatile.Read(ref silent);

    /// <summary>Takes a packet as the network brings it: late, doubled, or before an earlier one.</summary>
    internal void Take(ReadOnlySpan<byte> packet)
    {
        if (!SpeechPacket.IsWhole(packet))
            return;
        lock (gate)
            Keep(packet, SpeechPacket.Number(packet), SpeechPacket.Flags(packet).HasFlag(SpeechFlags.First));
    }

    /// <summary>Adds what he says to a block of sound.</summary>
    internal void Mix(Span<V2> sum, float volume)
    {
        lock (gate)
        {
            foreach (ref V2 sample in sum)
            {
                if (at == Frame)
                {
                    at = 0;
                    if (known)
                        Play();
                }
                sample += new V2(volume * Volume * playing[at++]);
            }
        }
    }

    static int Steps(ushort from, ushort to) => (short)(to - from);

    void Keep(ReadOnlySpan<byte> packet, ushort number, bool first)
    {
        int lead = Steps(next, number);
        if (!known || Math.Abs(lead) >= Slots - 2)
        {
            Begin(number, first);
            lead = Steps(next, number);
        }
        else if (silent && newest is null)
        {
            int change = ChangeOfWait(lead);
            next = (ushort)(next - change);
            lead += change;
            (late, leastSpare) = (false, int.MaxValue);
        }
        if (lead < 0)
        {
            late = true;
            return;
        }
        Slot slot = SlotOf(number);
        if (slot.Number == number)
            return;
        // The first of a talk is sent together with the second, so its time tells nothing.
        if (!first)
            leastSpare = Math.Min(leastSpare, lead * SpeechPacket.StepMilliseconds + (Frame - at) / FramesAMillisecond);
        slot.Put(packet, number);
        if (newest is not { } last || Steps(last, number) > 0)
            newest = number;
    }

    void Begin(ushort number, bool first)
    {
        next = (ushort)(number - UsualWait + (first ? 1 : 0));
        foreach (Slot slot in slots)
            slot.Number = -1;
        (known, silent, newest) = (true, true, null);
    }

    /// <summary>In a pause: wait longer if packets came too late, and less if all of them had time to spare.</summary>
    int ChangeOfWait(int lead)
    {
        if (late || lead < 1)
            return Math.Max(1, 1 - lead);
        int spare = leastSpare / SpeechPacket.StepMilliseconds - NeededSteps;
        return leastSpare < int.MaxValue && spare > 0 && lead > 1 ? -Math.Min(lead - 1, spare) : 0;
    }

    void Play()
    {
        sinceWait++;
        if (Find(next) is { } due)
        {
            PlayOne(due);
        }
        else if (Find((ushort)(next + 1)) is { } after && !after.Flags.HasFlag(SpeechFlags.First))
        {
            // Each packet carries a rough copy of the one before it.
            Unpack(after.Body, playing, repair: true);
            (concealed, silent) = (0, false);
        }
        else if (silent)
        {
            Array.Clear(playing);
        }
        else if (Conceal())
        {
            return;
        }
        next++;
    }

    void PlayOne(Slot due)
    {
        if (due.Flags.HasFlag(SpeechFlags.First))
            decoder.ResetState();
        Unpack(due.Body, playing);
        concealed = 0;
        silent = due.Flags.HasFlag(SpeechFlags.Last);
        if (++sinceLook >= StepsBetweenLooks)
        {
            if (leastSpare is >= AmpleMilliseconds and < int.MaxValue && !silent && Find((ushort)(next + 1)) is { } after)
                Blend(after);
            (sinceLook, leastSpare) = (0, int.MaxValue);
        }
        if (silent && newest == next)
            newest = null;
    }

    void Blend(Slot after)
    {
        next++;
        Unpack(after.Body, following);
        silent = after.Flags.HasFlag(SpeechFlags.Last);
        for (int i = 0; i < Frame; i++)
            playing[i] += (following[i] - playing[i]) * i / Frame;
    }

    /// <summary>Fills a gap with more of the same. True when what is missing may still come, and is waited for.</summary>
    bool Conceal()
    {
        Unpack(default, playing);
        bool ranOut = newest is not { } last || Steps(next, last) < 0;
        if (++concealed > MostConcealed)
        {
            silent = true;
            if (ranOut || newest == next)
                newest = null;
            return false;
        }
        if ((!late && !ranOut) || sinceWait <= StepsBetweenWaits)
            return false;
        (sinceWait, late) = (0, false);
        return true;
    }

    void Unpack(ReadOnlySpan<byte> body, float[] to, bool repair = false)
    {
        try
        {
            decoder.Decode(body, to, Frame, repair);
        }
        catch (OpusException)
        {
            // Whatever somebody sends in place of speech must not end all sound.
            Array.Clear(to);
        }
    }

    Slot SlotOf(ushort number) => slots[number % Slots];
    Slot? Find(ushort number) => SlotOf(number) is { } slot && slot.Number == number ? slot : null;

    /// <summary>A packet that waits for its time.</summary>
    sealed class Slot
    {
        readonly byte[] packet = new byte[SpeechPacket.Most];
        int length;

        public int Number { get; set; } = -1;
        public SpeechFlags Flags => SpeechPacket.Flags(packet);
        public ReadOnlySpan<byte> Body => packet.AsSpan(SpeechPacket.Head, length - SpeechPacket.Head);

        public void Put(ReadOnlySpan<byte> from, ushort number)
        {
            from.CopyTo(packet);
            (length, Number) = (from.Length, number);
        }
    }
}
