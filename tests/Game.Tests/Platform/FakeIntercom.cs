namespace LastCamp.Game.Tests.Platform;

/// <summary>Remembers what was asked of it; the test says who speaks.</summary>
sealed class FakeIntercom : IIntercom
{
    public List<ulong> Speaking { get; } = [];
    public Dictionary<ulong, float> Volumes { get; } = [];
    public (string Host, int Port, string Secret)? Camp { get; private set; }
    public ulong[]? Hearers { get; private set; }

    public bool IsOpen { get; set; }
    public bool LacksMicrophone { get; set; }
    public bool IsTalking { get; set; }
    public float Volume { get; set; } = 1;

    public void Connect(string host, int port, byte[] secret) => Camp = (host, port, Convert.ToHexString(secret));
    public void Disconnect() => Camp = null;
    public void SpeakOnlyTo(ulong[]? hearers) => Hearers = hearers;
    public void SetVolume(ulong player, float volume) => Volumes[player] = volume;

    public void FindTalking(List<ulong> players)
    {
        players.Clear();
        players.AddRange(Speaking);
    }
}
