namespace LastCamp.Game.Buffs;

/// <summary>
/// A skill that its player uses by a button: it costs anger, stamina or a charge, starts an action, works for its duration and then cools
/// down.
/// </summary>
[AutoRegistLua]
public class Skill : SkillTime, IWeight, ISkill
{
    /// <summary>Skills of this case pay when they have been carried out, and cost nothing when they are broken off.</summary>
    const int PaysAtFinish = 2;

    const float LinkedExtra = 0.1f;
    const float VoiceReach = 50;
    const float HookPatience = 1;

    /// <summary>
    /// Seconds; the longest gap of a network that a battle bears. A skill that was heard of late cools down late, too, though it is ready on its player's device.
    /// </summary>
    const float LongestGap = 5;

    float hookGone;
    int? usedAt;

    public Character? character;
    public ExcelData.SkillItem? skillitem;
    public GameEnum.SkillType type;
    public int SkillCostTotal; // charges at most; below 1 the skill needs none
    public int SkillCostCount;
    public float SkillCostCreatTime; // seconds for one charge
    public float SkillCostCurrentCreatTime;
    public string actionLabel = "";

    public Skill(Character character, int skillId) => Begin(character, skillId);

    /// <summary>Starts anew, perhaps as another skill: whoever comes back needs no new one.</summary>
    public void Begin(Character character, int skillId)
    {
        this.character = character;
        this.skillId = 0;
        skillitem = null;
        Reset();
        hookGone = SkillCostCurrentCreatTime = 0;
        usedAt = null;
        weight = 1;
        if (!ExcelData.Skill.TryGetValue(skillId, out ExcelData.SkillItem? row))
        {
            DebugLog.LogError("Skillinit skillId err", skillId);
            return;
        }
        skillitem = row;
        this.skillId = skillId;
        type = (GameEnum.SkillType)row.SkillType;
        maxTime = row.SkillCD / 1000f;
        SkillCostCount = SkillCostTotal = row.CostSkillTotal;
        SkillCostCreatTime = row.CostSkillCreateTime / 1000f;
        actionLabel = string.IsNullOrEmpty(row.ActionLabel) ? "skill_" + skillId : row.ActionLabel;
    }

    public int weight { get; set; } = 1;
    public bool isDead => character is null;

    /// <summary>
    /// Only the device of whoever presses the key can say to the frame when he may. What is left of the old time here is added to the new one, so nobody
    /// uses a skill more often than others.
    /// </summary>
    float Tolerance => IsTold ? LongestGap : 0;

    /// <summary>His own device, which has begun it already, tells that somebody uses it.</summary>
    bool IsTold => GameSettings.isMultiplayer && character!.charData is { Is_AI: false, isMyPlayer: false };

    internal bool HasJustBegun => usedAt == ObjManager.CurrRenderFrameId;

    bool PaysLater => skillitem is { SkillCaseType: PaysAtFinish };

    public ExcelData.SkillItem? SkillItem() => skillitem;
    public GameEnum.SkillType getType() => type;
    public string SkillActionLabel() => actionLabel;

    public virtual bool chkCanUseSKill() =>
        character is { charData: { } data } && skillitem is { } row && liftTime <= Tolerance && !isActiving && CanPay(data, row)
        && (row.CostSkillTotal < 1 || SkillCostCount > 0 || (SkillCostCount == 0 && SkillCostCreatTime - SkillCostCurrentCreatTime <= Tolerance));

