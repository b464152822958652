namespace LastCamp.Game.Actions.Framework;

/// <summary>Base of the commands that bring something into the world and, where the event asks for it, take it away again.</summary>
abstract class AFC_Making_Cmd<T> : AFC_Base_Cmd where T : PoolObj
{
    // Kept only when the event asks for an undo; anything else ends by its own rules.
    PoolRef<T> held;

    protected void Keep(T made)
    {
        if (hasSwitchFun)
            held = new PoolRef<T>(made);
    }

    public override void onSwitchCmd()
    {
        held.Item?.recycleSelf();
        held = default;
    }

    public override void onReset() => EndNow();
    public override void onRelease() => EndNow();

    void EndNow()
    {
        held.Item?.recycleSelfImm();
        held = default;
    }
}
