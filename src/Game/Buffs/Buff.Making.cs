namespace LastCamp.Game.Buffs;

// How a buff is made of its row.
public sealed partial class Buff
{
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
}
