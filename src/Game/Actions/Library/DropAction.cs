namespace LastCamp.Game.Actions.Library;

/// <summary>Something that falls to the ground and then rests there.</summary>
public abstract class DropAction : ActionBase
{
    readonly DynamicDelegate.Callback lands;

    protected MovePart movePart = null!;

    protected DropAction() => lands = onJumpToGround;

    public abstract void onJumpToGround();

    public override void InitAction(ObjBase owner)
    {
        base.InitAction(owner);
        movePart = owner.GetMovePart();
        owner.GetEvent().addListener(CharEvent.Jump_To_Ground, lands);
    }

    protected void Fall(float up, float fastest)
    {
        movePart.acceleratedupPow = speed * speed * movePart.GravityPower;
        movePart.upPow = speed * up;
        movePart.MaxUpSpeed = fastest;
        movePart.ZeroUpStop = false;
        movePart.useWeightPower = false;
        movePart.accDownPowUseGravityPower = true;
        movePart.Jump();
    }

    /// <summary>Objects give their action back without switching it out, so the bus is left here.</summary>
    public override void onRecycle()
    {
        obj?.GetEvent().removeListener(CharEvent.Jump_To_Ground, lands);
        movePart = null!;
        base.onRecycle();
    }
}
