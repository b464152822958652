/*
 * Turns a player's Ravlen buffs into hit points, damage and an ultimate skill, and broken items
 * into stones. Buffs are found through m_BuffRavlenIDDic and counted through m_BuffList; after a
 * change checkAddCount compares the new total with the last and applies the difference.
 * DecomposeRavlenStone works out the numbers, and HandleDecomposeRavlenStone applies them to the
 * bag, the buffs and the points. Init must come first, since counting and breaking down return at
 * once without a Player in _char.
 */
namespace LastCamp.Game.Buffs;

/// <summary>
/// The Ravlen rules of earlier seasons, which scripts can still play by: buffs come from the Ravlen items in the bag, their number adds hit
/// points and damage, and items break down into stones.
/// </summary>
[AutoRegistLua]
public sealed class RavlenPartOld : RavlenBuffs
{
    const int StoneItem = 301000001, BreakDownRules = 56;
    /// <summary>
    /// Stacks that a full set is worth on top of the buffs' own: a full set and buffs with 2 stacks
    /// count as 7.
    /// </summary>
    const int CountOfFullSet = 5;

    /// <summary>
    /// Holds the same buffs as m_BuffRavlenIDDic; a buff left in one of them alone would be counted
    /// but not found, or found but not counted.
    /// </summary>
    public readonly List<Buff> m_BuffList = [];
    public int oneDecomposeCount = 50;

    public void Init(Character chars)
    {
        _char = chars as Player;
        m_BuffRavlenIDDic.Clear();
        stroneState = GameEnum.RavlenStoneUseState.None;
        totalCount = lastTotalCount = 0;
    }

    public void SetMultiScopeFall(bool isBool)
    {
        if (m_BuffList.Find(static buff => buff.hasPropById((int)GameEnum.BuffPropType.BuffSpecialFall)) is { } found)
            found.intValue = isBool ? 1 : 0;
    }

    public Buff? AddRavlenBuffById(int ravlenId, int casterPvpId, int curAddCount, bool needCheckCount)
    {
        // An id has one buff at a time, so an earlier one is finished and counted out before the
        // new one starts.
        RemoveRavlenBuffById(ravlenId, true);
        Buff? buff = Start(ravlenId, casterPvpId, curAddCount);
        if (buff is not null)
            m_BuffList.Add(buff);
        // The recount runs even when Start gave no buff, as the removal above may have changed the
        // list.
        if (needCheckCount)
            checkAddCount();
        return buff;
    }

    public void RemoveRavlenBuffById(int ravlenId, bool needCheckCount)
    {
        if (!m_BuffRavlenIDDic.Remove(ravlenId, out Buff? buff))
            return;
        // The buff leaves both collections before the recount, which would otherwise still add its
        // stacks.
        m_BuffList.Remove(buff);
        buff.Finish();
        if (needCheckCount)
            checkAddCount();
    }

    /// <summary>Renews a buff with another stack count.</summary>
    public void addRavlenBuffCountById(int ravlenId, int curAddCount, bool needCheckCount)
    {
        if (!m_BuffRavlenIDDic.TryGetValue(ravlenId, out Buff? buff))
            return;
        buff.reSetLiftTime(buff.maxLiftTime);
        // The count is replaced, not added to: 2 stacks renewed with 3 are 3, and the buff's time
        // starts over. An id without a buff is ignored.
        buff.curAddCount = curAddCount;
        if (needCheckCount)
            checkAddCount();
    }

    public void changeRavlenOtherBuff(int del_ravlenId, int new_ravlenId, int casterPvpId, int new_curAddCount)
    {
        // Neither step asks for a recount, so that the one below sees the net change: 3 stacks
        // swapped for 4 are one more, not a loss of 3 and a gain of 4.
        RemoveRavlenBuffById(del_ravlenId, false);
        AddRavlenBuffById(new_ravlenId, casterPvpId, new_curAddCount, false);
        checkAddCount();
    }

