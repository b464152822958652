namespace LastCamp.Service.People;

/// <summary>Who was asked for something, for as long as he can answer.</summary>
sealed class Calls
{
    /// <summary>A card stands on the screen for half a minute; its answer may be late.</summary>
    static readonly TimeSpan Lasting = TimeSpan.FromSeconds(35), Pause = TimeSpan.FromSeconds(5);

    readonly Dictionary<string, long> since = [];

    public void Ring(string uid) => since[uid] = Environment.TickCount64;

    /// <summary>He was asked only a moment ago: it shall not ring again and again.</summary>
    public bool Rings(string uid) => Age(uid) < Pause;

    public bool Holds(string uid) => Age(uid) < Lasting;

    /// <summary>True when he could still answer.</summary>
    public bool Forget(string uid) => Holds(uid) & since.Remove(uid);

    TimeSpan Age(string uid) => since.TryGetValue(uid, out long then) ? TimeSpan.FromMilliseconds(Environment.TickCount64 - then) : TimeSpan.MaxValue;
}
