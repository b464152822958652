namespace LastCamp.Game.Actions.Framework;

public static partial class AFC_Manager
{
    static readonly V3 Up = new(0, 1, 0);

    /// <summary>Commands that move and turn whoever acts, and those that choose a point or a target for the rest of the timeline.</summary>
    static AFC_Kind[] Movement() =>
    [
        new("Move", "float speed, float MaxSpeed, float acceleratedSpeed, bool useYspeed, bool zeroSpeedStop, bool useWeightPower, bool useMovePoint, int moveType, int MoveEndGoToFrame", () => new AFC_Move_Cmd()),
        new("StopMove", "bool resetSpeed, bool resetJumpSpeed", c => c.Obj?.GetMovePart().StopMove(false, c.Bool("resetSpeed"), c.Bool("resetJumpSpeed"))),
        new("Jump", "float upPow, float acceleratedupPow, bool ZeroUpStop, bool useWeightPower, bool accDownPowUseGravityPower", Jump),
        new("FaceTo", "bool changeBodyImm, int faceType", FaceTo),
        new("FaceToCameraFocus", "", FaceToCameraFocus, FaceToCameraFocus, c => FaceMovement(c, true)),
        new("StopFaceToMoveRotation", "", c => FaceMovement(c, false), FaceMovementAtEnd, c => FaceMovement(c, true)),
        new("RotateSpeed", "float rotateSpeed", () => new AFC_RotateSpeed_Cmd()),
        new("UseGravityPower", "bool useGravityPower", c => UseGravity(c, c.Bool("useGravityPower")), undo: c => UseGravity(c, true)),
        new("Grappling", "bool IsGrapplingUse, bool IsGrapplingBegin", Grapple),
        new("GetAFC_Pos", "float maxDic, int posType, bool needGroundPos, int offsetDirType, bool needYDir, vector offset, vector randomOffset", () => new AFC_GetAFC_Pos_Cmd()),
        new("GetNearFocusTarget", "float fovAngle, float radius, bool clearFirst", GetNearFocusTarget),
    ];

    static void Jump(AFC_Base_Cmd c)
    {
        if (c.Obj?.GetMovePart() is not { } move)
            return;
        move.upPow = c.Float("upPow");
        move.acceleratedupPow = c.Float("acceleratedupPow");
        move.ZeroUpStop = c.Bool("ZeroUpStop");
        move.useWeightPower = c.Bool("useWeightPower");
        move.accDownPowUseGravityPower = c.Bool("accDownPowUseGravityPower");
        move.Jump();
    }

    /// <summary>Turns towards the stick (1), the chosen point (2) or the focus target (3). Without a direction the heading stays.</summary>
    static void FaceTo(AFC_Base_Cmd c)
    {
        if (c.Player is not { } player)
        {
            c.LogNobody(noPlayer: true);
            return;
        }
        int type = c.Int("faceType");
        V3 here = player.nodeTrans.Position;
        if (type == 1)
            player.nodeTrans.Forward = player.charData.dirPos;
        else if (type == 2)
            FaceFlat(player, player.charData.AFC_Pos - here);
        else if (type == 3 && player.FocusTarget is { } target)
            FaceFlat(player, target.nodeTrans.Position - here);
        if (c.Bool("changeBodyImm"))
            player.ChangeBodyRotateImm();
    }

    static void FaceFlat(Player player, V3 way) => player.nodeTrans.Forward = new V3(way.X, 0, way.Z);

    static void FaceToCameraFocus(AFC_Base_Cmd c)
    {
        FaceMovement(c, false);
        TurnToCamera(c);
    }

    static void FaceToCameraFocus(AFC_Base_Cmd c, int frame)
    {
        TurnToCamera(c);
        FaceMovementAtEnd(c, frame);
    }

    static void TurnToCamera(AFC_Base_Cmd c)
    {
        if (c.Player is { } player)
            player.nodeTrans.Rotation = SimMath.Turn(Up, player.charData.cameraAngleH);
    }

    static void FaceMovementAtEnd(AFC_Base_Cmd c, int frame)
    {
        if (frame == c.MaxFrame)
            FaceMovement(c, true);
    }

    /// <summary>Whether the character turns to where it moves.</summary>
    static void FaceMovement(AFC_Base_Cmd c, bool on)
    {
        if (c.Player is { } player)
            player.GetMovePart().faceToRotation = on;
    }

    static void UseGravity(AFC_Base_Cmd c, bool on)
    {
        if (c.Obj is { } who)
            who.GetMovePart().useGravityPower = on;
    }

    static void Grapple(AFC_Base_Cmd c)
    {
        if (c.Player is not { } player)
            c.LogNobody(noPlayer: true);
        else if (c.Bool("IsGrapplingUse"))
            player.GrapplingUse(true);
        else if (c.Bool("IsGrapplingBegin"))
            player.GrapplingBegin();
    }

    static void GetNearFocusTarget(AFC_Base_Cmd c)
    {
        if (c.Player is not { } player)
            return;
        player.getNearFocusTarget(c.Float("radius") + 3, c.Float("fovAngle"), c.Bool("clearFirst"));
    }
}
