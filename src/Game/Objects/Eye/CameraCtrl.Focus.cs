namespace LastCamp.Game.Objects;

public sealed partial class CameraCtrl
{
    /// <summary>What the rig turns to by itself.</summary>
    public GameEnum.CameraFocusType cameraFocusType;

    /// <summary>How fast it turns there, per second.</summary>
    public float smoothCameraFocus = 2.5f;

    /// <summary>The focus ends when it is reached.</summary>
    public bool onceFocus;

    /// <summary>Angles added to the rig while it aims at a point.</summary>
    public V3 targetLookAt;

    const float FollowConeExponent = 5 / 9f;
    const float RestingPitch = -5;
    const int Trembles = 4;

    /// <summary>Degrees that are not worth a command.</summary>
    const float Still = 0.005f;

    /// <summary>The farthest that the rig begins from its place when it eases into an aim.</summary>
    const float LongestEase = 2;

    /// <summary>Where the rig began that ease, seen from its place, and the share of the way that is left.</summary>
    V3 easeFrom;

    float easeLeft;

    float autoAngleH, autoAngleV;

    public V3 LookAtRot => targetLookAt;

    /// <summary>Turns towards what the focus type names and tells the others.</summary>
    public void doCameraFocus()
    {
        if (cameraFocusType == GameEnum.CameraFocusType.Null || targetCharacter is not { IsSteeredHere: true } c || c.IsDeadState())
            return;
        if (c.charData.IsPlayedHere)
            DropLookAtWithoutScope();
        V3 look = IsScopeAiming ? targetLookAt : default;
        autoAngleV = angleV;
        autoAngleH = angleH;
        Turn(c);

        autoAngleV = MyMath.FixFloat(autoAngleV);
        autoAngleH = MyMath.FixFloat(autoAngleH);
        if (Math.Abs(angleH - autoAngleH) <= Still && Math.Abs(angleV - autoAngleV) <= Still && look == targetLookAt)
            return;

        float deltaX = c.OnInputHandler((autoAngleH - angleH) / horizontalAimingSpeed * 4);
        float deltaY = c.OnInputHandler((autoAngleV - angleV) / verticalAimingSpeed * 4);
        if (c.charData.IsPlayedHere)
        {
            if (DragsAgainst(deltaX, deltaY))
                return;
            SetHV(autoAngleH, autoAngleV);
        }
        c.GetCmdPart().On_MouseMove(deltaX, deltaY, autoAngleH, autoAngleV, look.X, look.Y, look.Z);
    }

    void Turn(Character c)
    {
        switch (cameraFocusType)
        {
            case GameEnum.CameraFocusType.TargetPoint when c.charData.AFC_Pos != default:
                LookTo(c.charData.AFC_Pos);
                break;
            case GameEnum.CameraFocusType.PlayTargetChest when c.FocusTarget is { } enemy:
                LookTo(enemy.RuleBone(HumanBone.Chest));
                break;
            case GameEnum.CameraFocusType.PlayTargetHead when c.FocusTarget is { } enemy:
                LookTo(enemy.RuleBone(HumanBone.Head));
                break;
            case GameEnum.CameraFocusType.PlayTargetUpChest when c.FocusTarget is { } enemy:
                LookTo(enemy.RuleBone(HumanBone.UpperChest));
                break;
            case GameEnum.CameraFocusType.PlayTargetLeg when c.FocusTarget is { } enemy:
                LookTo(enemy.trans.Position + new V3(0, 0.3f, 0));
                break;
            case GameEnum.CameraFocusType.Right:
                cameraToRight();
                break;
            case GameEnum.CameraFocusType.Left:
                cameraToLeft();
                break;
            case GameEnum.CameraFocusType.Back:
                cameraToBack();
                break;
            case GameEnum.CameraFocusType.PlayTargetAimmingFollow:
                FollowAim(c);
                break;
            default:
                cameraToForward();
                break;
        }
    }

    /// <summary>Sticks to an enemy as long as it stays in a cone that narrows with the distance.</summary>
    void FollowAim(Character c)
    {
        Character? aimed = CameraManager.Instance!.lastHitter;
        if (aimed is null || aimed.isRecycleState || aimed.IsDeadState())
            aimed = null;
        if (c.FocusTarget is not { } held)
        {
            if (aimed is not null)
                c.FocusTarget = aimed;
            return;
        }
        if (aimed is not null)
        {
            if (!ReferenceEquals(aimed, held))
                c.FocusTarget = aimed;
            return;
        }

        V3 chest = held.RuleBone(HumanBone.UpperChest);
        V3 way = chest - Node.Position;
        float distance = SimMath.Length(way);
        float cone = MyMath.FixFloat(4 * SimMath.Pow(45 / distance, FollowConeExponent));
        float off = SimMath.Angle(way, Node.Forward);
        if (off > 0 && off < cone)
            LookTo(chest);
        else
            c.FocusTarget = null;
    }

    bool DragsAgainst(float x, float y)
    {
        float drag = MathF.Sqrt(touchDelta.X * touchDelta.X + touchDelta.Y * touchDelta.Y), turn = MathF.Sqrt(x * x + y * y);
        return drag * turn >= 1e-15f && SimMath.Angle(new V3(touchDelta.X, touchDelta.Y, 0), new V3(x, y, 0)) >= 135;
    }

