namespace LastCamp.Game.Actions.Framework;

/// <summary>Gives the character another turn speed; the undo brings its own back.</summary>
sealed class AFC_RotateSpeed_Cmd : AFC_Base_Cmd
{
    // Kept from the first pass on: a looping timeline would otherwise save its own value.
    float? defultSpeed;

    public override void execute()
    {
        if (Obj?.GetMovePart() is not { } move)
            return;
        defultSpeed ??= move.rotateSpeed;
        move.rotateSpeed = Float("rotateSpeed");
    }

    public override void onSwitchCmd()
    {
        if (defultSpeed is { } speed && Obj is { } who)
            who.GetMovePart().rotateSpeed = speed;
        defultSpeed = null;
    }

    public override void onReset() => defultSpeed = null;
}
