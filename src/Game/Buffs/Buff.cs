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

    bool ending;

    /// <summary>For whoever may end it after it has ended by itself.</summary>
    internal PoolRef<Buff> Ref => new(this);

    public bool isDebuff { get; set; }
    public List<BuffOneProp> m_Props => propList;
    public bool isFinished => isRecycleState || ending;
    public float liftTimes => liftTime;
    public float intervalTime => interval;
    public ExcelData.BuffItem? BufferData => buffData;

    /// <summary>
    /// The stack counts of all executions so far, added up. Behaviours whose amount grows with each execution multiply it by their step.
    /// </summary>
    internal int Growth { get; private set; }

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
