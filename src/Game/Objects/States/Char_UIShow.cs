namespace LastCamp.Game.Objects;

/// <summary>Stands still as a model at a preview spot.</summary>
public sealed class Char_UIShow(StateMachine<Character> machine) : CharacterState(machine, GameEnum.CharState.Char_UIShow)
{
    public override void Enter(object? param)
    {
        Data.dirPos = default;
        Data.isDashing = Data.isMoving = false;
        ActAnyway(GameEnum.ActionLabel.Stand);
        ActAnyway(GameEnum.ActionLabel.UpIdle);
        ActAnyway(GameEnum.ActionLabel.AddIdle);
        MovePart move = Char.GetMovePart();
        move.useGravityPower = false;
        move.faceToRotation = false;
        move.StopMove(false, true, true);
        Data.lastAISeekPlayerFrame = ObjManager.CurrRenderFrameId;
    }

    public override void Leave()
    {
        MovePart move = Char.GetMovePart();
        move.useGravityPower = true;
        move.faceToRotation = true;
        Data.lastAISeekPlayerFrame = ObjManager.CurrRenderFrameId;
    }
}
