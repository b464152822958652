namespace LastCamp.Game.GameData;

public sealed partial class Localization
{
    // A removed listener leaves an empty place, so that those behind it keep theirs while everybody is being told.
    readonly List<Action?> listeners = new(256);
    bool calling;
    bool removed;

    public void AddOnLanguageChanged(Action listener)
    {
        if (removed && !calling)
        {
            listeners.RemoveAll(static l => l is null);
            removed = false;
        }
        listeners.Add(listener);
    }

    /// <summary>Forgets a listener: the same method of the same object.</summary>
    public void RemoveOnLanguageChanged(Action listener)
    {
        int at = listeners.IndexOf(listener);
        if (at < 0)
            return;
        listeners[at] = null;
        removed = true;
    }

    void TellListeners()
    {
        calling = true;
        for (int i = 0; i < listeners.Count; i++)
        {
            try
            {
                listeners[i]?.Invoke();
            }
            catch (Exception e)
            {
                // One broken widget must not leave the others in the old language.
                Log.Caught(e);
            }
        }
        calling = false;
    }
}