    public virtual bool UseSkill()
    {
        if (!chkCanUseSKill() || character is not { charData: { } data } owner || skillitem is not { } row)
            return false;
        SkillPart skills = owner.GetSkillPart();
        // After a blow his hands may still take another weapon here, which they had done there, or never did.
        if (!skills.chkCancelLvActionSkill(actionLabel) && !(IsTold && data.currentUpLayerAction == GameEnum.ActionLabel.ChangeWeapon))
            return false;

        usedAt = ObjManager.CurrRenderFrameId;
        if (!PaysLater)
            useSkillCost();
        StartCooldown(data, row, skills);
        CloseFor(row, data, owner);
        BattleData.Instance.GetPlayerByPvpId(data.PvpId)?.AddUseSkill(row.SkillId);
        skills.doActionSkillByLabel(actionLabel, 0, false, default, row.SkillId, row.CostStamina < 0);

        isActiving = row.SKillDuration >= 1;
        isCDing = !isActiving;
        if (isActiving)
            activeLiftTime = SKillDuration();
        return true;
    }

    /// <summary>Pays, or gains, what the skill is worth.</summary>
    public void useSkillCost()
    {
        if (skillitem is not { } row)
            return;
        if (row.AngerNum < 0)
            subAnger();
        else if (row.AngerNum > 0)
            addAnger();
        if (row.CostStamina < 0)
            subStamina();
        else if (row.CostStamina > 0)
            addStamina();
        if (row.CostSkillTotal >= 1)
            SkillCostCount--;
        onSkillCost();
    }

    public override void onUpdate()
    {
        float step = GameSettings.Instance.fixDeltaTime;
        if (SkillCostTotal > 0 && SkillCostCount < SkillCostTotal)
            GainCharge(step);
        if (isActiving && PaysLater)
            WatchHook(step);
        else
            base.onUpdate();
    }

    public override void OnCDingFinish()
    {
        if (SkillCostTotal < 1)
            onSkillReadly();
        finish();
    }

    /// <summary>Ends the working time at once; the skill starts to cool down.</summary>
    public void UseSkillFInish()
    {
        activeLiftTime = 0;
        isCDing = true;
        isActiving = false;
        OpenAgain();
    }

    /// <summary>A skill that pays later has been carried out.</summary>
    public void Type2UseSkillFInish()
    {
        if (!PaysLater)
            return;
        useSkillCost();
        UseSkillFInish();
    }

    /// <summary>A skill that pays later has been broken off: it is ready again.</summary>
    public void Type2CancelUseSkill()
    {
        if (!PaysLater)
            return;
        activeLiftTime = liftTime = 0;
        isActiving = false;
        OpenAgain();
    }

    /// <summary>Seconds until it can be used again, or until it has all its charges.</summary>
    internal float Wait
    {
        get => SkillCostTotal > 0 ? (SkillCostTotal - SkillCostCount) * SkillCostCreatTime - SkillCostCurrentCreatTime : liftTime;
        private set
        {
            Reset();
            if (SkillCostTotal > 0)
            {
                // The battle may have lent him one.
                SkillCostCount = Math.Clamp(SkillCostTotal - (int)MathF.Ceiling(value / SkillCostCreatTime), 0, SkillCostTotal);
                SkillCostCurrentCreatTime = (SkillCostTotal - SkillCostCount) * SkillCostCreatTime - value;
            }
            else
            {
                (liftTime, isCDing) = (value, value > 0);
            }
        }
    }

    /// <summary>It never began for the battle, where it has to wait for so many seconds. What its player has used since, the battle doesn't know yet.</summary>
    internal void GiveBack(float wait, int heard)
    {
        if (PaysLater || usedAt > heard)
            return;
        Wait = wait;
        OpenAgain();
    }

    public bool isCanCancelSkill() => PaysLater;

    public void beginCD(float beginTime) => liftTime = maxTime = beginTime;

    public float SKillDuration() => (skillitem?.SKillDuration ?? 0) / 1000f;
    public bool chkDic(float distance) => skillitem is { } row && distance <= row.SkillDistance;
    public bool chkNoStameina() => skillitem is { CostStamina: < 0 } row && character is { charData: { } data } && data.StaminaCur < -row.CostStamina;

    public void addAnger()
    {
        CharData data = character!.charData;
        if (data.AngerCur < data.AngerMax)
            data.AngerCur = Math.Clamp(data.AngerCur + skillitem!.AngerNum, 0, data.AngerMax);
    }

