/*
 * Makes the raw samples of a layer: Make reads the source word, hands a zeroed buffer to the
 * matching generator and returns it for Synth to work on. Absolute loudness matters little here,
 * because Synth.AddLayer later scales the finished layer to a peak of one. What is drawn from the
 * shared dice comes out alike in both channels, and what is drawn from the own dice differs
 * between them. With endless set the end of the buffer has to run into its start, which noise,
 * tones and grains each solve in their own way.
 */
namespace LastCamp.ContentBuilder;

/// <summary>What layers are made of: noise, tones, blasts, struck bodies, crumbs, strings and birds.</summary>
static class SoundSources
{
    const int Rate = Synth.Rate;

    /// <summary>
    /// The pitch factor reaches tones, modes and plucks through f, and grains directly; noise,
    /// blasts and birds don't follow it here. An unknown source throws a FormatException, which
    /// SoundStep.Build unwraps from its parallel loop.
    /// </summary>
    internal static float[] Make(LayerText layer, int count, SoundDice shared, SoundDice own, double pitch, bool endless)
    {
        var x = new float[count];
        Glide f = Glide.Read(layer.Word("f", "200")).Times(layer.Source == "noise" ? 1 : pitch);
        switch (layer.Source)
        {
            case "noise":
                Noise(x, layer.Word("c", "white"), own, endless);
                break;
            case "sine" or "tri" or "saw" or "square" or "fm":
                Tone(x, layer, f, shared, endless);
                break;
            case "blast":
                Blast(x, layer["t", 1] * shared.Around(0.08), layer["k", 1]);
                break;
            case "modes":
                Struck(x, layer, f.From, shared);
                break;
            case "grains":
                Grains(x, layer, shared, pitch, endless);
                break;
            case "pluck":
                String(x, layer, f.From, shared);
                break;
            case "birds":
                Birds(x, layer, shared, own);
                break;
            default:
                throw new FormatException($"There is no source '{layer.Source}'");
        }
        return x;
    }

    /// <summary>
    /// A colour other than "pink" or "brown" gives the white noise itself.
    /// </summary>
    static void Noise(float[] x, string colour, SoundDice dice, bool endless)
    {
        // The white noise is drawn once, before the filters, so that both passes of a loop filter
        // the same samples; the second pass overwrites the first and only keeps its filter state.
        var white = new double[x.Length];
        for (int i = 0; i < x.Length; i++)
            white[i] = dice.Next() * 2 - 1;
        double a = 0, b = 0, c = 0, brown = 0;
        // Loops run twice, so that the filters meet the start as they left the end.
        for (int pass = endless ? 0 : 1; pass < 2; pass++)
        {
            for (int i = 0; i < x.Length; i++)
            {
                double w = white[i];
                a = 0.99765 * a + w * 0.099046;
                b = 0.963 * b + w * 0.2965164;
                c = 0.57 * c + w * 1.0526913;
                brown = brown * 0.998 + w * 0.06;
                x[i] = (float)(colour == "pink" ? (a + b + c + w * 0.1848) * 0.3 : colour == "brown" ? brown : w);
            }
        }
    }

