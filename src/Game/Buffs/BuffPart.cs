namespace LastCamp.Game.Buffs;

/// <summary>The buffs of one character. All that changes a character for a while comes through here.</summary>
[AutoRegistLua]
public sealed class BuffPart
{
    /// <summary>How many buffs may add one another in a row: more is a circle in the table.</summary>
    const int Deepest = 16;

    Character? holder;
    int depth;

    /// <summary>In order of addition. One that has ended stays until the end of the logic frame.</summary>
    public readonly List<Buff> BuffQueue = [];

    public void Init(Character chars) => holder = chars;

    public Character? getCharacter() => holder;

    /// <summary>
    /// Adds a buff, or renews the one that is there. A caster of 0 is the holder itself. Null for a buff that works at once and is over.
    /// </summary>
    public Buff? addBuff(int buffId, int casterPvpId, int casterItemID)
    {
        if (holder is null || !ExcelData.Buff.ContainsKey(buffId))
        {
            DebugLog.LogError("addBuff err buffId", buffId);
            return null;
        }
        if (depth >= Deepest)
        {
            DebugLog.LogError("addBuff buffs add each other without end", buffId);
            return null;
        }
        depth++;
        try
        {
            return Add(buffId, casterPvpId, casterItemID);
        }
        finally
        {
            depth--;
        }
    }

    public Buff? getBuffByBuffId(int buffId)
    {
        foreach (Buff buff in BuffQueue)
        {
            if (!buff.isFinished && buff.buffData!.BuffId == buffId)
                return buff;
        }
        return null;
    }

    public bool chkHasBuff(int buffId) => getBuffByBuffId(buffId) is not null;

    public void removeBuff(int buffId) => getBuffByBuffId(buffId)?.Finish();

    public void removeBuff(Buff buff) => BuffQueue.Remove(buff);

    /// <summary>Ends all buffs with a behaviour of this kind, but the one that is spared.</summary>
    public void ClearAllSamePropBuff(int buffPropType, Buff? except)
    {
        for (int i = BuffQueue.Count - 1; i >= 0; i--)
        {
            if (i < BuffQueue.Count && BuffQueue[i] != except && BuffQueue[i].hasPropById(buffPropType))
                BuffQueue[i].Finish();
        }
    }

    /// <summary>Ends all that does the holder good; debuffs stay.</summary>
    public void ClearBuff()
    {
        for (int i = BuffQueue.Count - 1; i >= 0; i--)
        {
            if (i < BuffQueue.Count && !BuffQueue[i].isDebuff)
                BuffQueue[i].Finish();
        }
    }

    public void cancelALL()
    {
        // What a buff undoes may end others, or the holder with all of them.
        for (int i = BuffQueue.Count - 1; i >= 0; i--)
        {
            if (i < BuffQueue.Count)
                BuffQueue[i].Finish();
        }
        BuffQueue.Clear();
    }

    /// <summary>One logic frame. A buff that another adds meanwhile takes part.</summary>
    public void SynUpdate()
    {
        for (int i = 0; i < BuffQueue.Count; i++)
            BuffQueue[i].Update();
    }

    /// <summary>Notes all buffs for a snapshot.</summary>
    public void initRePlayBuffData(RepeatedField<RePlayBuffDataInfo> list)
    {
        foreach (Buff buff in BuffQueue)
        {
            if (!buff.isFinished)
                list.Add(buff.Note());
        }
    }

    /// <summary>Replaces all buffs by those of a snapshot.</summary>
    public void SetRePlayBuffData(RepeatedField<RePlayBuffDataInfo> list)
    {
        cancelALL();
        foreach (RePlayBuffDataInfo record in list)
            addBuff(record.BuffDataId, record.CasterPvpId, 0)?.Restore(record);
    }

    public void Reset() => cancelALL();

    public void Release()
    {
        cancelALL();
        holder = null;
    }

    Buff? Add(int buffId, int casterPvpId, int casterItemID)
    {
        if (getBuffByBuffId(buffId) is { } present)
        {
            present.reSetLiftTime(present.maxLiftTime);
            return present;
        }
        if (Buff.Create(buffId) is not { } buff)
            return null;
        buff.casterItemID = casterItemID;
        buff.casterPvpId = casterPvpId == 0 ? holder!.charData.PvpId : casterPvpId;
        buff.init(this);
        if (buff.execute())
        {
            BuffQueue.Add(buff);
            return buff;
        }
        buff.Finish();
        return null;
    }
}