    /// <summary>Counts the stacks anew; more of them are worth hit points and damage.</summary>
    public void checkAddCount()
    {
        if (_char is not { charData: { } data })
            return;
        // The old total has to be saved before the new one is built, because hit points are
        // changed by the difference.
        lastTotalCount = totalCount;
        // Must run before the next line, which reads the UnLockRavlenSkill that it sets.
        ResfreshRavlenSkill();
        totalCount = data.UnLockRavlenSkill ? CountOfFullSet : 0;
        foreach (Buff buff in m_BuffList)
            totalCount += buff.curAddCount;
        // With buffAddHpValue at 10, going from 3 to 8 raises the maximum by 50 and heals 50;
        // going back lowers it by 50 and heals 0. Damage is set from the whole total instead, so
        // repeating the call changes nothing.
        int more = (totalCount - lastTotalCount) * buffAddHpValue;
        data.ChangeHpMax(more);
        data.Heal(Math.Max(0, more));
        data.RavlenStoneAdd = totalCount * buffAddAtkValue;
    }

    /// <summary>A full set of one kind in the bag brings the ultimate skill of that kind.</summary>
    public void ResfreshRavlenSkill()
    {
        if (_char is not { charData: { } data } owner)
            return;
        BagPart bag = owner.GetBagPart();
        data.UnLockRavlenSkill = bag.CanUnlockRavlenItem();
        // Stays 0 without a full set, which takes the ultimate skill away further down.
        int skill = 0;
        if (data.UnLockRavlenSkill && bag.ravlenBag.Count > 0 && bag.ravlenBag[0] is BattleItem first)
        {
            if (!ExcelData.RavlenSkill.TryGetValue(first.RavlenBuffID, out ExcelData.RavlenSkillItem? row))
            {
                // Leaves before UltimateSkillId is touched, so the player keeps the skill it had.
                DebugLog.LogError("No such Ravlen buff in the tables:", first.RavlenBuffID);
                return;
            }
            // The same skill again needs no ResetUltimateSkill.
            if (data.UltimateSkillId == row.UltimateSkillId)
                return;
            skill = row.UltimateSkillId;
        }
        data.UltimateSkillId = skill;
        owner.GetSkillPart().ResetUltimateSkill();
    }

    /// <summary>The buff is of the kind that only grows.</summary>
    public bool OnlyUpgrade(Buff buff) =>
        buff.hasPropById((int)GameEnum.BuffPropType.BuffChangeHpMax) || buff.hasPropById((int)GameEnum.BuffPropType.BuffStrike);

    /// <summary>Breaks an item down, where the battle is decided.</summary>
    public void DecomposeRavlenStone(Item item)
    {
        if (item is not BattleItem broken || _char is not { charData: { } data } || SyncServerGameFrame.Instance is not { } orders)
            return;
        // The new point total is passed on, not the gain, so applying it sets the count outright.
        // The stone's id is drawn even if the points turn out too few for a stone.
        int pvpId = item.getItemPvpId(), points = data.DecomposeCount + broken.itemCount * Rule(0), stone = GameSceneManager.Instance!.getItemPvpId();
        HandleDecomposeRavlenStone(pvpId, points, stone);
        orders.addDecomposeRavlenStone(data.PvpId, pvpId, points, stone);
    }

