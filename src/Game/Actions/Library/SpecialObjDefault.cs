namespace LastCamp.Game.Actions.Library;

/// <summary>An object of a skill at rest.</summary>
public sealed class SpecialObjDefault : ActionBase
{
    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        obj!.GetMovePart().StopMove(false, true, true);
    }
}
