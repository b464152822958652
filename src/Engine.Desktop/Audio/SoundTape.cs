using System.Runtime.InteropServices;

namespace LastCamp.Engine.Desktop;

/// <summary>
/// Takes the place of the speakers for measurements: mixes what a peer plays into a wave file, in the game's own time, and writes every
/// call with its second into a text file beside it.
/// </summary>
sealed class SoundTape : IDisposable
{
    const int HeadSize = 44, FrameSize = 2 * sizeof(float);

    readonly AudioFront front;
    readonly Mixer mixer;
    readonly BinaryWriter wave;
    readonly StreamWriter calls;
    double seconds;
    int frames;

    internal SoundTape(Peer peer, string file)
    {
        front = peer.Get<AudioFront>();
        front.Recording = true;
        mixer = new SoundStage(peer).Mixer;
        wave = new BinaryWriter(File.Create(file));
        wave.Seek(HeadSize, SeekOrigin.Begin);
        calls = File.CreateText(Path.ChangeExtension(file, ".txt"));
        peer.Frame.AppendEngine(Phase.End, Record);
    }

    public void Dispose()
    {
        const short FloatSamples = 3, Sides = 2, Bits = 32;
        const int FormatSize = 16, CountedFrom = 8;
        wave.Seek(0, SeekOrigin.Begin);
        wave.Write("RIFF"u8);
        wave.Write(HeadSize - CountedFrom + frames * FrameSize);
        wave.Write("WAVEfmt "u8);
        wave.Write(FormatSize);
        wave.Write(MemoryMarshal.AsBytes([FloatSamples, Sides]));
        wave.Write(MemoryMarshal.AsBytes([Mixer.Rate, Mixer.Rate * FrameSize]));
        wave.Write(MemoryMarshal.AsBytes([(short)FrameSize, Bits]));
        wave.Write("data"u8);
        wave.Write(frames * FrameSize);
        wave.Dispose();
        calls.Dispose();
    }

    void Record()
    {
        foreach (string call in front.Log)
            calls.WriteLine(FormattableString.Invariant($"{seconds:0.000} {call}"));
        front.Log.Clear();
        for (seconds += Time.UnscaledDelta; frames < seconds * Mixer.Rate; frames += Mixer.Block)
            wave.Write(MemoryMarshal.AsBytes(mixer.Next()));
    }
}
