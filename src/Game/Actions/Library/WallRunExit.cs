namespace LastCamp.Game.Actions.Library;

/// <summary>Stands between a wall and the ground until something else begins, and leaves gravity as it should be.</summary>
public sealed class WallRunExit : PlayerAction
{
    public override void GotoFrame(int frame, ActionParams args) => currentFrame = frame;

    public override void executeSwichAction() => RestoreGravity();

    public override void onRecycle()
    {
        RestoreGravity();
        base.onRecycle();
    }

    void RestoreGravity()
    {
        if (obj is not null)
            Mover.acceleratedupPow = Mover.GravityPower;
    }
}
