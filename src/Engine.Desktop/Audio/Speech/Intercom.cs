using System.Collections.Concurrent;

namespace LastCamp.Engine.Desktop;

/// <summary>Connects the game to one <see cref="SpeechLine"/> at a time, and keeps what the player has chosen from one to the next.</summary>
sealed class Intercom(Mixer mixer) : IIntercom, IDisposable
{
    readonly ConcurrentDictionary<ulong, float> volumes = [];
    Audience audience = new(0, null);
    SpeechLine? latest;
    SpeechSeal? seal;
    byte[] lastSecret = [];
    bool open;

    public bool IsOpen
    {
        get => open;
        set
        {
            open = value;
            Line?.IsOpen = value;
        }
    }

    public float Volume
    {
        get => mixer.SpeechVolume;
        set => mixer.SpeechVolume = value;
    }

    public bool LacksMicrophone => Line is { LacksMicrophone: true };
    public bool IsTalking => Line is { IsTalking: true };

    SpeechLine? Line => mixer.Speech;

    public void Connect(string host, int port, byte[] secret)
    {
        Disconnect();
        // To the camp, a new secret is somebody new, who has told no list yet.
        if (seal is null || !secret.AsSpan().SequenceEqual(lastSecret))
            (seal, lastSecret, audience) = (new SpeechSeal(secret, isCamp: false), secret, audience with { Number = 1 });
        mixer.Speech = latest = new SpeechLine(host, port, seal, volumes) { IsOpen = open, Audience = audience };
    }

    public void Disconnect()
    {
        latest?.End();
        mixer.Speech = null;
    }

    public void SpeakOnlyTo(ulong[]? hearers)
    {
        if (hearers?.Length > SpeechPacket.MostHearers)
            hearers = hearers[..SpeechPacket.MostHearers];
        audience = new Audience((ushort)(audience.Number + 1), hearers);
        Line?.Audience = audience;
    }

    public void SetVolume(ulong player, float volume) => volumes[player] = volume;

    public void FindTalking(List<ulong> players)
    {
        players.Clear();
        Line?.FindTalking(players);
    }

    public void Dispose()
    {
        Disconnect();
        latest?.Dispose();
    }
}
