using System.Collections.Frozen;

namespace LastCamp.Game.FrameSync;

// What the battle server knows better than a player's device. It writes its verdict, or its own numbers, into the command; everybody else
// takes them from there.
public partial class CmdEvt_KeyState
{
    const float Reach = 3;

    /// <summary>The first value of the key that ends what somebody does: he puts away the grenade or the hook that he has in hand.</summary>
    const int OfHands = 1;

    /// <summary>The server's verdict. There is none yet where the key was pressed.</summary>
    protected const int Refused = 1;

    /// <summary>All keys but those that only the battle presses, and the free buff, which only developers give themselves.</summary>
    static readonly FrozenSet<int> OfPeople = typeof(GameEnum.KeyInput).GetFields().Select(static field => (int)field.GetRawConstantValue()!)
        .Except([GameEnum.KeyInput.LeaveDowned, GameEnum.KeyInput.RavlenChoose]).ToFrozenSet();

    internal override bool IsHonest(BattleCmdMsg m, int sender)
    {
        // The verdict stands there.
        m.SerValue1 = m.Value6 = 0;
        // The battle alone ends anything else.
        if (m.Value1 == GameEnum.KeyInput.CancelAction)
            m.Value2 = OfHands;
        return OfPeople.Contains(m.Value1);
    }

    internal override bool Settle(BattleCmdMsg m)
    {
        switch (m.Value1)
        {
            case GameEnum.KeyInput.PickUp:
                return Verdict(m, Decides && SyncChkItemDic(m));
            case GameEnum.KeyInput.OpenBattleBox:
                return Verdict(m, Decides && SyncChkBuildingDic(m));
            case GameEnum.KeyInput.UseItem:
                return Verdict(m, Decides && SyncChkUseItem(m));
            case GameEnum.KeyInput.Parachuting:
                return Verdict(m, Decides && MayLeaveShip);
            case GameEnum.KeyInput.CancelAction when m.Value2 == OfHands:
                // That would make a gun ready sooner.
                return character!.charData.currentUpLayerAction is not (GameEnum.ActionLabel.ChangeWeapon or GameEnum.ActionLabel.PullingPlug);
            case GameEnum.KeyInput.Rescue:
                if (Decides)
                    m.Value6 = SyncChkRescueEnable(m) ? 1 : 0;
                return m.Value6 != 0;
            case GameEnum.KeyInput.Reload:
                SyncChkGunSeed(m);
                return true;
            case GameEnum.KeyInput.Skill_1 or GameEnum.KeyInput.Skill_2:
                SyncChkSkill(m);
                return true;
            case GameEnum.KeyInput.Grappling when m.Value2 == 0:
                return SettleHook(m);
            case GameEnum.KeyInput.SyncBullet:
                SettleRounds(m);
                return true;
            case GameEnum.KeyInput.SpendBattleCoins:
                // Nobody shops on somebody else's account.
                m.Value3 = character!.charData.PvpId;
                return true;
            default:
                return true;
        }
    }

    bool MayLeaveShip => character!.GetCurStateID() == GameEnum.CharState.Char_AirShip && ParachutingManager.Instance?.Parachutable == true;

    static bool Verdict(BattleCmdMsg m, bool isPossible)
    {
        if (Decides)
            m.SerValue1 = isPossible ? 1 : 0;
        return m.SerValue1 != 0;
    }

    /// <summary>Nobody takes a hook in hand that he hasn't got. On his device the skill that throws it may be ready a little sooner.</summary>
    protected bool SettleHook(BattleCmdMsg m)
    {
        if (Decides)
            m.SerValue1 = character!.HasHook ? 0 : Refused;
        if (m.SerValue1 != Refused)
            return true;
        if (Decides)
            Correct("hook", "he has none");
        character!.LoseHook();
        return false;
    }

    bool SyncChkItemDic(BattleCmdMsg m)
    {
        if (m.Value2 == 0 || ObjManager.Instance.GetItemByPvpId(m.Value2) is not { } item)
            return m.Value3 == 1;
        if (item.chkCanPickUp() && character!.getBodyDic(item.nodeTrans.Position, 0, false) <= item.itemData.ColRadius + Reach
            && (item.ownerBox is not BattleBuilding box || box.IsSeenBy(character)))
            return true;
        // Somebody was quicker, or he has walked on since.
        Correct("pick-up", $"{item.getItemId()} at {item.nodeTrans.Position}, of {item.ownerPlayer?.Info?.Nickname ?? "nobody"}");
        item.ServerSyncSend();
        return false;
    }

    bool SyncChkBuildingDic(BattleCmdMsg m)
    {
        if (ObjManager.Instance.GetBuildingByPvpId(m.Value2) is not { } building)
            return false;
        if (building.IsWithinReach(character!))
            return true;
        building.ServerSyncSend();
        return false;
    }

