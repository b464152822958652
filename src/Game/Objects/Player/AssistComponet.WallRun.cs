namespace LastCamp.Game.Objects;

public sealed partial class AssistComponet
{
    const float MaxDistanceToRunOnWall = 1.25f, EyeShare = 0.7f, TopOfJump = 0.2f;
    const int StraightAhead = 0;

    // A wall was left; the next landing forgets it.
    bool m_WallRunStateFit;

    /// <summary>The collider of the wall last run on, which can't be run on again before the ground is touched.</summary>
    public int wallInstanceId { get; set; }

    /// <summary>Remembers the wall that was run along, which must not be the next one.</summary>
    public void UpdateWallRunID(int id) => wallInstanceId = id;

    public void EnterWallRun() => m_AssistStateChecked = false;

    public void ExitWallRun()
    {
        m_AssistStateChecked = false;
        m_WallRunStateFit = true;
    }

    void WallRunAssistTryHandler()
    {
        if (m_WallRunStateFit && Owner.IsGrounded(false))
        {
            wallInstanceId = 0;
            m_WallRunStateFit = false;
        }
        if (!IsIdle || !Data.isCanWallRun || Data.isFallAction || !WantsWall() || !FoundWall(out Hit wall) || wall.Collider.Id == wallInstanceId)
            return;
        wallInstanceId = wall.Collider.Id;
        m_AssistStateChecked = true;
        V3 start = wall.Point + wall.Normal * MaxDistanceToRunOnWall - new V3(0, Data.curBodyHeight, 0);
        Owner.GetCmdPart().On_Char_WallRun(-wall.Normal, start, StraightAhead);
    }

    bool WantsWall()
    {
        MovePart move = Owner.GetMovePart();
        return Data.StaminaCur >= Data.StamCost_WallRun && move.jumping && Math.Abs(move.VelocityY) < TopOfJump
            && Data.GetRealInputY() > 0 && Data.dirPos != default;
    }

    bool FoundWall(out Hit wall)
    {
        V3 eyes = Body.Position + new V3(0, Data.curBodyHeight * EyeShare, 0), ahead = Body.Forward;
        return Physics.Ray(eyes, ahead, out wall, MaxDistanceToRunOnWall, LayerHelper.GetWallRunLayerMask())
            && wall.Collider.Node.Layer != (int)ELayer.Ladder
            && -SimMath.Dot(wall.Normal, ahead) > GameHelper.m_WallTriggerCos;
    }
}
