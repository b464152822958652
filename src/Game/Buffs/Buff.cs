namespace LastCamp.Game.Buffs;

/// <summary>
/// A change to a character for a while, such as speed, a shield or a mark. Its row names up to four behaviours; the buff runs them,
/// counts their life down, and sees that they undo what they did.
/// </summary>
[AutoRegistLua]
[KeptAs<RePlayBuffDataInfo>(ByHand = "buffDataId")]
public sealed partial class Buff : PoolObj
{
    // Speed and invulnerability: what control resistance shortens, with buffs that have no second behaviour.
    const int LastShortened = 2;

    public Character? character;
    public int casterPvpId;

    /// <summary>The holder's part; none for the buffs of Ravlen slots.</summary>
    public BuffPart? buffPart;

    public ExcelData.BuffItem? buffData;
    public float liftTime; // seconds left
    public float maxLiftTime;
    public int addMax;
    public int curAddCount; // how often it is stacked; 0 for a row that does not stack
    public float interval;
    public float interTime;

    // Notes of the behaviours. Snapshots carry them.
    public int intValue;
    public int intValue2;

    public readonly List<IJudge> overJudgeList = [];
    public readonly List<BuffOneProp> propList = [];
    public int casterItemID;
    public int ravlenID;
    public int L_index; // for the scripts

    PoolRef<EffectBase> shown, onScreen;
    PoolRef<Linker_PosRotate> follows;
    bool ending;

    /// <summary>For whoever may end it after it has ended by itself.</summary>
    internal PoolRef<Buff> Ref => new(this);

    public bool isDebuff { get; set; }
    public EffectBase? effect => shown.Item;
    public EffectBase? uiEffect => onScreen.Item;
    public List<BuffOneProp> m_Props => propList;
    public bool isFinished => isRecycleState || ending;
    public float liftTimes => liftTime;
    public float intervalTime => interval;
    public ExcelData.BuffItem? BufferData => buffData;

    /// <summary>
    /// The stack counts of all executions so far, added up. Behaviours whose amount grows with each execution multiply it by their step.
    /// </summary>
    internal int Growth { get; private set; }

    /// <summary>Makes a buff for a character without running it. Without another caster he has cast it himself.</summary>
    internal static Buff? CreateFor(Character? owner, int buffId, int casterPvpId)
    {
        if (owner is null || !ExcelData.Buff.ContainsKey(buffId) || Create(buffId) is not { } buff)
        {
            DebugLog.LogError("addBuff err buffId", buffId);
            return null;
        }
        buff.casterPvpId = casterPvpId == 0 ? owner.charData.PvpId : casterPvpId;
        buff.init(owner);
        return buff;
    }

    /// <summary>Takes a buff out of its pool, ready to be bound to a character; null for an unknown id.</summary>
    public static Buff? Create(int buffId)
    {
        if (!ExcelData.Buff.TryGetValue(buffId, out ExcelData.BuffItem? row))
        {
            DebugLog.LogError("ExcelData buffId ERR", buffId);
            return null;
        }
        Buff buff = BattlePool.get<Buff>(BuffPoolNames.Of(buffId));
        if (buff.buffData is null)
            buff.initData(buffId);
        else
            buff.StartBehavioursAnew();
        buff.liftTime = buff.maxLiftTime = row.LiftTime / 1000f;
        buff.ravlenID = buff.L_index = 0;
        buff.addMax = row.BuffAddMax;
        buff.curAddCount = row.BuffAddMax > 1 ? 1 : 0;
        return buff;
    }

    /// <summary>Makes the behaviour of a kind. Other numbers than those of <see cref="GameEnum.BuffPropType"/> do nothing.</summary>
    public static BuffOneProp CreateOneProp(int buffPropType, Buff buff, int[] value1, int[] value2)
    {
        BuffOneProp made = BuffKinds.Make(buffPropType);
        made.init(buff, buffPropType, value1, value2);
        return made;
    }

