namespace LastCamp.Engine.Desktop.Tests;

/// <summary>From one player's microphone to another's mixer, over a bad network.</summary>
public class SpeechTests
{
    const int StepsASecond = 1000 / SpeechPacket.StepMilliseconds, BlocksAStep = Mixer.Rate / StepsASecond / Mixer.Block;

    /// <summary>Syllables of a voice, with pauses between the sentences.</summary>
    static short[] Speak(int seconds, int seed)
    {
        var dice = new Random(seed);
        var said = new short[seconds * SpeechPacker.Rate];
        double phase = 0;
        for (int from = 0; from < said.Length;)
        {
            int length = SpeechPacker.Rate * dice.Next(90, 260) / 1000;
            double pitch = dice.Next(95, 170), loud = dice.Next(6) == 0 ? 0 : 0.2 + 0.8 * dice.NextDouble(), throat = dice.Next(400, 900);
            for (int i = from; i < Math.Min(from + length, said.Length); i++)
            {
                phase += pitch / SpeechPacker.Rate;
                double sum = 0;
                for (int tone = 1; tone * pitch < 3500; tone++)
                    sum += Math.Sin(2 * Math.PI * tone * phase) / (1 + Math.Pow((tone * pitch - throat) / 300, 2));
                said[i] = (short)(5000 * loud * sum * Math.Sin(Math.PI * (i - from) / length) + dice.Next(-8, 9));
            }
            from += length;
        }
        return said;
    }

    /// <summary>What the other side's mixer adds up; the key is held in these steps.</summary>
    static float[] Send(short[] said, BadLine line, Func<int, bool> holdsKey)
    {
        var packer = new SpeechPacker(key: 1, line.Put);
        var heard = new Heard();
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

    static double[] Envelope(IEnumerable<float> sound, int rate) =>
        [.. sound.Chunk(rate / StepsASecond).Select(static part => Math.Sqrt(part.Average(static v => (double)v * v)))];

    static double Likeness(double[] sent, double[] got)
    {
        (double, double)[] pairs = [.. sent.Zip(got)];
        double a = pairs.Average(static p => p.Item1), b = pairs.Average(static p => p.Item2);
        return pairs.Sum(p => (p.Item1 - a) * (p.Item2 - b)) / Math.Sqrt(pairs.Sum(p => Math.Pow(p.Item1 - a, 2)) * pairs.Sum(p => Math.Pow(p.Item2 - b, 2)));
    }

    [Theory]
    [InlineData(0, 0, 120, 0.95)]
    [InlineData(0.05, 30, 200, 0.9)]
    public void Speech_is_understood_soon_after_it_was_said(double loss, double jitter, int mostMilliseconds, double likeness)
    {
        short[] said = Speak(seconds: 20, seed: 5);
        float[] got = Send(said, new BadLine(loss, jitter, seed: 7), static _ => true);
        double[][] shifted = [.. Enumerable.Range(0, mostMilliseconds * Mixer.Rate / 1000 / Mixer.Block + 1).Select(blocks => Envelope(got.Skip(blocks * Mixer.Block), Mixer.Rate))];
        double Best(short[] speech)
        {
            double[] sent = Envelope(speech.Select(static s => s / 32768f), SpeechPacker.Rate);
            return shifted.Max(later => Likeness(sent, later));
        }
        Assert.InRange(Best(said), likeness, 1);
        Assert.InRange(Best(Speak(seconds: 20, seed: 6)), -1, 0.5);
    }

    [Fact]
    public void Only_what_is_said_while_the_key_is_held_leaves_the_machine()
    {
        const int Pressed = 100, Released = 150, Waits = 10;
        // One steady tone: any of it from before or after would be heard.
        short[] said = [.. Enumerable.Range(0, 4 * SpeechPacker.Rate).Select(static i => (short)(9000 * Math.Sin(i * 0.2)))];
        double[] got = Envelope(Send(said, new BadLine(loss: 0, jitter: 0, seed: 1), static step => step is >= Pressed and < Released), Mixer.Rate);
        Assert.All(got[..Pressed], static level => Assert.Equal(0, level, 0.001));
        Assert.InRange(got[(Pressed + Waits)..Released].Min(), 0.1, 0.3);
        Assert.All(got[(Released + Waits)..], static level => Assert.Equal(0, level, 0.001));
    }

    [Fact]
    public void Nonsense_in_place_of_speech_ends_no_sound()
    {
        var dice = new Random(3);
        var heard = new Heard();
        var block = new V2[Mixer.Block];
        for (int i = 0; i < 20000; i++)
        {
            var packet = new byte[dice.Next(SpeechPacket.Most + 20)];
            dice.NextBytes(packet);
            if (packet.Length >= SpeechPacket.Head && dice.Next(50) > 0)
                SpeechPacket.Write(packet, (SpeechFlags)dice.Next(4), (ushort)(i / 4 + dice.Next(4)), from: 1);
            heard.Take(packet);
            heard.Mix(block, 1);
        }
        Assert.All(block, static v => Assert.True(float.IsFinite(v.X)));
    }
}
