/*
 * Moves a character on through time. Update runs once for each logic step and takes the state
 * machine, the parts and the recovery in a fixed order; LateUpdate then plays a slice of any
 * correction by the server, and Show lets the seconds of a picture pass for what is only seen.
 * Recovery works with frame stamps in charData: a gain is paid when enough time has passed since
 * its stamp, and the stamp is then set anew.
 */
namespace LastCamp.Game.Objects;

public partial class Character
{
    const int BattleSeconds = 30;
    const float WeakHeart = 0.3f;

    /// <summary>
    /// Time still to run and the whole time of a correction; nothing is played once correctionLeft
    /// is 0.
    /// </summary>
    float correctionLeft, correctionTime;
    /// <summary>
    /// The whole correction, from which each slice is reckoned, and the part not yet applied.
    /// </summary>
    V3 correction, correctionRest;

    public bool syncLeepIsJumping { get; private set; }

    public override void Update()
    {
        if (isRecycleState)
            return;
        doFindPath();
        ForgetGround();
        // Counted down before chkRecovery, which holds anger back until this is 0: a count of 1
        // reaches 0 here, and anger may grow in the same step.
        if (charData.UltimateSkillCloseFrame > 0)
            charData.UltimateSkillCloseFrame--;
        if (charData.ActiveSkillCloseFrame > 0)
            charData.ActiveSkillCloseFrame--;
        m_FSM?.Update();
        skillPart?.SynUpdate();
        MoveIfAny?.SynUpdate();
        buffPart?.SynUpdate();
        ravlenPart?.SynUpdate();
        BaseAniIfAny?.Update();
        aniUpPart?.Update();
        aniAddPart?.Update();
        chkRecovery();
        linkJudgePart?.SynUpdate();
        // Goals and landings come last: whoever arrives has done everything else of the frame on his way.
        MoveIfAny?.doCheckFrame();
    }

    public virtual void LateUpdate()
    {
        // Goes first, so that skills and links work from the corrected position.
        PlayCorrection();
        skillPart?.LateUpdate();
        linkJudgePart?.LateUpdate();
    }

    /// <summary>Lets the time of a picture pass for all that only shows.</summary>
    public virtual void Show(float seconds)
    {
        charData.doTweenJoyAngle(seconds);
        skillPart?.Show(seconds);
        linkJudgePart?.Show(seconds);
        ViewObjFaceToObj(seconds);
        // Without a running blink the method ends here, so whatever must happen in each picture
        // belongs above.
        if (hitColorT <= 0)
            return;
        hitColorT -= seconds;
        if (hitColorT <= 0)
            cancelHitBlink();
    }

    /// <summary>Turns the shown body; only players have one that turns by itself.</summary>
    public virtual void ViewObjFaceToObj(float seconds) { }

    /// <summary>Spreads a correction by the server over the next logic steps, or just one for a jumping character.</summary>
    public void SyncMoveDic(V3 dic, bool isJumping)
    {
        // A new correction replaces a running one, and what was left of that is not made up. With
        // a step of 0.05 and a gap of 4 it would take 0.2 seconds, or 0.05 for a jump.
        correctionLeft = correctionTime = GameSettings.Instance.fixDeltaTime * (isJumping ? 1 : NetSyncPart.UPDATE_FRAME_GAP);
        syncLeepIsJumping = isJumping;
        correction = correctionRest = dic;
        PlayCorrection();
    }

    /// <summary>Drops the running correction.</summary>
    public void SyncMoveTargetPoint(V3 targetPos)
    {
        // With nothing left to apply, the one step still on the clock adds zero to the position.
        correction = correctionRest = default;
        correctionLeft = correctionTime = GameSettings.Instance.fixDeltaTime;
    }

    /// <summary>Hit points, stamina and anger that come back by themselves.</summary>
    public virtual void chkRecovery()
    {
        ObjManager objects = ObjManager.Instance;
        // Each call of inBattleState sets the stamp anew, so the fight is over only when none has
        // come for BattleSeconds.
        if (charData.isInBattle && objects.GetTimeDiff(charData.inBattleStateFrame) >= BattleSeconds)
            charData.isInBattle = false;
        RecoverBreath(objects);
        // False only for a living character under 30 percent: with HpMax 100 that is 1 to 29 hit
        // points.
        if (isCamTarget())
            SoundManager.SetHeartbeatState(charData.HPCur <= 0 || charData.HPCur >= charData.HpMax * WeakHeart);
        RecoverStamina(objects);
        if (charData.UltimateSkillCloseFrame == 0 && !charData.isBeginNoCtrl && AngerGrows())
            RecoveryAnger();
    }

    public void RecoveryAnger()
    {
        ObjManager objects = ObjManager.Instance;
        // The stamp stands still while anger is full, so the first gain after spending some need
        // not wait.
        if (charData.AngerCur >= charData.AngerMax || objects.GetTimeDiff(charData.inAngerFrame) < 1)
            return;
        charData.inAngerFrame = ObjManager.CurrRenderFrameId;
        charData.AngerCur = Math.Min(charData.AngerCur + charData.AngerRecover, charData.AngerMax);
    }