    /// <summary>Removes a broken item, and makes stones of the points when there are enough.</summary>
    public void HandleDecomposeRavlenStone(int skillItemPvpId, int decomposeCount, int newRavlenStonePvpId)
    {
        if (_char is not { charData: { } data } owner)
            return;
        data.DecomposeCount = decomposeCount;
        BagPart bag = owner.GetBagPart();
        if (ObjManager.Instance.GetItemByPvpId(skillItemPvpId) is { } item)
        {
            // The item is taken out of both bags and its buff removed before Dead ends it, so that
            // neither bag keeps a dead item.
            BagPart.TakeOut(bag.itemBag, item);
            BagPart.TakeOut(bag.ravlenBag, item);
            if (item is BattleItem broken)
                RemoveRavlenBuffById(broken.RavlenBuffID, true);
            item.Dead();
        }
        int threshold = Rule(1);
        // Rule gives 0 when the table has no such value; the test for less than 1 then keeps the
        // division below from dividing by zero.
        if (threshold < 1 || data.DecomposeCount < threshold)
        {
            if (owner.isCamTarget())
                EventCenter.sendForLua(SystemEvent.ON_DEPOSE_RAVLEN);
            return;
        }
        // With a threshold of 50, 130 points make 2 stones and leave 30 for the next item.
        int stones = data.DecomposeCount / threshold;
        data.DecomposeCount %= threshold;
        GiveStones(owner, bag, stones, newRavlenStonePvpId);
    }

    /// <summary>Takes the skills that the player's record brings.</summary>
    public void InitPlayerRavlenSkill()
    {
        // Four entries are needed, and the second goes to the weapon buff; with a shorter list the
        // four ids stay as they are.
        if (_char is not { charData: { } data } || BattleData.Instance.GetPlayerByPvpId(data.PvpId) is not { ravlenSkills: { Count: > 3 } chosen })
            return;
        (data.ravlenBuffId1, data.ravlenWeaponBuffId, data.ravlenBuffId2, data.ravlenBuffId3) = (chosen[0], chosen[1], chosen[2], chosen[3]);
    }

    public void initRePlayBuffData(RepeatedField<RePlayBuffDataInfo> list)
    {
        foreach (Buff buff in m_BuffList)
            list.Add(buff.Note());
    }

    public void SetRePlayBuffData(RepeatedField<RePlayBuffDataInfo> list)
    {
        // ClearBuff does not recount, so totalCount still holds the old total until the next
        // checkAddCount takes the difference.
        ClearBuff();
        foreach (RePlayBuffDataInfo record in list)
        {
            if (AddRavlenBuffById(record.RavlenID, record.CasterPvpId, record.CurAddCount, true) is { } buff)
            {
                buff.Restore(record);
            }
            else
            {
                DebugLog.LogError("buff is null. ravlenID=", record.RavlenID);
            }
        }
        // Counts once more after the last Restore, and is the one recount when the list is empty,
        // where it takes off what the cleared buffs gave.
        checkAddCount();
    }

    public override void ClearBuff()
    {
        // Runs from the end, so that an entry leaving the list during Finish would not make the
        // loop skip another.
        for (int i = m_BuffList.Count - 1; i >= 0; i--)
            m_BuffList[i].Finish();
        m_BuffList.Clear();
        m_BuffRavlenIDDic.Clear();
    }

    public void Reset() => ClearBuff();

    // Kept for scripts that call them.
    public void SynUpdate(bool isSyn) { }
    public void ChooseBuff(int buffId) { }
    public void Upgrade(int ravlenId, int newRavlenId) { }
    public void InitBuff() { }

    /// <summary>Points for each broken item, then points for each stone.</summary>
    static int Rule(int index) => ExcelData.BattleConfig.Find(BreakDownRules) is { Para: { } para } && index < para.Length ? (int)para[index] : 0;

    static void GiveStones(Player owner, BagPart bag, int stones, int newPvpId)
    {
        // Stones already held just grow in number, and newPvpId goes unused; otherwise a new item
        // gets that id and its count before the bag takes it.
        if (bag.ravlenStone is BattleItem held)
        {
            held.itemCount += stones;
            if (owner.isCamTarget())
                EventCenter.sendForLua(SystemEvent.ON_BAG_TAKE_ITEM, held.getItemId(), held.getItemPvpId());
            return;
        }
        if (ObjManager.Instance.CreatItemById(StoneItem, null, newPvpId) is not BattleItem made)
            return;
        made.itemCount = stones;
        made.nodeTrans.Position = owner.nodeTrans.Position;
        made.OnGround();
        bag.takeItem(made, false);
    }
}
