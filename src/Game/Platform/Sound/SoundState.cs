namespace LastCamp.Game.Platform;

/// <summary>Which banks a peer has loaded, and its volumes.</summary>
sealed class SoundState
{
    readonly Dictionary<string, string> fileNames = [];

    internal readonly List<string>[] Banks = [[], [], []];
    internal readonly Dictionary<string, float> Volumes = [];
    internal readonly List<SoundObject> Placed = [];

    internal bool Active, IsMute, IsHealthy = true;
    internal float Factor = 1;

    /// <summary>Where sounds come from while there is no camera.</summary>
    internal Node OwnNode => field ? field : field = new Node("AudioEngine Global") { KeepOnLoad = true };

    /// <summary>A bank's name in lower case; each round loads its banks anew, and shall leave no garbage.</summary>
    internal string FileName(string bank) => fileNames.TryGetValue(bank, out string? known) ? known : fileNames[bank] = bank.ToLowerInvariant();
}
