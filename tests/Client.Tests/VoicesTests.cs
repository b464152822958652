using System.Runtime.InteropServices;
using LastCamp.Tests;

namespace LastCamp.Client.Tests;

/// <summary>Two friends who talk in a camp. Files stand for their microphones and loudspeakers, and the network loses some of it.</summary>
public sealed class VoicesTests : IDisposable
{
    const int MicrophoneRate = 44100, Seconds = 120;
    const double Loss = 0.05;

    readonly string folder = Directory.CreateTempSubdirectory("lastcamp-voices-").FullName;
    readonly RunningCamp camp = new();

    string Microphone => Path.Combine(folder, "microphone");

    public void Dispose()
    {
        camp.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [LinuxFact]
    public void A_friend_hears_what_is_said_while_the_key_is_held_and_nothing_else()
    {
        File.WriteAllBytes(Microphone, MemoryMarshal.AsBytes(Speech.Say(Seconds, seed: 5, MicrophoneRate).AsSpan()));
        using var wire = new Relay(camp.Port, Loss);
        using Friend marlo = Silent("marlo"), nadia = Silent("nadia");
        marlo.Focus();
        nadia.Focus();
        marlo.Come("marlo", wire.Port);
        nadia.Come("nadia", wire.Port);
        marlo.TeamUpWith(nadia);
        marlo.Game.AwaitScreen("Lobby");
        AwaitSilence("nadia", nadia);
        AwaitSilence("marlo", marlo);
        long heard = Played("nadia"), own = Played("marlo");

        marlo.Hold("c");
        nadia.Game.Await("marlo's voice", () => HasSound("nadia", heard));
        marlo.Hold("c", down: false);
        AwaitSilence("nadia", nadia);
        Assert.False(HasSound("marlo", own));
    }

    void AwaitSilence(string name, Friend friend) => friend.Game.Await("silence", () =>
    {
        long now = Played(name);
        Thread.Sleep(TimeSpan.FromSeconds(1));
        return Played(name) > now && !HasSound(name, now);
    });

    long Played(string name) => new FileInfo(Ears(name)).Length;

    string Ears(string name) => Path.Combine(folder, name);

    /// <summary>Somebody whose game makes no sound of its own.</summary>
    Friend Silent(string name) => new("""{"setting_2201":15,"setting_6101":0}""",
        ("SDL_AUDIO_DRIVER", "disk"), ("SDL_AUDIO_DISK_INPUT_FILE", Microphone), ("SDL_AUDIO_DISK_OUTPUT_FILE", Ears(name)));

    /// <summary>Whether anything has come out of his loudspeaker since it had played so many bytes.</summary>
    bool HasSound(string name, long from)
    {
        using FileStream played = new(Ears(name), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var bytes = new byte[played.Length - from];
        played.Position = from;
        played.ReadExactly(bytes);
        return bytes.AsSpan().ContainsAnyExcept((byte)0);
    }
}
