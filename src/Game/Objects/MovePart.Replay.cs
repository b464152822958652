/*
 * Copies the running state of a move and a jump into a replay record and back, so that playback
 * can resume in the middle of either. The path is copied point by point, not shared, because the
 * part removes points from its own list as it reaches them.
 */
namespace LastCamp.Game.Objects;

public sealed partial class MovePart
{
    /// <summary>Writes down what only the part itself knows.</summary>
    public void initRePlayData(RePlayMovePartData record)
    {
        record.StopMoveGravityChkTime = stopMoveGravityChkTime;
        record.moveStartTime = moveStartTime;
        record.moveSpeed = moveSpeed;
        record.vSpeed = vSpeed;
        record.currentSpeed = currentSpeed;
        record.targetPosList.Clear();
        record.targetPosList.AddRange(targetPosList);
        record.moveRoate = moveRoate;
        record.jumpStartTime = jumpStartTime;
        record.jumpSpeed = jumpSpeed;
        record.jumpUp = jumpUp;
        record.pause = pause;
    }

    public void SetRePlayData(RePlayMovePartData record)
    {
        // initRePlayData does not write isMoving and jumping, so they must already be in the
        // record before this call.
        isMoving = record.isMoving;
        jumping = record.jumping;
        stopMoveGravityChkTime = record.StopMoveGravityChkTime;
        moveStartTime = record.moveStartTime;
        vSpeed = record.vSpeed;
        currentSpeed = record.currentSpeed;
        targetPosList.Clear();
        targetPosList.AddRange(record.targetPosList);
        moveRoate = record.moveRoate;
        jumpStartTime = record.jumpStartTime;
        jumpSpeed = record.jumpSpeed;
        jumpUp = record.jumpUp;
        pause = record.pause;
        // The record has no turn, so it starts again from zero.
        turn = 0;
    }
}
