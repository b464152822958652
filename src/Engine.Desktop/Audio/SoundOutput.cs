using System.Runtime.CompilerServices;
using SDL;
using static SDL.SDL3;

namespace LastCamp.Engine.Desktop;

/// <summary>
/// Makes a peer's voices heard: places them around the listener, lets distance take loudness and brightness, and feeds the device.
/// </summary>
public sealed unsafe class SoundOutput : ISoundDevice, IDisposable
{
    const int MostVoices = 48;
    const int QueuedBytes = Mixer.Rate / 25 * 2 * sizeof(float);
    const float SpeedOfSound = 343, CrossFrom = 40, CrossTo = 140;
    const float HushGain = 0.56f, HushSeconds = 0.25f, HushDistance = 15;

    readonly Peer peer;
    readonly SDL_AudioStream* stream;
    readonly Mixer mixer = new();
    readonly List<MixedVoice> playing = [];
    readonly ConditionalWeakTable<SoundClip, Samples> read = [];
    readonly Thread thread;
    volatile bool ended;
    double hushedUntil;
    float hush = 1;

    SoundOutput(Peer peer, SDL_AudioStream* stream)
    {
        this.peer = peer;
        this.stream = stream;
        peer.Frame.AppendEngine(Phase.PostLateUpdate, Place);
        thread = new Thread(Feed) { IsBackground = true, Name = "sound", Priority = ThreadPriority.AboveNormal };
        thread.Start();
    }

    /// <summary>Opens the usual device; null, with a line in the log, on a machine without one.</summary>
    public static SoundOutput? Open(Peer peer)
    {
        var form = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        SDL_AudioStream* stream = null;
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, null, 0);
        if (stream == null || !SDL_ResumeAudioStreamDevice(stream))
        {
            Log.Write(Level.Info, $"No sound: {SDL_GetError()}");
            return null;
        }
        return new SoundOutput(peer, stream);
    }

    public void Start(Voice voice)
    {
        if (voice.Clip is null)
        {
            voice.Over = true;
            return;
        }
        if (playing.Count >= MostVoices)
            DropQuietest();
        float sway = voice.Sound?.Sway ?? 0;
        var made = new MixedVoice(voice, voice.Id, read.GetValue(voice.Clip, Samples.Read))
        {
            Loop = voice.Loop,
            Pitch = 1 + Chance.Range(-sway, sway),
        };
        Aim(made, out float distance);
        if (voice.Sound?.Reach is SoundReach.Close or SoundReach.Distant)
            made.Delay = (int)(distance / SpeedOfSound * Mixer.Rate);
        if (voice.Sound?.Hushes == true && distance < HushDistance)
            hushedUntil = Time.RealSeconds + HushSeconds;
        playing.Add(made);
        mixer.Add(made);
    }

    public void Stop(Voice voice)
    {
        foreach (MixedVoice v in playing)
        {
            if (ReferenceEquals(v.Voice, voice) && v.Id == voice.Id)
                v.Stopping = true;
        }
        voice.Over = true;
    }

    // Parameters are read anew in each frame.
    public void Parameter(string name, float value) { }

    void Place()
    {
        hush += ((Time.RealSeconds < hushedUntil ? HushGain : 1) - hush) * MathF.Min(1, Time.UnscaledDelta * 12);
        for (int i = playing.Count - 1; i >= 0; i--)
        {
            MixedVoice v = playing[i];
            if (v.Done)
            {
                // The voice may play something else by now.
                if (v.Voice.Id == v.Id)
                    v.Voice.Over = true;
                playing.RemoveAt(i);
            }
            else if (!v.Stopping)
            {
                Aim(v, out _);
            }
        }
    }

    void Aim(MixedVoice v, out float distance)
    {
        AudioFront front = peer.Get<AudioFront>();
        Sound? sound = v.Voice.Sound;
        float gain = v.Voice.Volume, side = 0;
        distance = 0;
        if (sound is not null && sound.Channel != "")
            gain *= front.Parameter(sound.Channel);
        if (sound?.Channel is "music_vol" or "amb_vol")
            gain *= hush;
        if (sound is { Far: > 0 } && v.Voice.At is { } at && at && front.Ears is { } ears && ears)
        {
            V3 way = at.Position - ears.Position;
            distance = SimMath.Length(way);
            gain *= Fall(distance, sound.Near, sound.Far) * Share(sound.Reach, distance);
            side = distance < 0.1f ? 0 : SimMath.Dot(way / distance, ears.Right) * MathF.Min(1, distance / 3) * 0.8f;
            v.Cutoff = 18000 / (1 + distance / (sound.Reach == SoundReach.All ? 12 : 150));
        }
        float angle = (side + 1) * MathF.PI / 4;
        v.Left = gain * MathF.Cos(angle) * 1.414f;
        v.Right = gain * MathF.Sin(angle) * 1.414f;
    }

    /// <summary>Full up to the near distance, then less and less, silent from the far one.</summary>
    static float Fall(float distance, float near, float far)
    {
        if (distance <= near)
            return 1;
        if (distance >= far)
            return 0;
        float share = distance / far;
        float decibels = -16 * MathF.Log10(distance / near) - 12 * share * share * share * share;
        return MathF.Pow(10, decibels / 20) * MathF.Min(1, (1 - share) * 20);
    }

    static float Share(SoundReach reach, float distance)
    {
        float t = Math.Clamp((distance - CrossFrom) / (CrossTo - CrossFrom), 0, 1);
        return reach switch
        {
            SoundReach.Close => MathF.Sqrt(1 - t),
            SoundReach.Distant => MathF.Sqrt(t),
            _ => 1,
        };
    }

    void DropQuietest()
    {
        MixedVoice quietest = playing[0];
        foreach (MixedVoice v in playing)
        {
            if (!v.Stopping && v.Loudness < quietest.Loudness)
                quietest = v;
        }
        quietest.Stopping = true;
    }

    void Feed()
    {
        while (!ended)
        {
            while (SDL_GetAudioStreamQueued(stream) < QueuedBytes)
            {
                fixed (float* block = mixer.Next())
                    SDL_PutAudioStreamData(stream, (nint)block, Mixer.Block * 2 * sizeof(float));
            }
            Thread.Sleep(4);
        }
    }

    public void Dispose()
    {
        ended = true;
        thread.Join();
        SDL_DestroyAudioStream(stream);
    }
}
