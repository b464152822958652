namespace LastCamp.Engine;

/// <summary>Carries speech between the microphone and speakers of this machine and a camp.</summary>
public interface IIntercom
{
    /// <summary>The microphone records only while this is true.</summary>
    bool IsOpen { get; set; }

    /// <summary>The player wants to speak, but no microphone can be opened.</summary>
    bool LacksMicrophone { get; }

    /// <summary>The player himself is heard speaking.</summary>
    bool IsTalking { get; }

    /// <summary>How loud all others are heard, from 0 to 1.</summary>
    float Volume { get; set; }

    /// <summary>From now on others are heard. The secret, which the camp gave, is that of a <see cref="SpeechSeal"/>.</summary>
    void Connect(string host, int port, byte[] secret);

    void Disconnect();

    /// <summary>Only these may hear the player; null is everybody whom the camp lets.</summary>
    void SpeakOnlyTo(ulong[]? hearers);

    /// <summary>How loud one player is heard, from 0 to 1.</summary>
    void SetVolume(ulong player, float volume);

    /// <summary>Fills the list with those who are heard speaking.</summary>
    void FindTalking(List<ulong> players);
}