    public void subAnger()
    {
        CharData data = character!.charData;
        data.AngerCur = Math.Max(data.AngerCur + skillitem!.AngerNum, 0);
    }

    public void addStamina()
    {
        CharData data = character!.charData;
        data.StaminaCur = Math.Clamp(data.StaminaCur + skillitem!.CostStamina, 0, data.StaminaMax);
    }

    public void subStamina()
    {
        CharData data = character!.charData;
        data.StaminaCur = Math.Max(data.StaminaCur + skillitem!.CostStamina, 0);
    }

    /// <summary>The character says that its skill is ready, to its own team.</summary>
    public virtual void onSkillReadly()
    {
        if (type != GameEnum.SkillType.ActiveSkill || GameSettings.IsServerPort || character is not { charData: { } data } owner
            || CameraManager.Instance is not { mainCameraTrans: { } eye } cameras || !cameras.isTargetPlayerTeam(data.camp))
            return;
        if (owner.getDic(eye.Position, 0, true, true) <= VoiceReach)
            SoundManager.PlayVoice(data.charId, CharacterVoice.UltimateSkill_Ready, owner.GetAudioGameObj());
    }

    public virtual void onSkillCost() { }
    public virtual void finish() { }
    public virtual void onPassiveSkillExecute() { }

    public virtual void Release()
    {
        character = null;
        skillitem = null;
    }

    static bool CanPay(CharData data, ExcelData.SkillItem row) =>
        (row.AngerNum >= 0 || data.AngerCur >= -row.AngerNum) && (row.CostStamina >= 0 || data.StaminaCur >= -row.CostStamina);

    void StartCooldown(CharData data, ExcelData.SkillItem row, SkillPart skills)
    {
        float slowness = 1 - (data.skillSpeed - 1);
        maxTime = row.SkillCD / 1000f * slowness;
        liftTime = Math.Max(0, liftTime) + maxTime;
        if (!row.UseLinkCD || row.LinkCD <= 0)
            return;
        float linked = row.LinkCD / 1000f * slowness;
        if (linked > liftTime)
            liftTime = linked + LinkedExtra;
        skills.setLinkCD(linked);
    }

    /// <summary>Notes for how long the skill works, and tells the HUD.</summary>
    void CloseFor(ExcelData.SkillItem row, CharData data, Character owner)
    {
        if (row.SKillDuration < 1 || type is not (GameEnum.SkillType.ActiveSkill or GameEnum.SkillType.UltimateSkill))
            return;
        int frames = (int)MathF.Ceiling(row.SKillDuration / 1000f * GameSettings.Instance.FixFrameRate);
        bool ultimate = type == GameEnum.SkillType.UltimateSkill;
        if (ultimate)
            data.UltimateSkillCloseFrame = frames;
        else
            data.ActiveSkillCloseFrame = frames;
        if (owner.isCamTarget())
            EventCenter.sendForLua(ultimate ? SystemEvent.ON_UsingUltimateSkill : SystemEvent.ON_UsingActiveSkill);
    }

    /// <summary>Who was thrown off his feet before the hook was in his hand gets the skill back.</summary>
    void WatchHook(float step)
    {
        if (character is not Player { charData: { isGrapplingSkill: true } data } player
            || data.currentUpLayerAction == GameEnum.ActionLabel.UseGrapple || data.currentBaseAction == GameEnum.ActionLabel.Grappling)
        {
            hookGone = 0;
            return;
        }
        hookGone += step;
        if (hookGone > HookPatience)
            player.GrapplingFailed();
    }

    void GainCharge(float step)
    {
        SkillCostCurrentCreatTime += step;
        if (SkillCostCurrentCreatTime < SkillCostCreatTime)
            return;
        SkillCostCurrentCreatTime = 0;
        SkillCostCount++;
        onSkillReadly();
    }

    void OpenAgain()
    {
        if (character is { charData: { } data })
            data.ActiveSkillCloseFrame = 0;
    }
}