    static void Tone(float[] x, LayerText layer, Glide f, SoundDice dice, bool endless)
    {
        double seconds = x.Length / (double)Rate;
        // In loops every wave has to fit a whole number of times.
        double Whole(double hz) => endless ? Math.Max(1, Math.Round(hz * seconds)) / seconds : hz;
        // Voices are spread evenly over plus and minus "det" cents: three voices with 8 give -8, 0
        // and +8. A single voice gets no detune, which also avoids dividing by voices - 1 = 0.
        int voices = (int)layer["uni", 1];
        double ratio = layer["ratio", 1.41], index = layer["idx", 2], indexDecay = layer["idd", 60];
        double vibrato = layer["vib", 0], vibratoRate = Whole(layer["vr", 5]);
        for (int v = 0; v < voices; v++)
        {
            double detune = Math.Pow(2, (voices == 1 ? 0 : (v / (voices - 1.0) * 2 - 1) * layer["det", 8]) / 1200);
            // Unison voices start at random phases so that they don't all peak together. In a loop
            // of 2 s, 100.3 Hz makes 200.6 waves, is rounded to 201 and so plays at 100.5 Hz.
            double phase = voices == 1 ? 0 : dice.Next(), second = 0, still = Whole(f.From * detune);
            for (int i = 0; i < x.Length; i++)
            {
                double t = i * 1000.0 / Rate, hz = f.Still ? still : f.At(t) * detune;
                if (vibrato != 0)
                    hz *= 1 + vibrato * Math.Sin(2 * Math.PI * vibratoRate * i / Rate);
                double step = hz / Rate;
                phase += step;
                // The phase stays from 0 up to but not including 1, which the triangle, saw,
                // square and Smooth rely on.
                phase -= Math.Floor(phase);
                // The modulator keeps a phase of its own. Its depth fades with "idd" in a single
                // sound, but stays constant in a loop, where a fade would make the end differ from
                // the start.
                if (layer.Source == "fm")
                    second += Whole(hz * ratio) / Rate;
                x[i] += (float)(layer.Source switch
                {
                    "sine" => Math.Sin(2 * Math.PI * phase),
                    "tri" => 1 - 4 * Math.Abs(phase - 0.5),
                    "saw" => 2 * phase - 1 - Smooth(phase, step),
                    "square" => (phase < 0.5 ? 1 : -1) + Smooth(phase, step) - Smooth((phase + 0.5) % 1, step),
                    _ => Math.Sin(2 * Math.PI * phase + index * (endless ? 1 : Math.Exp(-t / indexDecay)) * Math.Sin(2 * Math.PI * second)),
                });
            }
        }
    }

    /// <summary>Takes the sharp corner off a jump of the wave, which would ring as false tones.</summary>
    static double Smooth(double t, double step)
    {
        // Just after the jump the correction climbs from -1 to 0 within one step, and just before
        // it from 0 to 1. A saw thus ends at 1 - 1 = 0 and starts again at -1 + 1 = 0, instead of
        // leaping from 1 to -1.
        if (t < step)
        {
            t /= step;
            return t + t - t * t - 1;
        }
        if (t > 1 - step)
        {
            t = (t - 1) / step;
            return t * t + t + t + 1;
        }
        return 0;
    }

    /// <summary>The pressure of an explosion: a steep rise, a fall below zero, and back.</summary>
    static void Blast(float[] x, double length, double steepness)
    {
        // The curve starts at 1 and crosses zero after length milliseconds. With a steepness of 1
        // it is lowest at twice the length, about -0.135; a larger steepness makes the dip
        // shallower.
        for (int i = 0; i < x.Length; i++)
        {
            double t = i * 1000.0 / Rate / length;
            x[i] = (float)((1 - t) * Math.Exp(-t * steepness));
        }
    }

    /// <summary>
    /// Frequencies as multiples of the layer's f; "bell" begins an octave below it.
    /// </summary>
    static ReadOnlySpan<double> Partials(string body) => body switch
    {
        "bar" => [1, 2.756, 5.404, 8.933, 13.34, 18.64],
        "plate" => [1, 1.52, 2.08, 2.61, 3.35, 4.12, 4.83, 5.72, 6.9, 8.1],
        "wood" => [1, 1.62, 2.42, 3.31, 4.6, 6.1],
        "glass" => [1, 2.32, 3.85, 4.25, 6.63, 9.38, 11.2],
        "bell" => [0.5, 1, 1.2, 1.5, 2, 2.67, 3.01, 4.1, 5.43],
        "stone" => [1, 1.83, 2.71, 4.1, 5.9],
        "drum" => [1, 1.59, 2.14, 2.3, 2.65, 2.92],
        "harm" => [1, 2, 3, 4, 5, 6, 7, 8],
        _ => throw new FormatException($"There is no body '{body}'"),
    };

