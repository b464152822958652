namespace LastCamp.Game.Buffs;

/// <summary>
/// What a player's anger brings during a match: four buffs that start one by one as it rises, and at last the ultimate skill. It also uses
/// up the Ravlen stones in the bag, which raise the anger.
/// </summary>
[AutoRegistLua]
public sealed class RavlenPart : RavlenBuffs
{
    const int WeaponGroup = 6;
    const int AngerPerSlot = 2500;
    const int CompletionSound = 79, CompletionEffect = 8009;

    /// <summary>The slots, some of them empty.</summary>
    public readonly List<Buff?> m_BuffList = [null, null, null, null];
    public bool rechkCount;
    public bool needEffect;

    public List<Buff?> GetBuffs => m_BuffList;

    public void Init(Character chars)
    {
        _char = chars as Player;
        Reset();
    }

    /// <summary>One logic frame.</summary>
    public void SynUpdate()
    {
        if (_char is not { } owner)
            return;
        if (stroneState == GameEnum.RavlenStoneUseState.Using)
            currentUseTime = Math.Max(0, currentUseTime - ObjManager.CurrentTweenDeltaTime);
        UseStones(owner);
        RavlenBuffChk();
        for (int i = 0; i < m_BuffList.Count; i++)
            m_BuffList[i]?.Update();
    }

    /// <summary>Starts the buffs that the anger now reaches.</summary>
    public void RavlenBuffChk()
    {
        rechkCount = needEffect = false;
        if (_char is not { charData: { } data } owner || data.AngerCur < 1 || owner.IsDeadState())
            return;
        Fill(owner, 0, data.ravlenWeaponBuffId);
        Fill(owner, 1, data.ravlenBuffId1);
        Fill(owner, 2, data.ravlenBuffId2);
        Fill(owner, 3, data.ravlenBuffId3);
        if (data.AngerCur >= 3 * AngerPerSlot && data.AngerCur >= data.AngerMax && data.UltimateSkillId != 0 && owner.GetSkillPart().UltimateSkill is null)
            UnlockUltimate(owner);
        if (!rechkCount || !needEffect)
            return;
        SoundManager.Play(CompletionSound);
        BodyEffects.Hang(owner, CompletionEffect, null);
    }

    /// <summary>Starts the buff of a Ravlen skill; null when it can't be made or is over at once.</summary>
    public Buff? AddRavlenBuffById(int ravlenId, int casterPvpId, int curAddCount)
    {
        RemoveRavlenBuffById(ravlenId);
        return Start(ravlenId, casterPvpId, curAddCount);
    }

    public void RemoveRavlenBuffById(int ravlenId)
    {
        if (!m_BuffRavlenIDDic.TryGetValue(ravlenId, out Buff? buff))
            return;
        Forget(buff);
        buff.Finish();
    }

    /// <summary>Empties the slot of a buff that goes back to its pool: it may come out again as somebody else's.</summary>
    internal void Forget(Buff ended)
    {
        int slot = m_BuffList.IndexOf(ended);
        if (slot >= 0)
            m_BuffList[slot] = null;
        for (int i = m_BuffRavlenIDDic.Count - 1; i >= 0; i--)
        {
            if (m_BuffRavlenIDDic.GetAt(i).Value == ended)
                m_BuffRavlenIDDic.RemoveAt(i);
        }
    }

    /// <summary>Takes the skills that the player's record brings.</summary>
    public void InitPlayerRavlenSkill()
    {
        if (_char is not { charData: { } data } || BattleData.Instance.GetPlayerByPvpId(data.PvpId) is not { ravlenSkills: { Count: > 4 } chosen })
            return;
        data.UltimateSkillId = ExcelData.Skill.ContainsKey(chosen[0]) || ExcelData.PassiveSkill.ContainsKey(chosen[0]) ? chosen[0] : 0;
        data.ravlenBuffId1 = CheckSkillMode(chosen[1], false);
        data.ravlenBuffId2 = CheckSkillMode(chosen[2], false);
        data.ravlenBuffId3 = CheckSkillMode(chosen[3], false);
        data.ravlenWeaponBuffId = CheckSkillMode(chosen[4], true);
    }

    /// <summary>The id, if it belongs into such a slot and may be used in this mode; else 0.</summary>
    public int CheckSkillMode(int skillId, bool isWeaponBuff)
    {
        if (skillId == 0 || !ExcelData.RavlenSkill.TryGetValue(skillId, out ExcelData.RavlenSkillItem? row))
            return 0;
        if (row.GroupType == WeaponGroup != isWeaponBuff)
        {
            DebugLog.LogError("CheckSkillMode", skillId, isWeaponBuff, row.GroupType);
            return 0;
        }
        bool usable = GameSettings.Instance.modeType switch
        {
            GameEnum.BattleModeType.TrainingMode => true,
            GameEnum.BattleModeType.BattleRoyale => row.IsBattleRoyaleMode,
            GameEnum.BattleModeType.TeamMode => row.IsTeamMode,
            _ => false,
        };
        return usable ? skillId : 0;
    }

