namespace LastCamp.Service.People;

/// <summary>Who was asked for something, for as long as he can answer.</summary>
sealed class Calls
{
    /// <summary>A card stands on the screen for half a minute; its answer may be late.</summary>
    static readonly TimeSpan Lasting = TimeSpan.FromSeconds(35), Pause = TimeSpan.FromSeconds(5);

    readonly Dictionary<string, (long Since, Func<bool> Show)> cards = [];

    /// <summary>Shows the card that asks; false when it can't.</summary>
    public bool Ring(string uid, Func<bool> show)
    {
        if (!show())
            return false;
        cards[uid] = (Environment.TickCount64, show);
        return true;
    }

    /// <summary>What the cards tell has changed. Each stands for its whole time again, so that it can be read.</summary>
    public void RingAgain()
    {
        foreach ((string uid, (_, Func<bool> show)) in cards.Where(card => Holds(card.Key)).ToArray())
            Ring(uid, show);
    }

    /// <summary>He was asked only a moment ago: it shall not ring again and again.</summary>
    public bool Rings(string uid) => Age(uid) < Pause;

    public bool Holds(string uid) => Age(uid) < Lasting;

    /// <summary>True when he could still answer.</summary>
    public bool Forget(string uid) => Holds(uid) & cards.Remove(uid);

    TimeSpan Age(string uid) => cards.TryGetValue(uid, out (long Since, Func<bool>) card) ? TimeSpan.FromMilliseconds(Environment.TickCount64 - card.Since) : TimeSpan.MaxValue;
}
