using LastCamp.Tests;

namespace LastCamp.Engine.Desktop.Tests;

/// <summary>From one player's microphone to another's mixer, over a bad network.</summary>
public class SpeechTests
{
    const int BlocksAStep = Mixer.Rate / Speech.StepsASecond / Mixer.Block;

    /// <summary>What the other side's mixer adds up; the key is held in these steps.</summary>
    static float[] Send(short[] said, BadLine line, Func<int, bool> holdsKey)
    {
        var packer = new SpeechPacker(line.Put);
        var heard = new Heard(player: 1);
        var block = new V2[Mixer.Block];
        var all = new List<float>();
        for (int step = 0; step < said.Length / SpeechPacker.Frame; step++)
        {
            packer.Take(said.AsSpan(step * SpeechPacker.Frame, SpeechPacker.Frame), holdsKey(step));
            for (int i = 0; i < BlocksAStep; i++)
            {
                foreach (byte[] packet in line.Arrived())
                    heard.Take(packet);
                Array.Clear(block);
                heard.Mix(block, 1);
                all.AddRange(block.Select(static v => v.X));
                line.Now += (double)SpeechPacket.StepMilliseconds / BlocksAStep;
            }
        }
        return [.. all];
    }

    [Theory]
    [InlineData(0, 0, 120, 0.95)]
    [InlineData(0.05, 30, 200, 0.9)]
    public void Speech_is_understood_soon_after_it_was_said(double loss, double jitter, int mostMilliseconds, double likeness)
    {
        short[] said = Speech.Say(seconds: 20, seed: 5, SpeechPacker.Rate);
        float[] got = Send(said, new BadLine(loss, jitter, seed: 7), static _ => true);
        double[][] shifted = [.. Enumerable.Range(0, mostMilliseconds * Mixer.Rate / 1000 / Mixer.Block + 1).Select(blocks => Speech.Envelope(got.Skip(blocks * Mixer.Block), Mixer.Rate))];
        double Best(short[] speech)
        {
            double[] sent = Speech.Envelope(speech.Select(static s => s / 32768f), SpeechPacker.Rate);
            return shifted.Max(later => Speech.Likeness(sent, later));
        }
        Assert.InRange(Best(said), likeness, 1);
        Assert.InRange(Best(Speech.Say(seconds: 20, seed: 6, SpeechPacker.Rate)), -1, 0.5);
    }

    [Fact]
    public void Only_what_is_said_while_the_key_is_held_leaves_the_machine()
    {
        const int Pressed = 100, Released = 150, Waits = 10;
        // One steady tone: any of it from before or after would be heard.
        short[] said = [.. Enumerable.Range(0, 4 * SpeechPacker.Rate).Select(static i => (short)(9000 * Math.Sin(i * 0.2)))];
        double[] got = Speech.Envelope(Send(said, new BadLine(loss: 0, jitter: 0, seed: 1), static step => step is >= Pressed and < Released), Mixer.Rate);
        Assert.All(got[..Pressed], static level => Assert.Equal(0, level, 0.001));
        Assert.InRange(got[(Pressed + Waits)..Released].Min(), 0.1, 0.3);
        Assert.All(got[(Released + Waits)..], static level => Assert.Equal(0, level, 0.001));
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(1)]
    [InlineData(4)]
    public void Soft_and_loud_microphones_are_heard_alike(double strength)
    {
        short[] said = [.. Speech.Say(seconds: 20, seed: 5, SpeechPacker.Rate).Select(s => (short)Math.Clamp(s * strength, short.MinValue, short.MaxValue))];
        float[] got = Send(said, new BadLine(loss: 0, jitter: 0, seed: 1), static _ => true);
        double[] loudness = Speech.Envelope(got.Skip(got.Length / 2), Mixer.Rate);
        Assert.InRange(10 * Math.Log10(loudness.Where(static l => l > 0.02).Average(static l => l * l)), -21, -15);
    }

    [Fact]
    public void Nonsense_in_place_of_speech_ends_no_sound()
    {
        var dice = new Random(3);
        var heard = new Heard(player: 1);
        var block = new V2[Mixer.Block];
        for (int i = 0; i < 20000; i++)
        {
            var packet = new byte[dice.Next(SpeechPacket.Most + 20)];
            dice.NextBytes(packet);
            if (packet.Length >= SpeechPacket.Head && dice.Next(50) > 0)
                SpeechPacket.Write(packet, (SpeechFlags)dice.Next(4), (ushort)(i / 4 + dice.Next(4)));
            heard.Take(packet);
            heard.Mix(block, 1);
        }
        Assert.All(block, static v => Assert.True(float.IsFinite(v.X)));
    }
}
