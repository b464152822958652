namespace LastCamp.Engine.Desktop;

/// <summary>
/// Hands the ups and downs of keys or buttons to the game, one change of each in a frame. Further ones wait their turn,
/// so that no tap is lost, however long frames are.
/// </summary>
sealed class Switches<T>(HashSet<T> held) where T : struct, Enum
{
    readonly List<(T Which, bool Down)> waiting = [];
    readonly HashSet<T> changed = [];

    /// <summary>Some changes have yet to be told, since a frame takes one of each.</summary>
    public bool AreWaiting => waiting.Count > 0;

    public void Add(T which, bool down) => waiting.Add((which, down));

    public void LetAllGo()
    {
        waiting.Clear();
        held.Clear();
    }

    public void NextFrame()
    {
        changed.Clear();
        int kept = 0;
        for (int i = 0; i < waiting.Count; i++)
        {
            (T which, bool down) = waiting[i];
            if (changed.Contains(which))
                waiting[kept++] = waiting[i];
            else if (down ? held.Add(which) : held.Remove(which))
                changed.Add(which);
        }
        waiting.RemoveRange(kept, waiting.Count - kept);
    }
}