    bool SyncChkUseItem(BattleCmdMsg m)
    {
        BagPart bag = character!.GetBagPart();
        if (((m.Value2 >= 1 ? bag.GetItemByPvpId(m.Value2) : null) ?? (m.Value3 >= 1 ? bag.GetItemById(m.Value3) : null)) is not BattleItem item)
        {
            // Pressed once more before he heard that it was used up.
            Correct("use", $"item {m.Value2} of kind {m.Value3} is gone");
            return false;
        }
        if (item.getItemCount() >= 1)
            return true;
        item.ServerSyncSend();
        return false;
    }

    bool SyncChkRescueEnable(BattleCmdMsg m) =>
        ObjManager.Instance.GetCharacterByPvpId(m.Value2) is { } mate && (mate == character ? character.charData.canHelpMySelf : CanKneel)
        && mate.charData.camp == character!.charData.camp && mate.GetCurStateID() == GameEnum.CharState.Char_NearDeath
        && character.charData.currentBaseAction is not (GameEnum.ActionLabel.Rescue or GameEnum.ActionLabel.RescueSelf)
        && mate.charData.currentBaseAction != GameEnum.ActionLabel.BeRescued
        && SimMath.Distance(character.nodeTrans.Position, mate.nodeTrans.Position) < mate.charData.GetRescueItem()?.RescueDistance;

    bool CanKneel => character!.GetFSM()?.GetCurState() is CommandState { MayKneel: true } state && state.CanDoAction(GameEnum.ActionLabel.Rescue)
        && character.GetSkillPart().chkCancelLvActionSkill(GameEnum.ActionLabel.Rescue);

    /// <summary>A reload is where the draws for spread, and both counts of rounds, meet again.</summary>
    void SyncChkGunSeed(BattleCmdMsg m)
    {
        int stream = character!.charData.PvpId;
        Weapon_GunData? gun = character.weaponSystem.getActiveGun()?.gunD;
        if (Decides)
            (m.Value4, m.Value5, m.Value6) = (RandomSeed.inst.GetSeedIndex(stream), gun?.CurrentMagzine ?? 0, gun?.CurrentBackMagzine ?? 0);
        RandomSeed.inst.SetSeedIndex(stream, m.Value4);
        if (gun is not null)
            (gun.CurrentMagzine, gun.CurrentBackMagzine) = (m.Value5, m.Value6);
    }

    void SyncChkSkill(BattleCmdMsg m)
    {
        CharData data = character!.charData;
        if (Decides)
            (m.Value4, m.Value5, m.Value6) = ((int)(SimMath.ReadEuler(character.nodeTrans.Rotation).Y * 1000), data.StaminaCur, data.AngerCur);
        if (!character.IsAhead)
            character.GetMovePart().SetRotation(m.Value4 / 1000f, true);
        (data.StaminaCur, data.AngerCur) = (m.Value5, m.Value6);
    }

    /// <summary>
    /// A person's device counts his rounds, and all others take its count over. When the server can't believe it, all go on from their own, and it tells
    /// him what he has, in the gun and in his bag.
    /// </summary>
    void SettleRounds(BattleCmdMsg m)
    {
        // He may have another one in hand by now.
        if (ObjManager.Instance.GetItemByPvpId(m.Value4) is not Gun { gunD: { } rounds } gun || gun.ownerPlayer != character)
            return;
        // Before he is through with a reload on the server, too, the counts can't be compared.
        if (character!.charData.currentUpLayerAction == GameEnum.ActionLabel.Reloading && gun == character.weaponSystem.getActiveGun())
            return;
        bool isBelieved = IsBelieved(gun, m);
        if (character.IsAhead)
        {
            if (!isBelieved)
                gun.Correct(m.Value2, m.Value5);
            rounds.CurrentBackMagzine += m.SerValue3;
            return;
        }
        if (isBelieved)
            gun.TakeCount(m.Value2, m.Value5);
        else
            gun.TakeFired(m.Value5);
        if (!Decides)
            return;
        m.SerValue3 = 0;
        if (isBelieved && m.SerValue2 == rounds.CurrentBackMagzine)
            return;
        Correct("magazine", $"{m.Value2} and {m.SerValue2}, here {rounds.CurrentMagzine} and {rounds.CurrentBackMagzine}");
        m.Value2 = rounds.CurrentMagzine;
        if (Weapon_GunData.LoadsFromBag)
            character.GetBagPart().SendSyncBagItems();
        else
            m.SerValue3 = rounds.CurrentBackMagzine - m.SerValue2;
    }

    protected bool IsBelieved(Gun gun, BattleCmdMsg m)
    {
        if (Decides)
            m.SerValue1 = gun.CanHold(m.Value2, m.Value5, m.Value3, Silence) ? 0 : Refused;
        return m.SerValue1 != Refused;
    }
}
