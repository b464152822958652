namespace LastCamp.Game.Objects;

public partial class Player
{
    const float FallenBelow = -100, LiftedTo = 300, MapMargin = 100;

    /// <summary>Logic frames between two looks whether a wall blocks the gun.</summary>
    public int ChkAimBlockedFrameCount = 5;

    int latchkAimFrameID;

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
        if (!battle || Info is not { } info)
            return;
        // In the air there is nothing to look for, and whoever lies downed can't do much.
        bool hasLanded = GetCurStateID() != GameEnum.CharState.Char_AirShip && !IsParachuting(charData);
        if (charData.serverDead == GameEnum.CharDeadState.Live && hasLanded)
            info.StillFrames++;
        if (!IsBattleRoyale)
            return;
        if (!charData.Is_AI && hasLanded)
            checkPlayerToAICmd();
        if (GameSettings.IsServerPort)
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

    bool Crouches => GetCurStateID() == GameEnum.CharState.Char_Crouch;

    /// <summary>Puts a player who fell through the world back above the map.</summary>
    public void onDepthGroundChk()
    {
        if (isUI_Show || !trans || trans.Position.Y > FallenBelow)
            return;
        V3 at = trans.Position;
        DebugLog.LogError("A fighter fell out of the map", charData.PvpId, at, $"dead: {IsDeadState()}, bot: {charData.Is_AI}");
        at.Y = LiftedTo;
        if (ExcelData.Map.TryGetValue(BattleData.Instance.SceneID, out ExcelData.MapItem? map) && map.Center.Length >= 2)
        {
            at.X = Inside(at.X, map.Center[0]);
            at.Z = Inside(at.Z, map.Center[1]);
        }
        trans.Position = at;

        static float Inside(float v, float center) => Math.Max(MapMargin, Math.Min(2 * center - MapMargin, v));
    }
}
