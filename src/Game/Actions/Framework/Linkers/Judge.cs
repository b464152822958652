namespace LastCamp.Game.Actions.Framework;

/// <summary>Base of all end judges.</summary>
public abstract class Judge : PoolObj, IJudge
{
    public bool discard { get; set; }

    protected static float Step => GameSettings.Instance.fixDeltaTime;

    public virtual bool judge() => true;

    public void dispose()
    {
        Forget();
        discard = true;
        recycleSelf();
    }

    public override void onGet() => discard = false;

    /// <summary>Lets go of what the judge watches.</summary>
    protected virtual void Forget() { }
}
