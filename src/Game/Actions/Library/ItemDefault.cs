namespace LastCamp.Game.Actions.Library;

/// <summary>An item at rest.</summary>
public sealed class ItemDefault : ActionBase
{
    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        obj!.GetMovePart().StopMove(false, true, true);
        obj.nodeTrans.LocalRotation = Q.Identity;
    }
}
