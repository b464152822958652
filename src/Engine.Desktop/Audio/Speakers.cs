using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace LastCamp.Engine.Desktop;

/// <summary>Feeds a peer's sound to the machine's usual device, from a thread of its own. It follows when the player picks another.</summary>
sealed unsafe class Speakers : IDisposable
{
    const string DeviceFrames = "512", SilentDriver = "dummy";

    /// <summary>What is kept ready beyond the device's own piece, for when the thread is held up. It grows on a machine where it ran out.</summary>
    const int LeastSpare = Mixer.Rate / 50, MostSpare = Mixer.Rate / 14, MoreSpare = Mixer.Rate / 100;

    const int RestMilliseconds = 3, RestsBetweenLooks = 100;

    readonly Mixer mixer;
    readonly SDL_AudioStream* stream;
    readonly Thread thread;
    volatile bool ended, lost;
    bool toldOfLoss;

    Speakers(Peer peer, SDL_AudioStream* stream)
    {
        this.stream = stream;
        mixer = new SoundStage(peer).Mixer;
        peer.Frame.AppendEngine(Phase.End, TellOfLoss);
        thread = new Thread(Feed) { IsBackground = true, Name = "sound", Priority = ThreadPriority.AboveNormal };
        thread.Start();
    }

    /// <summary>A machine without a device is told so once, and gets a driver that takes sound at the same pace; null without even that.</summary>
    internal static Speakers? Open(Peer peer)
    {
        QuietenSystemLibrary();
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, DeviceFrames);
        SDL_AudioStream* stream = OpenStream();
        if (stream == null)
        {
            Log.Write(Level.Warning, $"No sound device could be opened, so the game is silent ({SDL_GetError()})");
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
            SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, SilentDriver, SDL_HintPriority.SDL_HINT_OVERRIDE);
            stream = OpenStream();
            SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        }
        return stream == null ? null : new Speakers(peer, stream);
    }

    public void Dispose()
    {
        ended = true;
        thread.Join();
        SDL_DestroyAudioStream(stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Without a device, Linux's sound library would bury our one line under eight of its own.</summary>
    static void QuietenSystemLibrary()
    {
        if (NativeLibrary.TryLoad("libasound.so.2", out nint library) && NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out nint setHandler))
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly]
    static void Ignore() { }

    static SDL_AudioStream* OpenStream()
    {
        var form = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };
        return SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO) ? SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &form, null, 0) : null;
    }

    void Feed()
    {
        SDL_ResumeAudioStreamDevice(stream);
        int spare = LeastSpare;
        for (long rests = 1; !ended; rests++)
        {
            if (rests % RestsBetweenLooks == 0)
                lost = CountDevices() == 0;
            int queued = SDL_GetAudioStreamQueued(stream) / sizeof(V2);
            if (queued == 0 && rests > RestsBetweenLooks)
                spare = Math.Min(spare + MoreSpare, MostSpare);
            for (int missing = PieceFrames() + spare - queued; missing > 0; missing -= Mixer.Block)
            {
                ReadOnlySpan<byte> block = MemoryMarshal.AsBytes(mixer.Next());
                fixed (byte* start = block)
                    SDL_PutAudioStreamData(stream, (nint)start, block.Length);
            }
            Thread.Sleep(RestMilliseconds);
        }
    }

    // The stream outlives its device, and moves to the next one that is plugged in.
    void TellOfLoss()
    {
        bool isLost = lost;
        if (isLost && !toldOfLoss)
            Log.Write(Level.Warning, "The sound device is gone, so the game is silent until there is one again");
        toldOfLoss = isLost;
    }

    static int CountDevices()
    {
        int count;
        SDL_free(SDL_GetAudioPlaybackDevices(&count));
        return count;
    }

    /// <summary>How many of our frames the device takes at a time; it changes with the device.</summary>
    int PieceFrames()
    {
        SDL_AudioSpec form;
        int frames;
        return SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(stream), &form, &frames) ? frames * Mixer.Rate / Math.Max(1, form.freq) : 0;
    }
}
