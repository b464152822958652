namespace LastCamp.Game.Objects;

public partial class Player
{
    /// <summary>A bot is sent after a calm player from this frame on.</summary>
    const int FirstBotDispatchFrame = 2200;

    /// <summary>Logic frames between two looks whether a wall blocks the gun.</summary>
    public int ChkAimBlockedFrameCount = 5;

    int latchkAimFrameID;
    float lastMovePoint;

    static ObjManager Registry => ObjManager.Instance;
    static int Now => ObjManager.CurrRenderFrameId;
    static bool IsBattleRoyale => GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;
    static bool IsBattle => BattleManager.Instance?.BattlePhase == BattlePhase.Battle;

    public override void Update()
    {
        if (weaponSystem && !weaponSystem.needReChkAimBlocked && Now >= latchkAimFrameID + ChkAimBlockedFrameCount)
        {
            weaponSystem.needReChkAimBlocked = true;
            latchkAimFrameID = Now;
        }
        onDepthGroundChk();
        base.Update();
        if (isRecycleState)
            return;

        TakeStance();
        Look();
        SetAnimSpeed();
        AssistComponet?.SyncUpdate();
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        LeanController();
    }

    public override void Show(float seconds)
    {
        base.Show(seconds);
        cameraCtrl.Show(seconds);
        if (isCamTarget())
            weaponSystem.getActiveGun()?.Show(seconds);
    }

    /// <summary>Sees what lies around, and who needs help.</summary>
    void Look()
    {
        bool battle = IsBattle;
        if (battle)
            charData.Life_Total_Frame++;
        if (canDoCheckAction())
            chkNearItem();
        if (NeedCheck())
            CheckTeamState();
        else if (lastNeedRescueTeammate)
            TellRescue(false);
        if (!IsBattleRoyale || !battle)
            return;
        if (!charData.Is_AI && Now > FirstBotDispatchFrame && !IsParachuting(charData))
            checkPlayerToAICmd();
        if (GameSettings.IsServerPort && Info is { } info)
            info.SurviveFrames++;
    }

    /// <summary>Gives the bones that rules use the pose of what the body does.</summary>
    void TakeStance()
    {
        int state = GetCurStateID();
        bool lies = charData.isLie || charData.lowFLy || state is GameEnum.CharState.Char_NearDeath or GameEnum.CharState.Char_Dead;
        bool ducks = state == GameEnum.CharState.Char_Crouch || charData.currentBaseAction is GameEnum.ActionLabel.Roll or GameEnum.ActionLabel.Sliding;
        skeleton.Stance = lies ? Stance.Lie : ducks ? Stance.Crouch : Stance.Stand;
    }

    static bool IsParachuting(CharData data) =>
        data.currentBaseAction is GameEnum.ActionLabel.Parachuting or GameEnum.ActionLabel.ParachutingFollow;

    /// <summary>Whoever plays looks by himself for things to pick up; bots think of it.</summary>
    public bool canDoCheckAction() => GameSettings.Instance.playMode != GameEnum.PlayMode.ReplayMode && charData.IsPlayedHere;

    public void checkPlayerToAICmd()
    {
        if ((GameSettings.isMultiplayer && GameSettings.IsServerPort) || (GameSettings.IsSingleMode && charData.isMyPlayer))
            checkNoBattleInTime();
    }

    /// <summary>Goes on with the gait that stick and aim ask for; false when nothing asks for a move.</summary>
    public bool checkCanMove()
    {
        if (GetMovePart().jumping || charData.dirPos == default)
            return false;
        Act(charData.aimState != GameEnum.AimState.Null ? GameEnum.ActionLabel.Walk
            : charData.isDashing ? GameEnum.ActionLabel.Dash
            : GameEnum.ActionLabel.Run, [charData.dirPos, 0.3f]);
        return true;
    }

    static float SpeedRate(Gun gun) => gun.SlotSystem?.GetSpeedRate() ?? 1;
    static float AimSpeedRate(Gun gun) => gun.SlotSystem?.GetAimSpeedRate() ?? 1;

    bool Crouches => GetCurStateID() == GameEnum.CharState.Char_Crouch;

    /// <summary>Metres a second while aiming or wading.</summary>
    public float GetWalkSpeed()
    {
        float speed = charData.WalkSpeed * (Crouches ? charData.CrouchWalkRate : 1);
        return weaponSystem.getActiveGun() is { } gun ? speed * gun.gunD.WalkSpeed * AimSpeedRate(gun) : speed;
    }

    public float GetRunSpeed()
    {
        float speed = charData.RunSpeed * (Crouches ? charData.CrouchRunRate : 1);
        return weaponSystem.getActiveGun() is { } gun ? speed * gun.gunD.RunSpeed * SpeedRate(gun) : speed;
    }

    public float GetDashSpeed() =>
        weaponSystem.getActiveGun() is { } gun ? charData.DashSpeed * gun.gunD.DashSpeed * SpeedRate(gun) : charData.DashSpeed;

    /// <summary>How much faster or slower than usual, in percent.</summary>
    public int GetChangeSpeed()
    {
        int own = GetMovePart().movePoint / 100 - 100;
        if (weaponSystem.getActiveGun() is not { } gun)
            return own;
        float rate = charData.aimState != GameEnum.AimState.Null ? AimSpeedRate(gun) : SpeedRate(gun);
        return (int)MathF.Ceiling(rate * 100 - 100) + own;
    }

    public int GetExclusiveHp() => GetRavlenPart().GetAddHpMax();

    /// <summary>What the character's own kind of gun adds to its damage; grows while the battle lasts.</summary>
    public float GetExclusiveDamageRate()
    {
        float own = weaponSystem.hasGun(charData.ExclusiveWeaponId) ? BattleConst(41, 0) / 100 : 0;
        int steps = ExcelData.BattleConfig.TryGetValue(32, out ExcelData.BattleConfigItem? row) ? row.Para.Length : 0;
        float stepSeconds = BattleConst(18, 0);
        int step = stepSeconds > 0 ? Math.Clamp((int)(GameSettings.Instance.fixDeltaTime * Now / stepSeconds), 0, steps) : 0;
        return own + 1 + (step == 0 ? 0 : row!.Para[step - 1] / 100);
    }

    static float BattleConst(int id, int at) =>
        ExcelData.BattleConfig.TryGetValue(id, out ExcelData.BattleConfigItem? row) && at < row.Para.Length ? row.Para[at] : 0;

    /// <summary>Lets the legs keep step with a changed speed.</summary>
    public void SetAnimSpeed()
    {
        if (!animator || lastMovePoint == charData.movePoint)
            return;
        bool walks = charData.currentBaseAction is GameEnum.ActionLabel.Walk or GameEnum.ActionLabel.CrouchWalk or GameEnum.ActionLabel.Run
            or GameEnum.ActionLabel.CrouchRun or GameEnum.ActionLabel.Dash;
        if (!walks)
            animator.Set(AnimConst.m_AniBaseSpeed, 1);
        else if (charData.currentUpLayerAction != GameEnum.ActionLabel.UseItem)
            animator.Set(AnimConst.m_AniBaseSpeed, GetMovePart().movePoint / 10000f);
        lastMovePoint = charData.movePoint;
    }
}
