namespace LastCamp.Game.Objects;

public sealed partial class AssistComponet
{
    const float UpToSurface = 50, FloatingShare = 0.75f;

    Hit waterHitInfo;
    float waterIdlePosY, waterMovePosY;

    /// <summary>The height of the water surface around the player.</summary>
    public float CurrentWaterPosY { get; set; }

    public void EnterSwimmingState() { }
    public void ExitSwimmingState() => m_AssistStateChecked = false;

    /// <summary>The height of the feet of a swimmer who rests or moves.</summary>
    public float GetWaterPositionY(bool isMove) => isMove ? waterMovePosY : waterIdlePosY;

    public void SetWaterPositionY(float idle, float move)
    {
        waterIdlePosY = idle;
        waterMovePosY = move;
    }

    void SwimmingAssistTryHandler()
    {
        if (m_AssistStateChecked || Owner.GetCurStateID() is not (GameEnum.CharState.Char_Idle or GameEnum.CharState.Char_Crouch) || !TryEnterSwimming())
            return;
        m_AssistStateChecked = true;
        TellSwimming();
    }

    internal void TellSwimming()
    {
        float depth = GetWaterDepth();
        Owner.GetCmdPart().On_Char_Swimming(depth, waterIdlePosY, waterMovePosY, CurrentWaterPosY);
    }

    /// <summary>Whether the player is at its swimming height or under water.</summary>
    public bool TryEnterSwimming()
    {
        if ((Owner.moveflags & MoveFlags.Sides) == 0)
        {
            float? height = Data.currentBaseAction switch
            {
                GameEnum.ActionLabel.Swimming or GameEnum.ActionLabel.SwimmingSlowMove => waterIdlePosY,
                GameEnum.ActionLabel.SwimmingMove => waterMovePosY,
                _ => null,
            };
            if (height == Body.Position.Y)
                return true;
        }
        return FindSurface();
    }

    /// <summary>From the surface to the ground; endless without one.</summary>
    public float GetWaterDepth()
    {
        if (waterHitInfo.Collider == null && !FindSurface())
            return float.MaxValue;
        Collider water = waterHitInfo.Collider!;
        CurrentWaterPosY = water.Node.Position.Y;
        waterIdlePosY = waterMovePosY = CurrentWaterPosY - FloatingShare * Data.BodyHeight;
        V3 top = waterHitInfo.Point with { Y = water.Bounds.Max.Y };
        return Physics.Ray(top, new V3(0, -1, 0), out Hit ground, UpToSurface, LayerHelper.GetGroundLayerMask()) ? ground.Distance : float.MaxValue;
    }

    bool FindSurface() => Physics.Ray(Body.Position, new V3(0, 1, 0), out waterHitInfo, UpToSurface, LayerHelper.WaterLayerMask);
}
