namespace LastCamp.Game.Actions.Library;

/// <summary>A building at rest; it costs nothing per frame.</summary>
public sealed class BatBuildingDefault : ActionBase
{
    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        obj!.GetMovePart().StopMove(false, true, true);
        (obj as BattleBuilding)?.delToUpdateList();
    }
}