    /// <summary>
    /// Adds up one decaying sine for each partial. Higher partials start softer by "slope" and die
    /// sooner by "damp": with d = 80, damp = 0.5 and q = 3 the constant is 80 / 2 = 40 ms before
    /// its random factor.
    /// </summary>
    static void Struck(float[] x, LayerText layer, double f, SoundDice dice)
    {
        ReadOnlySpan<double> partials = Partials(layer.Word("set", "plate"));
        double decay = layer["d", 80], damping = layer["damp", 0.5], stray = layer["jit", 0.03];
        int count = Math.Min(partials.Length, (int)layer["n", 99]);
        for (int k = 0; k < count; k++)
        {
            double q = partials[k] * dice.Around(stray), hz = f * q;
            double loud = dice.Between(0.35, 1) / Math.Pow(partials[k], layer["slope", 0.5]);
            double constant = decay / (1 + damping * (q - 1)) * dice.Between(0.75, 1.3), phase = dice.Next() * 0.2;
            // The second tone of a pair lies at most 1.3 % higher, so no more than 20260 Hz, which
            // is still below half the sample rate; anything above that would fold back as a false
            // tone.
            if (hz > 20000)
                continue;
            // A real body has its partials in close pairs, which beat; tones without stray stay pure.
            for (int pair = stray > 0 ? 0 : 1; pair < 2; pair++)
            {
                Ring(x, hz, loud, constant, phase);
                // At 500 Hz the partner lands between 502 and 506.5 Hz, which beats 2 to 6.5 times
                // a second.
                hz *= 1 + dice.Between(0.004, 0.013);
                loud *= 0.6;
            }
        }
    }

    /// <summary>
    /// Adds a sine that falls by a factor of e every constant milliseconds, and stops once it is
    /// too soft to matter.
    /// </summary>
    static void Ring(float[] x, double hz, double loud, double constant, double phase)
    {
        // Each sample of a sine follows from the two before it, so no sine is worked out inside
        // the loop. y1 and y2 are the values one and two samples before the start, which makes the
        // first output the sine of phase itself.
        double turn = Math.Cos(2 * Math.PI * hz / Rate) * 2, fall = Math.Exp(-1000.0 / Rate / constant);
        double y1 = Math.Sin(2 * Math.PI * (phase - hz / Rate)), y2 = Math.Sin(2 * Math.PI * (phase - 2 * hz / Rate));
        for (int i = 0; i < x.Length && loud > 1e-5; i++)
        {
            double y = turn * y1 - y2;
            y2 = y1;
            y1 = y;
            x[i] += (float)(y * loud);
            loud *= fall;
        }
    }

    /// <summary>Many tiny strikes: gravel, crust, splinters, leaves, drops.</summary>
    static void Grains(float[] x, LayerText layer, SoundDice dice, double pitch, bool endless)
    {
        int count = (int)layer["n", 60];
        double over = layer["over", 100], length = layer["g", 3], shape = layer["shape", 1.5], rise = layer["up", 0];
        double low = layer["lo", 1000], high = layer["hi", 6000];
        bool tones = layer["tone", 0] > 0;
        for (int g = 0; g < count; g++)
        {
            // A loop scatters its grains evenly over the whole buffer. Otherwise a shape above 1
            // crowds them towards the start: a draw of 0.25 with 1.5 and 100 ms lands at 12.5 ms.
            double place = endless ? dice.Next() * x.Length * 1000 / Rate : Math.Pow(dice.Next(), shape) * over;
            double hz = dice.Octaves(low, high) * pitch;
            // Squaring the draw makes soft grains common and loud ones rare; outside loops they
            // also fade out towards the end of "over".
            double loud = (Math.Pow(dice.Next(), 2) + 0.05) * (endless ? 1 : Math.Pow(Math.Max(0, 1 - place / over), 0.8));
            double constant = length * dice.Between(0.5, 1.6), phase = dice.Next();
            // The band filter below runs away when k grows past about 1.42 with its damping of
            // 0.7. The cap of 11000 Hz holds k to about 1.32.
            double fall = Math.Exp(-1000.0 / Rate / constant), band = 0, lag = 0, k = 2 * Math.Sin(Math.PI * Math.Min(hz, 11000) / Rate);
            // After seven constants a grain is down to e^-7, about a thousandth, and can be cut.
            int at = Synth.Samples(place), samples = Synth.Samples(constant * 7);
            for (int i = 0; i < samples; i++, loud *= fall)
            {
                int to = at + i;
                if (to >= x.Length)
                {
                    if (!endless)
                        break;
                    to %= x.Length;
                }
                double s;
                if (tones)
                {
                    phase += hz * (1 + rise * i / samples) / Rate;
                    s = Math.Sin(2 * Math.PI * phase);
                }
                else
                {
                    // One step of a filter that lets a band around hz through: rest is what
                    // remains of fresh noise after both states are taken off, and lag must use the
                    // band just updated.
                    double rest = dice.Next() * 2 - 1 - lag - 0.7 * band;
                    band += k * rest;
                    lag += k * band;
                    s = band;
                }
                // The first 12 samples ramp up from zero, so that a grain doesn't start with a
                // click.
                x[to] += (float)(s * loud * Math.Min(1, i / 12.0));
            }
        }
    }

