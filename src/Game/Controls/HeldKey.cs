namespace LastCamp.Game.Controls;

/// <summary>
/// A key that somebody holds for what his fighter goes on doing. Reloads, ladders and menus take the hands off it for a while, but not the wish: it is asked
/// for again until the key is up. And what has begun ends only when it has come to something.
/// </summary>
struct HeldKey
{
    int askedAt;

    /// <summary>Pressed for the fighter, and still held.</summary>
    public bool Wanted;

    /// <summary>He is to let go as soon as he can.</summary>
    public bool Ends;

    /// <summary>What is in his hand stays there when he lets go.</summary>
    public bool Keeps;

    /// <summary>Rules run less often than pictures: until the next logic frame nothing comes of asking again, or of letting go.</summary>
    public readonly bool IsAsked => askedAt == ObjManager.CurrRenderFrameId + 1;

    public void Ask() => this = new HeldKey { askedAt = ObjManager.CurrRenderFrameId + 1, Wanted = true };

    /// <summary>He lets go, but wants it back.</summary>
    public void Pause() => (askedAt, Ends) = (ObjManager.CurrRenderFrameId + 1, false);

    /// <summary>Behind a menu he lets go, and nothing comes of it.</summary>
    public void Rest(bool keeps)
    {
        Keeps |= keeps;
        Ends |= Wanted;
        Wanted = false;
    }
}
