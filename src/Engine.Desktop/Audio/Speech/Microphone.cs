using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace LastCamp.Engine.Desktop;

/// <summary>The machine's usual microphone. It is opened when somebody first speaks, and records nothing between one talk and the next.</summary>
sealed unsafe class Microphone : IDisposable
{
    /// <summary>Opening takes a moment, so whoever speaks again soon finds it open.</summary>
    static readonly TimeSpan KeptOpen = TimeSpan.FromSeconds(30);

    SDL_AudioStream* stream;
    long changed;
    bool records;

    public void Dispose()
    {
        if (stream == null)
            return;
        SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        stream = null;
    }

    /// <summary>It was asked to record, and there is none, or it can't be opened.</summary>
    internal bool IsMissing => records && stream == null;

    internal void Record(bool wanted)
    {
        if (records == wanted)
        {
            if (!wanted && Stopwatch.GetElapsedTime(changed) > KeptOpen)
                Dispose();
            return;
        }
        (records, changed) = (wanted, Stopwatch.GetTimestamp());
        if (wanted && stream == null)
            Open();
        if (stream == null)
            return;
        if (wanted)
        {
            SDL_ResumeAudioStreamDevice(stream);
            return;
        }
        SDL_PauseAudioStreamDevice(stream);
        SDL_ClearAudioStream(stream);
    }

    /// <summary>Fills the frame; false when not all of it has been recorded yet.</summary>
    internal bool Read(short[] frame)
    {
        int size = frame.Length * sizeof(short);
        if (stream == null || SDL_GetAudioStreamAvailable(stream) < size)
            return false;
        fixed (short* start = frame)
            return SDL_GetAudioStreamData(stream, (nint)start, size) == size;
    }

    void Open()
    {
        var form = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_S16LE, channels = 1, freq = SpeechPacker.Rate };
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return;
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_RECORDING, &form, null, 0);
        if (stream == null)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
