namespace LastCamp.Game.Objects;

public sealed partial class AssistComponet
{
    const float Area = 5, OffsetFromLadder = 0.35f;
    const float FacingCos = 0.9063078f; // 25 degrees

    static readonly V3 Reach = new(0.3f, 0.3f, 0.5f), DashReach = new(0.3f, 0.3f, 1);

    readonly List<Node> m_LadderList = [];
    readonly Collider[] found = new Collider[8];
    Collider? m_CurrentLadderCollider;

    // Whoever has just left a ladder takes hold of none before walking on the ground again.
    bool m_LadderStateFit;

    public void EnterLadder() => m_AssistStateChecked = false;

    public void ExitLadder()
    {
        m_AssistStateChecked = false;
        m_LadderStateFit = true;
    }

    void LadderAssistTryHandler()
    {
        if (GameSceneManager.Instance?.ladderQuadTree is not { } ladders)
            return;
        MovePart move = Owner.GetMovePart();
        if (m_LadderStateFit && move.jumpState == GameEnum.JumpState.JumpOnGround && Data.currentBaseAction != GameEnum.ActionLabel.Stand)
            m_LadderStateFit = false;
        if (m_LadderStateFit || !IsIdle)
            return;
        m_LadderList.Clear();
        V3 at = Body.Position;
        ladders.Search(Rect.Around(new V2(at.X, at.Z), new V2(Area, Area)), m_LadderList);
        if (m_LadderList.Count == 0 || !FindLadder() || m_CurrentLadderCollider is not { } ladder)
            return;

        Box bounds = ladder.Bounds;
        V3 forward = ladder.Node.Forward;
        if ((move.IsJumping() && at.Y > bounds.Center.Y) || SimMath.Dot(forward, Body.Forward) <= FacingCos)
            return;
        V3 start = ladder.Closest(bounds.Center - forward) - forward * OffsetFromLadder;
        m_AssistStateChecked = true;
        Owner.GetCmdPart().On_Char_Ladder(start with { Y = Math.Max(at.Y, bounds.Min.Y) }, ladder.Node.Euler.Y, bounds.Max.Y);
    }

    /// <summary>A ladder must be within reach of both hands and feet.</summary>
    bool FindLadder()
    {
        V3 reach = Data.currentBaseAction == GameEnum.ActionLabel.Dash ? DashReach : Reach;
        V3 feet = Body.Position, hands = feet + new V3(0, Owner.cameraCtrl.targetFocusHeight, 0);
        if (Physics.BoxAll(feet, reach, Body.Rotation, found, LayerHelper.LadderLayerMask) == 0
            || Physics.BoxAll(hands, reach, Body.Rotation, found, LayerHelper.LadderLayerMask) == 0)
            return false;
        m_CurrentLadderCollider = found[0];
        return true;
    }
}
