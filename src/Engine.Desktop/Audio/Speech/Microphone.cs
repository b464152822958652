using SDL;
using static SDL.SDL3;

namespace LastCamp.Engine.Desktop;

/// <summary>The machine's usual microphone. It is opened when it is first needed, and records nothing between one talk and the next.</summary>
sealed unsafe class Microphone : IDisposable
{
    SDL_AudioStream* stream;
    bool tried, records;

    public void Dispose()
    {
        if (stream == null)
            return;
        SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        stream = null;
    }

    /// <summary>It was asked to record, and there is none, or it can't be opened.</summary>
    internal bool IsMissing => tried && stream == null;

    internal void Record(bool wanted)
    {
        if (wanted && !tried && stream == null)
            Open();
        // One that was plugged in meanwhile is found with the next talk.
        tried = wanted;
        if (stream == null || records == wanted)
            return;
        records = wanted;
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