    public bool CanUnlockRavlenItem() => _char is { charData: { } data } && data.AngerCur >= data.AngerMax;

    public void ResfreshRavlenSkill()
    {
        if (_char is not { charData: { } data } owner)
            return;
        data.UnLockRavlenSkill = CanUnlockRavlenItem();
        if (data.UnLockRavlenSkill)
            owner.GetSkillPart().ResetUltimateSkill();
    }

    /// <summary>Takes all Ravlen buffs and the ultimate skill away.</summary>
    public void ResetRavlenBuff()
    {
        ClearBuff();
        _char?.GetSkillPart().ClearUltimateSKill();
    }

    public override void ClearBuff()
    {
        for (int i = m_BuffList.Count - 1; i >= 0; i--)
        {
            m_BuffList[i]?.Finish();
            m_BuffList[i] = null;
        }
        m_BuffRavlenIDDic.Clear();
    }

    /// <summary>Tells the buff that rewards such knock-downs whether the last hit went through a strong scope.</summary>
    public void SetMultiScopeFall(bool isBool)
    {
        foreach (Buff? buff in m_BuffList)
        {
            if (buff is null || buff.isFinished || !buff.hasPropById((int)GameEnum.BuffPropType.BuffSpecialFall))
                continue;
            buff.intValue = isBool ? 1 : 0;
            return;
        }
    }

    public void checkAddCount() { }

    /// <summary>Notes all slots, also the empty ones.</summary>
    public void initRePlayBuffData(RepeatedField<RePlayBuffDataInfo> list)
    {
        foreach (Buff? buff in m_BuffList)
            list.Add(buff is { isFinished: false } ? buff.Note() : new RePlayBuffDataInfo());
    }

    /// <summary>Fills the slots as they were noted. Anger may have been spent since they were earned.</summary>
    public void SetRePlayBuffData(RepeatedField<RePlayBuffDataInfo> list)
    {
        ClearBuff();
        for (int i = 0; i < Math.Min(list.Count, m_BuffList.Count); i++)
        {
            if (list[i].RavlenID == 0 || AddRavlenBuffById(list[i].RavlenID, list[i].CasterPvpId, list[i].CurAddCount) is not { } buff)
                continue;
            m_BuffList[i] = buff;
            buff.Restore(list[i]);
        }
    }

    public void Reset()
    {
        ClearBuff();
        stroneState = GameEnum.RavlenStoneUseState.None;
        totalCount = lastTotalCount = 0;
    }

    void UseStones(Player owner)
    {
        Item? stone = owner.GetBagPart().ravlenStone;
        switch (stroneState)
        {
            case GameEnum.RavlenStoneUseState.UseEnd:
                stroneState = GameEnum.RavlenStoneUseState.None;
                break;
            case GameEnum.RavlenStoneUseState.Using when stone is null:
                stroneState = GameEnum.RavlenStoneUseState.None;
                break;
            case GameEnum.RavlenStoneUseState.Using when currentUseTime <= 0:
                stroneState = GameEnum.RavlenStoneUseState.UseEnd;
                (stone as BattleItem)?.UseItem(1);
                break;
            case GameEnum.RavlenStoneUseState.None when stone is not null:
                currentUseTime = useStoneCostTime;
                stroneState = GameEnum.RavlenStoneUseState.Using;
                break;
        }
    }

    void Fill(Player owner, int slot, int ravlenId)
    {
        if (m_BuffList[slot] is not null || ravlenId == 0 || owner.charData.AngerCur < slot * AngerPerSlot)
            return;
        rechkCount = true;
        m_BuffList[slot] = AddRavlenBuffById(ravlenId, owner.charData.PvpId, 1);
        if (!owner.isCamTarget())
            return;
        needEffect |= slot > 0;
        EventCenter.sendForLua(SystemEvent.ON_RAVLEN_BUFF_ROUND, slot);
    }

    void UnlockUltimate(Player owner)
    {
        stroneState = GameEnum.RavlenStoneUseState.FullSuccessEnd;
        rechkCount = true;
        ResfreshRavlenSkill();
        if (!owner.isCamTarget())
            return;
        needEffect = true;
        EventCenter.sendForLua(SystemEvent.ON_RAVLEN_BUFF_GENERATED);
    }
}
