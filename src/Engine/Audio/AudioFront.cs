namespace LastCamp.Engine;

/// <summary>A peer's banks and the device behind them.</summary>
public sealed class AudioFront
{
    internal List<string> Log { get; } = [];
    internal bool Recording { get; set; }
    internal string Language { get; set; } = "";

    internal static uint IdOf(string name)
    {
        uint h = 2166136261;
        foreach (char c in name)
            h = (h * 16777619) ^ char.ToLowerInvariant(c);
        return h;
    }

    internal void Load(string bank) { }
    internal void Unload(string bank) { }
    internal void ClearBanks() { }
    internal void AddPath(string folder) { }
    internal uint Post(uint ev, Node at) => 0;
    internal void Switch(string group, string state, Node at) { }
    internal void Parameter(string name, float value) { }
}