    /// <summary>Binds a new buff to its row.</summary>
    public void initData(int buffId)
    {
        buffData = ExcelData.Buff[buffId];
        isDebuff = buffData.IsDeBuff;
        createOneProp(buffData.Type1, buffData.Value1_1, buffData.Value1_2);
        createOneProp(buffData.Type2, buffData.Value2_1, buffData.Value2_2);
        createOneProp(buffData.Type3, buffData.Value3_1, buffData.Value3_2);
        createOneProp(buffData.Type4, buffData.Value4_1, buffData.Value4_2);
    }

    public void createOneProp(int buffPropType, int[] value1, int[] value2)
    {
        if (buffPropType == 0)
            return;
        if (BuffKinds.FaultOf(buffData!.BuffId, buffPropType, value1, value2) is not { } fault)
        {
            propList.Add(CreateOneProp(buffPropType, this, value1, value2));
            return;
        }
        DebugLog.LogError("Buff", buffData.BuffId, fault);
        var idle = new BuffOneProp();
        idle.init(this, buffPropType, value1, value2);
        propList.Add(idle);
    }

    public void init(BuffPart buffPart)
    {
        this.buffPart = buffPart;
        init(buffPart.getCharacter()!);
    }

    /// <summary>Binds the buff to its holder. Its caster must be known by now.</summary>
    public void init(Character character)
    {
        ExcelData.BuffItem row = buffData!;
        this.character = character;
        liftTime = isDebuff ? getCtrlTime(maxLiftTime) : maxLiftTime;
        interTime = 0;
        interval = row.Interval / 1000f;
        if (casterPvpId == 0 || (!row.ChkCasterDead && row.ChkCasterDic <= 0) || ObjManager.Instance.GetCharacterByPvpId(casterPvpId) is not { } caster)
            return;
        if (row.ChkCasterDead)
            overJudgeList.Add(BattlePool.get<JudgeCharacterDead>(nameof(JudgeCharacterDead)).initData(caster));
        if (row.ChkCasterDic > 0)
            overJudgeList.Add(BattlePool.get<JudgeCharacterOutDic>(nameof(JudgeCharacterOutDic)).initData(character, caster, row.ChkCasterDic));
    }

    /// <summary>The life of a debuff after the holder's resistance.</summary>
    public float getCtrlTime(float lTime) =>
        buffData!.Type1 > LastShortened && buffData.Type2 > LastShortened ? lTime : lTime * (1 - character!.charData.ImmuneCtrlPer / 10000f);

    /// <summary>Runs the behaviours; false for a buff without a life, which the caller then ends.</summary>
    public bool execute()
    {
        Growth += curAddCount;
        buffEffect();
        buffSound();
        for (int i = 0; i < propList.Count; i++)
            propList[i].onExecute();
        if (interval != 0)
            onInterval();
        return liftTime != 0;
    }

    /// <summary>The same buff again: it starts over with a full life, and stronger if it stacks.</summary>
    public void reSetLiftTime(float lTime)
    {
        liftTime = isDebuff ? getCtrlTime(lTime) : lTime;
        clearBuff(buffData!.NeedResetEffect, true);
        if (addMax > 1)
            curAddCount = Math.Clamp(curAddCount + 1, 1, addMax);
        execute();
    }

    /// <summary>Undoes what the behaviours did.</summary>
    public void clearBuff(bool needResetEffect, bool reSetLiftTimeClear)
    {
        if (needResetEffect)
            clearbuffEffect();
        if (isRecycleState)
            return;
        for (int i = 0; i < propList.Count; i++)
            propList[i].onClearBuff(reSetLiftTimeClear);
    }

    /// <summary>One logic frame.</summary>
    public void Update()
    {
        if (isFinished)
            return;
        if (character is null || character.IsDeadState())
        {
            Finish();
            return;
        }
        float step = GameSettings.Instance.fixDeltaTime;
        liftTime -= step;
        if (doOverJudge())
            return;
        onPropUpdate();
        if (isFinished)
            return;
        if (liftTime <= 0)
        {
            Finish();
            return;
        }
        if (interval == 0)
            return;
        interTime += step;
        if (interTime < interval)
            return;
        interTime -= interval;
        onInterval();
    }

    /// <summary>Ends the buff at once. It leaves its holder's list at the end of the logic frame.</summary>
    public void Finish()
    {
        if (isFinished)
            return;
        // What a behaviour undoes may end this buff again, or ask for a new one of its kind.
        ending = true;
        ravlenID = 0;
        liftTime = 0;
        clearBuff(true, false);
        recycleSelf();
    }

