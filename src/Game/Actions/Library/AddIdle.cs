namespace LastCamp.Game.Actions.Library;

/// <summary>Nothing laid over the body.</summary>
public sealed class AddIdle : PlayerAction
{
    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        player.GetAniAddPart().Play("AddIdle", 0, 1, 1, 0.25f, 1, false, false);
    }
}