    /// <summary>
    /// A plucked string: a burst of noise circles in a delay line as long as one wave, and loses
    /// some height and strength on each round.
    /// </summary>
    static void String(float[] x, LayerText layer, double f, SoundDice dice)
    {
        // The averaging below delays by soft / 2 samples, which is taken off here to keep the note
        // in tune. For 440 Hz and soft 0.5 the period is 109.09 - 0.25 = 108.84 samples.
        double soft = layer["soft", 0.5], period = Rate / f - soft / 2;
        int length = Math.Max(2, (int)period);
        // The line has length + 1 cells, so reading between two of them gives the fractional
        // delay: 109 - 0.16 = 108.84. The loss is spread over t60 * f rounds, which together reach
        // a thousandth, or -60 dB.
        double share = 1 - (period - length), loss = Math.Pow(0.001, 1 / (layer["t60", 2] * f)), before = 0;
        var line = new double[length + 1];
        for (int i = 0; i <= length; i++)
        {
            before += (dice.Next() * 2 - 1 - before) * layer["bright", 0.5];
            line[i] = before;
        }
        double last = 0;
        for (int i = 0, at = 0; i < x.Length; i++)
        {
            int next = (at + 1) % (length + 1);
            double y = line[at] * (1 - share) + line[next] * share;
            x[i] = (float)y;
            // Written only after both cells were read; this cell comes up again as next after
            // length samples.
            line[at] = (y * (1 - soft * 0.5) + last * soft * 0.5) * loss;
            last = y;
            at = next;
        }
    }

    /// <summary>Short whistled phrases, each bird with its own voice.</summary>
    static void Birds(float[] x, LayerText layer, SoundDice shared, SoundDice own)
    {
        double count = layer["n", 6], seconds = x.Length / (double)Rate;
        for (int b = 0; b < (int)count; b++)
        {
            // Each bird starts within its own slice of the time: with 6 birds in 12 s, bird 2
            // starts between 4 and 6 s.
            double hz = shared.Octaves(layer["lo", 2200], layer["hi", 5200]), start = (b + shared.Next()) / count * seconds, loud = shared.Between(0.2, 1);
            int notes = 2 + (int)(shared.Next() * 6);
            double form = shared.Between(-0.35, 0.35), length = shared.Between(0.05, 0.14), bend = shared.Between(0.05, 0.3);
            for (int k = 0; k < notes; k++)
            {
                // Notes start 1.7 lengths apart and last at most 1.1, so there is always a gap
                // between them.
                int at = (int)((start + k * length * 1.7) * Rate), samples = (int)(length * Rate * shared.Between(0.8, 1.1));
                double phase = 0, tone = hz * (1 + form * k / notes) * shared.Around(0.05);
                for (int i = 0; i < samples; i++)
                {
                    double u = i / (double)samples;
                    // The tone rises by bend until a third of the note, is back at two thirds and
                    // ends as far below: 3000 Hz with 0.2 goes to 3600, 3000 and 2400.
                    phase += tone * (1 + bend * Math.Sin(Math.PI * 1.5 * u)) / Rate;
                    double s = Math.Sin(2 * Math.PI * phase) + 0.12 * Math.Sin(4 * Math.PI * phase);
                    // The envelope is zero at both ends of a note, and notes that run over the end
                    // go on at the start of the buffer.
                    x[(at + i) % x.Length] += (float)(s * Math.Pow(Math.Sin(Math.PI * u), 1.5) * loud * (own.Next() * 0.02 + 1));
                }
            }
        }
    }
}
