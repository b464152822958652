namespace LastCamp.Game.Buffs;

/// <summary>What the Ravlen rules of today and of earlier seasons share: a player's buffs, each from a Ravlen skill.</summary>
public abstract class RavlenBuffs
{
    public const int exclusiveWeaponBuffId = 9999999;

    /// <summary>How the HUD is told that a buff is at work, for as long as it is or only once.</summary>
    public const int KeepingUIEffectId = 42;
    public const int SingleUIEffectId = 43;

    public Player? _char;
    public readonly OrderedDictionary<int, Buff> m_BuffRavlenIDDic = [];
    public float useStoneCostTime = 8;
    public float currentUseTime;
    public GameEnum.RavlenStoneUseState stroneState;
    public int totalCount; // the scripts count here
    public int lastTotalCount;
    public int buffAddHpValue = 10;
    public int buffAddAtkValue = 500;

    public Player? m_Owner => _char;

    /// <summary>Hit points on top of the character's own.</summary>
    public int GetAddHpMax() => totalCount * buffAddHpValue;

    /// <summary>Makes a buff for the owner without running it.</summary>
    public Buff? AddBuff(int buffId, int casterPvpId) => Buff.CreateFor(_char, buffId, casterPvpId);

    public abstract void ClearBuff();

    public void Release()
    {
        ClearBuff();
        _char = null;
    }

    /// <summary>Starts the buff of a Ravlen skill; null when it can't be made or is over at once.</summary>
    protected Buff? Start(int ravlenId, int casterPvpId, int curAddCount)
    {
        if (!ExcelData.RavlenSkill.TryGetValue(ravlenId, out ExcelData.RavlenSkillItem? row) || AddBuff(row.BuffId, casterPvpId) is not { } buff)
        {
            DebugLog.LogError("AddRavlenBuffById err ravlenId", ravlenId, row?.BuffId);
            return null;
        }
        buff.curAddCount = curAddCount;
        buff.ravlenID = ravlenId;
        if (!buff.execute())
        {
            buff.Finish();
            return null;
        }
        m_BuffRavlenIDDic[ravlenId] = buff;
        return buff;
    }
}
