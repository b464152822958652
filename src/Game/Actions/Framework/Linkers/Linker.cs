namespace LastCamp.Game.Actions.Framework;

/// <summary>Base of all linkers. One belongs to the part that drives it, which alone returns it to the pool.</summary>
public abstract class Linker : PoolObj, ILinker
{
    public bool discard { get; set; }

    /// <summary>Whose list this is in; none before it is added and after it has left.</summary>
    internal LinkJudgePart? Driver { get; set; }

    public virtual bool doLink() => true;

    /// <summary>Follows what a picture shows between two logic frames.</summary>
    public virtual void Show(float seconds) { }

    /// <summary>Ends the bond at once. Whoever made the linker may call it; the driver then drops it on its next pass.</summary>
    public void dispose()
    {
        discard = true;
        Unlink();
        if (Driver is null)
            recycleSelf();
    }

    public override void onGet() => discard = false;

    /// <summary>Lets go of both sides, and ends what the linker was handed. May be called more than once.</summary>
    protected virtual void Unlink() { }
}
