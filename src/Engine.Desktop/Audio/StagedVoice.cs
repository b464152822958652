namespace LastCamp.Engine.Desktop;

/// <summary>The game thread's side of one channel of the mixer: which voice it plays, and where that is.</summary>
sealed class StagedVoice
{
    const float SpeedOfSound = 343, ShortestFade = 0.04f, HushSeconds = 0.25f, CutSeconds = 0.06f, SwayDecibels = 1, DyingDecibels = 50;

    /// <summary>A node that gets farther in one frame has been put elsewhere, like a bullet that is used again.</summary>
    const float Leap = 4;

    /// <summary>One channel sounds from two speakers; with this it is as loud as it was made.</summary>
    const float MonoGain = 0.7071f;

    readonly Sound plain = new();
    Sound? sound;
    Node? followed;
    V3 place;
    Hearing heard;
    float gain, age;

    internal ChannelOrder Order;

    /// <summary>None once it is stopped, though the mixer may still be fading it out.</summary>
    internal Voice? Voice { get; private set; }

    /// <summary>The mixer is done with the channel.</summary>
    internal bool Free { get; private set; } = true;

    /// <summary>A loop that is given up never comes back, so only those of guns are.</summary>
    internal bool Kept => Sound.Far == 0 || heard.Distance < Sound.KeptWithin || (Order.Loop && Order.Shots == 0);

    internal bool Hushes => heard.Distance < Sound.HushesWithin && (Order.Loop || age < HushSeconds);

    internal bool Cuts => Sound.Cuts && age < CutSeconds;

    /// <summary>A guess: sounds that end die away over their length.</summary>
    internal float Loudness => Hearing.GainOf(Sound.Level - (Order.Loop ? 0 : DyingDecibels * Played)) * Order.Gain.Length();

    float Played => MathF.Max(0, age - Order.Delay) * Order.Clip!.Rate / Order.Clip.Frames;

    Sound Sound => sound ?? plain;

    /// <summary>Gets ready for a voice; the mixer learns of it only with <see cref="Begin"/>.</summary>
    internal void Prepare(Voice voice, SoundClip clip, AudioFront front)
    {
        (sound, followed, age) = (voice.Sound, voice.At, 0);
        place = followed ? followed.Position : default;
        gain = Hearing.GainOf(Sound.Gain + (Sound.Sway > 0 ? Around(SwayDecibels) : 0)) * (clip.Channels == 1 ? MonoGain : 1);
        Order = new ChannelOrder
        {
            Ticket = Order.Ticket,
            Clip = clip,
            Loop = voice.Loop,
            Shots = Sound.Shots,
            Pitch = 1 + Around(Sound.Sway),
            FadeIn = Sound.FadeIn,
            FadeOut = MathF.Max(Sound.FadeOut, ShortestFade),
        };
        Aim(voice, front, hush: 1, cut: 1);
        Order.Delay = Sound.Travels ? heard.Distance / SpeedOfSound : 0;
    }

    internal void Begin(Voice voice)
    {
        (Voice, Free) = (voice, false);
        Order.Ticket++;
    }

    internal void Follow(AudioFront front, float hush, float cut, float seconds)
    {
        if (Voice is not { } voice)
            return;
        age += seconds;
        if (followed && followed.ActiveInTree && (Order.Loop || V3.Distance(followed.Position, place) < Leap))
            place = followed.Position;
        else
            followed = null;
        if (Order.Loop && followed is null)
            Stop();
        else
            Aim(voice, front, hush, cut);
    }

    internal void Stop()
    {
        if (Voice is null)
            return;
        Order.Fired = Voice.Shots;
        Order.Stopped = Voice.Over = true;
        Voice = null;
    }

    /// <summary>Makes way for another sound, however far off it is.</summary>
    internal void Drop()
    {
        Stop();
        Order.Dropped = true;
    }

    internal void Finish()
    {
        Stop();
        (Free, followed) = (true, null);
    }

    void Aim(Voice voice, AudioFront front, float hush, float cut)
    {
        heard = Sound.Far > 0 && front.Ears ? Hearing.Of(Sound, place, front.Ears) : Hearing.Everywhere;
        Order.Gain = heard.Gain * (gain * voice.Volume * front.Parameter(Sound.Channel) * (Sound.Yields ? hush : 1) * (Sound.Cuttable ? cut : 1));
        Order.Cutoff = heard.Cutoff;
        Order.Fired = voice.Shots;
        // Scripts set volumes and places. One sample that is no number would stay in the mixer's filters for good.
        if (!float.IsFinite(Order.Gain.LengthSquared()))
            (Order.Gain, Order.Cutoff) = (default, 0);
    }

    // From the chance of what is shown: the other kind decides battles.
    static float Around(float most)
    {
        const int Steps = 1000;
        return most * Chance.ShownInt(-Steps, Steps + 1) / Steps;
    }
}