    /// <summary>Notes a fight, and lets the character say so when its team hears it.</summary>
    public void inBattleState(in SynHurtInfo info, bool isHurt)
    {
        // Set on every call, even in a running fight, which prolongs it; the voice below comes
        // only when a fight begins.
        charData.lastAISeekPlayerFrame = charData.inBattleStateFrame = ObjManager.CurrRenderFrameId;
        if (charData.isInBattle)
            return;
        charData.isInBattle = true;
        if (GameSettings.IsServerPort || CameraManager.Instance is not { } cameras || !cameras.isTargetPlayerTeam(charData.camp))
            return;
        if (isHurt && (info.type == GameEnum.DamageType.PoisonCircle || charData.serverDead != GameEnum.CharDeadState.Live))
            return;
        SoundManager.PlayVoice(charData.charId, isHurt ? CharacterVoice.Attacked : CharacterVoice.FightWith, GetAudioGameObj());
    }

    void PlayCorrection()
    {
        if (correctionLeft <= 0)
            return;
        float slice = ObjManager.CurrentTweenDeltaTime;
        // The last slice takes what is left, so that the whole is exactly the correction.
        bool last = slice >= correctionLeft;
        // A correction of 1 over 0.2 seconds with slices of 0.08 gives 0.4, 0.4 and then the
        // remaining 0.2.
        V3 part = last ? correctionRest : correction * (slice / correctionTime);
        correctionRest -= part;
        correctionLeft = last ? 0 : correctionLeft - slice;
        // Added to the position rather than set, so that his own movement in the meantime is kept.
        nodeTrans.Position += part;
    }

    void RecoverBreath(ObjManager objects)
    {
        // Whoever is down gets no breath, and his end must still tell who brought him there.
        if (GetCurStateID() == GameEnum.CharState.Char_NearDeath)
            return;
        // First he must go unhurt for noBattleTime; then all who hurt him are forgotten, which
        // also ends their share in a later kill. Healing starts with a later call.
        if (!charData.isBreathingRecover)
        {
            if (objects.GetTimeDiff(charData.inHurtStateFrame) < charData.noBattleTime)
                return;
            charData.isBreathingRecover = true;
            charData.inBreathingFrame = ObjManager.CurrRenderFrameId;
            charData.HurtDic.Clear();
            charData.mostHurtMePvpId = -1;
            return;
        }
        // Asked only after the wounds are forgotten, so that this happens in the modes without
        // healing too.
        GameEnum.BattleModeType mode = GameSettings.Instance.modeType;
        int missing = charData.HpMax - charData.HPCur;
        if (mode is GameEnum.BattleModeType.BattleRoyale or GameEnum.BattleModeType.TeachMode
            || missing <= 0 || objects.GetTimeDiff(charData.inBreathingFrame) < 1)
            return;
        // Sounds only with the heal that fills him up: with 8 missing and 10 to come it plays,
        // with 12 missing it does not.
        if (charData.BreathingRecover >= missing && isCamTarget())
            SoundManager.PlayBattleCommonSound(CommonSoundType.CommonSoundType_Breathe, GetAudioGameObj());
        charData.inBreathingFrame = ObjManager.CurrRenderFrameId;
        charData.Heal(charData.BreathingRecover);
    }

    void RecoverStamina(ObjManager objects)
    {
        if (charData.StaminaCur >= charData.StaminaMax)
            return;
        if (charData.isCostStaminaAction && !charData.isDashing)
        {
            // Pushes the stamp along during the effort, so that the wait starts when it ends.
            // Dashing does not hold recovery back.
            charData.inStaminaFrame = ObjManager.CurrRenderFrameId;
            return;
        }
        if (objects.GetTimeDiff(charData.inStaminaFrame) < 1)
            return;
        charData.inStaminaFrame = ObjManager.CurrRenderFrameId;
        // The buff counts in ten-thousandths: 2500 with a StaminaRecover of 10 gives 1.25 * 10 =
        // 12.5, rounded up to 13.
        int more = (int)MathF.Ceiling((charData.PowerRecoverRateBuff / 10000f + 1) * charData.StaminaRecover);
        charData.StaminaCur = Math.Min(charData.StaminaCur + more, charData.StaminaMax);
    }

    bool AngerGrows()
    {
        GameEnum.BattleModeType mode = GameSettings.Instance.modeType;
        if (mode == GameEnum.BattleModeType.TeachMode)
            return false;
        if (mode != GameEnum.BattleModeType.BattleRoyale)
            return true;
        // In Battle Royale anger grows on the airship only once jumping is allowed, and elsewhere
        // only in the Battle phase; a missing manager means no.
        return GetCurStateID() == GameEnum.CharState.Char_AirShip
            ? ParachutingManager.Instance is { Parachutable: true }
            : BattleManager.Instance?.BattlePhase == BattlePhase.Battle;
    }
}