    /// <summary>How much faster than others somebody so near runs across a bot's view: the faster it turns after him, and the sooner it fires.</summary>
    public static float Nearness(Character bot, V3 point)
    {
        const float Near = 6;
        return Near / Math.Clamp(SimMath.Distance(bot.trans.Position, point), 1, Near);
    }

    void LookTo(V3 point)
    {
        float haste = targetCharacter is { charData.Is_AI: true } bot ? Nearness(bot, point) : 1;
        cameraToTargetLookRotation(SimMath.Look(point - Node.Position), haste);
    }

    public void cameraToForward() => TurnFromBody(0);
    public void cameraToBack() => TurnFromBody(180);
    public void cameraToLeft() => TurnFromBody(-90);
    public void cameraToRight() => TurnFromBody(90);

    void TurnFromBody(float offset)
    {
        float yaw = (target?.Euler.Y ?? 0) + offset;
        if (Math.Abs(angleV) <= 0.1f && Math.Abs(yaw - angleH) <= 0.1f)
            return;
        autoAngleV = SimMath.LerpAngle(angleV, RestingPitch, smoothCameraFocus * Step);
        autoAngleH = SimMath.LerpAngle(angleH, yaw, smoothCameraFocus * Step);
    }

    public void cameraToTargetLookRotation(Q rotation, float haste = 1)
    {
        // What the picture is turned by on top of the rig must not count twice, or bots shoot past whom they see through a sight.
        V3 e = SimMath.ReadEuler(rotation) - targetLookAt;
        if (Math.Abs(SimMath.DeltaAngle(angleV, -e.X)) <= 0.03f && Math.Abs(SimMath.DeltaAngle(angleH, e.Y)) <= 0.03f)
        {
            if (onceFocus)
            {
                cameraFocusType = GameEnum.CameraFocusType.Null;
                onceFocus = false;
            }
            return;
        }

        float rate = smoothCameraFocus * haste * Step;
        if (targetCharacter is { charData: { Is_AI: true, isScopeAiming: true } data } && !onceFocus)
            TurnUnsteadily(e, rate * 2.5f, data.Btn_Fire || data.Btn_LeftFire);
        else
            TurnTo(e, default, rate);
    }

    /// <summary>A bot's hands tremble while it fires, faster than logic frames follow each other.</summary>
    void TurnUnsteadily(V3 e, float rate, bool fires)
    {
        for (int i = 0; i < Trembles; i++)
            TurnTo(e, fires ? RandomSeed.inst.RandomCircle(GameEnum.RandomType.AI) * new V2(2.5f, 1.7f) : default, rate / Trembles);
    }

    void TurnTo(V3 e, V2 off, float rate)
    {
        autoAngleV = SimMath.LerpAngle(autoAngleV, off.Y - e.X, rate);
        autoAngleH = SimMath.LerpAngle(autoAngleH, off.X + e.Y, rate);
    }

    /// <summary>Brings the aim up to date right before a shot, when nobody is under the crosshair.</summary>
    public void MyPlayerSR_AutoFocus()
    {
        if (CameraManager.Instance!.lastHitter is not null || cameraFocusType == GameEnum.CameraFocusType.Null)
            return;
        doCameraFocus();
        DropLookAtWithoutScope();
        Node.Rotation = Look(CameraTurn(Now), targetLookAt);
    }

    void DropLookAtWithoutScope()
    {
        if (targetLookAt != default && !IsScopeAiming)
            targetLookAt = default;
    }

    /// <summary>Turns the rig so that the crosshair meets a point at the offsets it is easing to. Points behind the camera are ignored.</summary>
    public void SetLookAtPoint(V3 point, bool needFowardEase)
    {
        Q yaw = SimMath.Euler(0, angleH, 0), turn = SimMath.Euler(-angleV, angleH, currentRollAngle);
        V3 eye = (target?.Position ?? default) + yaw * targetPivotOffset + turn * targetCamOffset + swayOffset + landingOffset + breathOffset;
        V3 way = point - eye, ahead = Node.Forward;
        if (SimMath.Dot(SimMath.Normalize(new V3(way.X, 0, way.Z)), SimMath.Normalize(new V3(ahead.X, 0, ahead.Z))) < 0)
            return;

        Q look = SimMath.Look(way);
        smoothPivotOffset = targetPivotOffset;
        smoothCamOffset = targetCamOffset;
        targetLookAt = SimMath.ReadEuler(look) - SimMath.ReadEuler(turn);
        if (needFowardEase)
        {
            easeFrom = SimMath.MoveTowards(default(V3), Node.Position - eye, LongestEase);
            easeLeft = 1;
            eye += easeFrom;
        }
        Node.Position = eye;
        Node.Rotation = look;
    }

    public void ResetLookAtPoint(bool isScope)
    {
        targetLookAt = default;
        ResetLookAtPos();
        if (!isScope)
            return;
        smoothPivotOffset = targetPivotOffset;
        smoothCamOffset = targetCamOffset;
    }

    public void ResetLookAtPos() => easeLeft = 0;
}
