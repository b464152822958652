using System.Collections.Concurrent;

namespace LastCamp.Engine.Desktop;

/// <summary>Connects the game to one <see cref="SpeechLine"/> at a time, and keeps what the player has chosen from one to the next.</summary>
sealed class Intercom(Mixer mixer) : IIntercom, IDisposable
{
    readonly ConcurrentDictionary<ulong, float> volumes = [];
    SpeechLine? line;
    ulong[]? hearers;
    bool open;

    public bool IsOpen
    {
        get => open;
        set
        {
            open = value;
            line?.IsOpen = value;
        }
    }

    public float Volume
    {
        get => mixer.SpeechVolume;
        set => mixer.SpeechVolume = value;
    }

    public bool LacksMicrophone => line is { LacksMicrophone: true };
    public bool IsTalking => line is { IsTalking: true };

    public void Connect(string host, int port, ulong key)
    {
        Disconnect();
        line = new SpeechLine(host, port, key, mixer, volumes) { IsOpen = open };
        if (hearers is not null)
            line.SpeakOnlyTo(hearers);
    }

    public void Disconnect()
    {
        line?.Dispose();
        line = null;
    }

    public void SpeakOnlyTo(ulong[]? hearers)
    {
        this.hearers = hearers;
        line?.SpeakOnlyTo(hearers);
    }

    public void SetVolume(ulong player, float volume) => volumes[player] = volume;

    public void FindTalking(List<ulong> players)
    {
        players.Clear();
        line?.FindTalking(players);
    }

    public void Dispose() => Disconnect();
}
