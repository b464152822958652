namespace LastCamp.Game.Actions.Library;

/// <summary>A body thrown off its feet: in the air until the movement part reports the ground, then lying for a while.</summary>
public abstract class ThrownAction : HurtAction
{
    const float LieFrames = 20;
    const int UsualFlight = 10;

    readonly DynamicDelegate.Callback falls;
    readonly DynamicDelegate.Callback lands;
    float _LieStopFrame;

    protected ThrownAction()
    {
        falls = Fall;
        lands = Land;
    }

    /// <summary>Whoever still flies has all of his lying before him, and who dies also his end. How long he will fly is a guess.</summary>
    internal override int FramesLeft =>
        (int)(_LieStopFrame > 0 ? _LieStopFrame : LieFrames + Math.Max(0, UsualFlight - currentFrameInt)) + (IsDying ? Dead.Frames : 0);

    protected abstract void Fall();
    protected abstract void Land();

    public override void InitAction(ObjBase owner)
    {
        base.InitAction(owner);
        _LieStopFrame = 0;
        owner.GetEvent().addListener(CharEvent.Jump_Fall, falls);
        owner.GetEvent().addListener(CharEvent.Jump_To_Ground, lands);
    }

    public override void onRecycle()
    {
        if (obj is not null)
        {
            obj.GetEvent().removeListener(CharEvent.Jump_Fall, falls);
            obj.GetEvent().removeListener(CharEvent.Jump_To_Ground, lands);
        }
        base.onRecycle();
    }

    protected void Lie()
    {
        _LieStopFrame = LieFrames;
        Data.isLie = true;
    }

    protected void CountLying()
    {
        if (_LieStopFrame <= 0 || --_LieStopFrame > 0)
            return;
        Data.lowFLy = Data.isLie = false;
        onEndAction();
    }

    public void onEndAction() => Start(IsDying ? nameof(Dead) : nameof(StandUp));
}