    public void SetLiftTime(float time) => liftTime = time;

    public bool hasPropById(int buffPropType)
    {
        foreach (BuffOneProp prop in propList)
        {
            if (prop.buffPropType == buffPropType)
                return true;
        }
        return false;
    }

    /// <summary>Asks the conditions for living on; true when one has ended the buff.</summary>
    public bool doOverJudge()
    {
        for (int i = 0; i < overJudgeList.Count; i++)
        {
            IJudge judge = overJudgeList[i];
            if (judge.judge())
                continue;
            overJudgeList.RemoveAt(i);
            judge.dispose();
            Finish();
            return true;
        }
        return false;
    }

    public void onPropUpdate()
    {
        for (int i = 0; i < propList.Count && !isFinished; i++)
            propList[i].onUpdate();
    }

    public void onInterval()
    {
        for (int i = 0; i < propList.Count && !isFinished; i++)
            propList[i].onInterval();
    }

    /// <summary>Shows the effect on the holder, and the one on the screen of who plays or watches it.</summary>
    public void buffEffect()
    {
        if (GameSettings.IsServerPort || buffData is not { } row || character is not { } holder)
            return;
        if (row.EffectId != 0 && effect is null)
        {
            EffectBase made = ObjManager.Instance.CreatEffectById(row.EffectId, null, GameEnum.EffectType.Effect, true);
            Linker_PosRotate linker = BattlePool.get<Linker_PosRotate>(nameof(Linker_PosRotate)).initData(made, holder);
            holder.GetLinkJudgePart().addLinker(linker);
            made.checkInView();
            shown = new PoolRef<EffectBase>(made);
            follows = new PoolRef<Linker_PosRotate>(linker);
        }
        if (uiEffect is null && BodyEffects.ShowOnScreen(holder, row.UIEffectId) is { } screen && !screen.hasAutoDeadTime())
            onScreen = new PoolRef<EffectBase>(screen);
    }

    public void buffSound()
    {
        if (buffData is { SoundId: not 0 } row)
            SoundManager.PlaySound(row.SoundId, character?.GetAudioGameObj(), true);
    }

    public void clearbuffEffect()
    {
        follows.Item?.dispose();
        effect?.recycleSelfImm();
        uiEffect?.recycleSelfImm();
        follows = default;
        shown = onScreen = default;
    }

    /// <summary>Drops the conditions for living on; with <paramref name="setNull"/> for good.</summary>
    public void judgeClear(bool setNull)
    {
        foreach (IJudge judge in overJudgeList)
            judge.dispose();
        overJudgeList.Clear();
        if (setNull)
            overJudgeList.TrimExcess();
    }

    public override void onGet()
    {
        isRecycledInLaterUpdate = true;
        ending = false;
        intValue = intValue2 = Growth = casterItemID = 0;
    }

    public override void onRecycle()
    {
        judgeClear(false);
        foreach (BuffOneProp prop in propList)
            prop.Recycle();
        if (buffPart is not null)
            buffPart.removeBuff(this);
        else if (character is { } holder && holder.hasRavlenPart())
            holder.GetRavlenPart().Forget(this);
        clearbuffEffect();
        buffPart = null;
        character = null;
    }

    public override void onRelease()
    {
        judgeClear(true);
        clearbuffEffect();
        foreach (BuffOneProp prop in propList)
            prop.Release();
        propList.Clear();
        buffPart = null;
        character = null;
        buffData = null;
    }

    internal RePlayBuffDataInfo Note()
    {
        var record = new RePlayBuffDataInfo { BuffDataId = buffData!.BuffId };
        Save(record);
        return record;
    }

    /// <summary>Takes over what a snapshot says about a buff that was just added.</summary>
    internal void Restore(RePlayBuffDataInfo record)
    {
        Load(record);
        foreach (BuffOneProp prop in propList)
            prop.onRestore();
    }

    void StartBehavioursAnew()
    {
        foreach (BuffOneProp prop in propList)
            prop.init(prop.Value1, prop.Value2);
    }
}
