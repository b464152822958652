namespace LastCamp.Game.Objects;

public partial class Player
{
    const float ChestReach = 2.5f, ResourceBoxReach = 3;
    const float TipSeconds = 3;

    // How much he wants a find, the most first.
    const int Useful = 0, Dropped = 1, JustTouched = 2, AsGood = 3, NoPlace = 4;

    /// <summary>Chests beside the player, and what may be taken out of them.</summary>
    public List<BattleBuilding> nearChestList = [];

    public List<Item> canPickUpChestItemList = [];

    /// <summary>Loose items within reach, in battle royale.</summary>
    public List<Item> canPickUpList = new(16);

    /// <summary>The one weapon within reach, in the other modes.</summary>
    public Item? canPickupItem;

    /// <summary>Seconds since the last look around, and since the last automatic pick-up.</summary>
    public float chkItemTime, chkPickUpTime;

    readonly List<Item> found = new(16), finds = new(16);
    Comparison<Item>? byDistance;
    Predicate<Item>? staysLying;
    int checkRecommendFrame;

    static readonly Comparison<Item> ByPriority = SortCompare;

    public int canPickupItemCount() => canPickUpList.Count;

    void ForgetNearItems()
    {
        nearChestList.Clear();
        canPickUpChestItemList.Clear();
        canPickUpList.Clear();
        canPickupItem = null;
        chkItemTime = chkPickUpTime = 0;
    }

    public bool canPickAction() =>
        GetCurStateID() is GameEnum.CharState.Char_Idle or GameEnum.CharState.Char_Crouch or GameEnum.CharState.Char_Swimming
        && charData.currentBaseActionType == GameEnum.ActionType.Normal
        && charData.currentUpLayerAction is GameEnum.ActionLabel.UpIdle or GameEnum.ActionLabel.UpLayerPickup
        && charData.currentBaseAction != GameEnum.ActionLabel.Rescue
        && !needRescueTeammate
        && IsBattle;

    /// <summary>Looks around every few frames and picks up what the settings allow.</summary>
    public virtual void chkNearItem()
    {
        if (canPickAction())
        {
            if (LooksAround())
            {
                doChkNearItem();
                doChkNearBuilding();
            }
            chkPickUpTime += GameSettings.Instance.fixDeltaTime;
            if (chkPickUpTime > 0.35f)
            {
                chkPickUpTime = 0;
                checkPickUpNearItem(null);
            }
            return;
        }
        doChkRmoveNearItem();
        doChkRmoveNearBox();
        if (charData.currentBaseAction == GameEnum.ActionLabel.Dash && LooksAround())
            doChkNearBuilding();
    }

    bool LooksAround()
    {
        chkItemTime += GameSettings.Instance.fixDeltaTime;
        MovePart move = GetMovePart();
        if (move.isMoving || move.jumping ? chkItemTime < 0.2f : chkItemTime <= 0.3f)
            return false;
        chkItemTime = 0;
        return true;
    }

    public virtual void doChkNearItem()
    {
        if (IsBattleRoyale)
            doChkNearItemBattleRoyale();
        else
            doChkNearItemOtherSeceneModelType();
    }

    void doChkNearItemBattleRoyale()
    {
        if (BattleManager.Instance?.BattlePhase is BattlePhase.Waiting or BattlePhase.Prepare || GameSceneManager.Instance is not { } map)
            return;
        resetRect();
        bool watched = isCamTarget();
        for (int i = 0; i < canPickUpList.Count; i++)
        {
            Item item = canPickUpList[i];
            if (item.chkCanPickUp() && InReach(item))
                continue;
            canPickUpList.RemoveAt(i--);
            if (watched)
                TellTrigger(false, item);
        }

        FindAround(map.wpQuadTree, rect);
        AddFound(watched);
        if (watched && !GameSettings.IsServerPort)
        {
            FindAround(map.wpQuadTree, Around(40));
            foreach (Item item in found)
                (item as Weapon)?.AddSpecialWeaponEffectCheck(this);
        }
        FindAround(map.itemQuadTree, rect);
        AddFound(watched);
        canPickUpList.Sort(ByPriority);

        if (watched && GetCurStateID() != GameEnum.CharState.Char_AirShip && charData.PvpId == map.MypvpId && Registry.GetTimeDiff(checkRecommendFrame) >= TipSeconds)
            getNextTipsItem(false);
    }

    bool LiesInReach(Item item) => item.chkCanPickUp() && !item.hasBoxOwner() && InReach(item);

    bool InReach(Item item) => getBodyDic(item.trans.Position, 0, false) <= item.itemData.ColRadius;

    void FindAround(RectQuadTree<Item>? tree, Rect area)
    {
        found.Clear();
        tree?.Search(area, found);
    }

    /// <summary>A square on the ground around the character.</summary>
    Rect Around(float side) => new(rect.X + (rect.Width - side) / 2, rect.Y + (rect.Height - side) / 2, side, side);

    void AddFound(bool watched)
    {
        foreach (Item item in found)
        {
            if (!LiesInReach(item) || canPickUpList.Contains(item))
                continue;
            canPickUpList.Add(item);
            if (watched)
                TellTrigger(true, item);
        }
    }

    static void TellTrigger(bool added, Item item)
    {
        if (!SyncDeadReplay.isBeginToDeadPlay())
            EventCenter.sendForLua(SystemEvent.ITEM_ON_PLAYER_TRIGGER, added, item, item.itemType, item.getItemCount(), item.getItemId());
    }

    /// <summary>Outside battle royale a player sees one weapon at a time; a new one must be nearer than the last.</summary>
    void doChkNearItemOtherSeceneModelType()
    {
        float toBeat = 2;
        if (canPickupItem is { } held)
        {
            if (held.chkCanPickUp())
                toBeat = getBodyDic(held.trans.Position, 0, false);
            if (!held.chkCanPickUp() || toBeat > held.itemData.ColRadius)
                canPickupItem = null;
        }

        Weapon? best = null;
        float nearest = 3;
        foreach (Weapon weapon in Registry.GetWeaponOnList())
        {
            if (!weapon.chkCanPickUp())
                continue;
            float distance = getBodyDic(weapon.trans.Position, 0, false);
            if (distance >= nearest || distance > weapon.itemData.ColRadius)
                continue;
            best = weapon;
            nearest = distance;
        }

        bool watched = isCamTarget() && !SyncDeadReplay.isBeginToDeadPlay();
        if (best is not null && toBeat > nearest && !ReferenceEquals(best, canPickupItem))
        {
            canPickupItem = best;
            if (watched && best is not Melee)
                EventCenter.sendForLua(SystemEvent.ITEM_ON_CANPICKUP_WEAPON, true, (Item)best);
        }
        if (watched && canPickupItem is null)
            EventCenter.sendForLua(SystemEvent.ITEM_ON_CANPICKUP_WEAPON, false);
    }

    public virtual void doChkNearBuilding()
    {
        if (!IsBattleRoyale || !canPickAction())
            return;
        int before = canPickUpChestItemList.Count;
        for (int i = nearChestList.Count - 1; i >= 0; i--)
        {
            if (nearChestList[i].isDead || getBodyDic(nearChestList[i].trans.Position, 0, false) > ChestReach)
                nearChestList[i].DelToPlayerNearChest(this);
        }
        for (int i = canPickUpChestItemList.Count - 1; i >= 0; i--)
        {
            // When its box is gone, the item may already be something else, far away.
            Item item = canPickUpChestItemList[i];
            if (!item.chkCanPickUp() || item.ownerBox is not BattleBuilding box || !nearChestList.Contains(box))
                canPickUpChestItemList.RemoveAt(i);
        }

        bool watched = isCamTarget();
        foreach (BattleBuilding building in Registry.GetBuildingOnList())
        {
            if (building is ChestBox)
            {
                if (!nearChestList.Contains(building) && getBodyDic(building.trans.Position, 0, false) <= ChestReach)
                    building.AddToPlayerNearChest(this);
            }
            else if (building.charType == GameEnum.ObjType.ResourceBox && building.chkCanOpen()
                && MyMath.withinSightNoY(trans.Position, building.trans.Position, building.trans.Forward, ResourceBoxReach, 180) >= 0)
            {
                chkPickUpTime = -0.5f;
                GetCmdPart().On_KeyState(GameEnum.KeyInput.OpenBattleBox, building.getBuildingPvpId(), 0);
                break;
            }
        }
        if (watched && canPickUpChestItemList.Count != before)
            TellChest();
    }

    void TellChest()
    {
        if (!SyncDeadReplay.isBeginToDeadPlay())
            EventCenter.sendForNativeLua(SystemEvent.NEAR_CHEST_LIST_CHANGE, charData.PvpId);
    }

    public virtual void doChkRmoveNearItem()
    {
        if (IsBattleRoyale)
        {
            bool watched = isCamTarget();
            for (int i = 0; watched && i < canPickUpList.Count; i++)
                TellTrigger(false, canPickUpList[i]);
            canPickUpList.Clear();
        }
        else if (canPickupItem is not null)
        {
            canPickupItem = null;
            if (!SyncDeadReplay.isBeginToDeadPlay())
                EventCenter.sendForLua(SystemEvent.ITEM_ON_CANPICKUP_WEAPON, false);
        }
    }

    public virtual void doChkRmoveNearBox()
    {
        if (!IsBattleRoyale || nearChestList.Count == 0)
            return;
        nearChestList.Clear();
        if (canPickUpChestItemList.Count == 0)
            return;
        canPickUpChestItemList.Clear();
        if (isCamTarget())
            TellChest();
    }

    /// <summary>The nearest thing worth walking to; the scripts also hear of the one after it.</summary>
    public Item? getNextTipsItem(bool aiUse)
    {
        if (!IsBattle || GameSceneManager.Instance is not { } map)
            return null;
        checkRecommendFrame = Now;
        resetRect();
        Rect area = Around(100);
        found.Clear();
        bool first = weaponSystem.hasWeaponByPos(1), second = weaponSystem.hasWeaponByPos(2);
        if (!first || !second)
            map.wpQuadTree?.Search(area, found);
        if (first || second)
            map.itemQuadTree?.Search(area, found);
        for (int i = found.Count - 1; i >= 0; i--)
        {
            Item item = found[i];
            if (SimMath.Distance(item.trans.Position, trans.Position) > 100 || item.hasBoxOwner() || !IsWorthIt(item, aiUse))
                found.RemoveAt(i);
        }
        SortByDistance();

        Item? nearest = found.Count > 0 ? found[0] : null;
        if (!aiUse)
            EventCenter.sendForLua(SystemEvent.NEAR_ITEM_RECOMMEND, nearest, NextKind(nearest));
        return nearest;
    }

    bool IsWorthIt(Item item, bool aiUse)
    {
        bool bot = aiUse && charData.Is_AI;
        bool wanted = item.itemIDType == GameEnum.ItemIDType.Mountings
            || (bot && item.itemIDType is GameEnum.ItemIDType.Equip or GameEnum.ItemIDType.PerkCards)
            ? GetBagPart().checkCanAutoPickUpItem(item)
            : item.itemType == GameEnum.ItemType.Gun && (IsBetterThan(item, 1) || IsBetterThan(item, 2));
        if (!wanted || !bot)
            return wanted;
        return !charData.AI_SearchedPointInsIdDic.ContainsKey(item.getItemPvpId())
            && PoisonCircleManager.Instance?.InCircle(item.trans.Position) != false;
    }

    bool IsBetterThan(Item gun, int pos) => weaponSystem.getWeaponByPos(pos) is not { } held || gun.itemData.itemQuality > held.itemData.itemQuality;

    Item? NextKind(Item? first)
    {
        if (first is null)
            return null;
        ExcelData.BattleItemRefresh.TryGetValue(first.getItemId(), out ExcelData.BattleItemRefreshItem? row);
        for (int i = 1; i < found.Count; i++)
        {
            Item next = found[i];
            if (first.itemType == GameEnum.ItemType.Gun && next.itemType == GameEnum.ItemType.Gun)
                continue;
            if (row is null || !ExcelData.BattleItemRefresh.TryGetValue(next.getItemId(), out ExcelData.BattleItemRefreshItem? other) || other.TypeID != row.TypeID)
                return next;
        }
        return null;
    }

    /// <summary>The nearest item that the bag would take by itself; none when there is only one.</summary>
    public Item? getNearItem(float dic)
    {
        resetRect();
        FindAround(GameSceneManager.Instance?.itemQuadTree, Around(dic));
        for (int i = found.Count - 1; i >= 0; i--)
        {
            if (!GetBagPart().checkCanAutoPickUpItem(found[i]))
                found.RemoveAt(i);
        }
        if (found.Count < 2)
            return null;
        SortByDistance();
        return found[0];
    }

    void SortByDistance() => found.Sort(byDistance ??= SortItemByDistance);

    /// <summary>What is most wanted first; equal items by their battle id, so that every peer has the same order.</summary>
    public static int SortCompare(Item a, Item b)
    {
        int order = b.PickupPriority().CompareTo(a.PickupPriority());
        return order != 0 ? order : a.getItemPvpId().CompareTo(b.getItemPvpId());
    }

    public int SortItemByDistance(Item a, Item b)
    {
        int order = getDic(a.trans.Position, 0, true, true).CompareTo(getDic(b.trans.Position, 0, true, true));
        return order != 0 ? order : a.getItemPvpId().CompareTo(b.getItemPvpId());
    }

    /// <summary>Picks up by itself what the settings allow; <paramref name="onPickUpItem"/> was just taken.</summary>
    public void checkPickUpNearItem(Item? onPickUpItem)
    {
        if (!canPickAction() || !IsSteeredHere)
            return;
        if (IsBattleRoyale)
        {
            if (charData.autoPickupBox && canPickUpChestItemList.Count > 0)
                doPickUpNearChest_BattleRoyale();
            else if (charData.autoPickupNearItem)
                doPickUpNearItem_BattleRoyale(onPickUpItem);
            return;
        }
        if (GameSettings.Instance.modeType == GameEnum.BattleModeType.TeachMode || canPickupItem is not { } item)
            return;
        if (!item.chkCanPickUp())
            canPickupItem = null;
        else if (item.isWeapon && weaponSystem.checkCanAutoPickUpTeamBattle_Gun(item.itemType))
            Take(item);
    }

    public void doPickUpNearChest_BattleRoyale() => TakeFirst(canPickUpChestItemList, null);
    public void doPickUpNearItem_BattleRoyale(Item? onPickUpItem) => TakeFirst(canPickUpList, onPickUpItem);

    void TakeFirst(List<Item> from, Item? except)
    {
        foreach (Item item in from)
        {
            if (item.getItemPvpId() == except?.getItemPvpId() || !item.chkCanPickUp())
                continue;
            if (item.isWeapon ? weaponSystem.checkCanAutoPickUpWeapon_Gun(item) : GetBagPart().checkCanAutoPickUpItem(item))
            {
                Take(item);
                return;
            }
        }
    }

    void Take(Item item)
    {
        item.TryTikeFrame = Now;
        GetCmdPart().On_KeyState(GameEnum.KeyInput.PickUp, item.getItemPvpId(), 1);
    }

    /// <summary>
    /// What the pick-up key would take. It leaves what would only be changed for something as good, and for a moment what he has just let go,
    /// or pressing it quickly would take the same things again and again. A click in the bag takes them, too.
    /// </summary>
    public Item? getNearCanPickUpItem()
    {
        if (!IsBattleRoyale)
            return canPickupItem is { itemType: GameEnum.ItemType.Gun } gun && !gun.hasOwner() ? gun : null;
        return Finds() is [var first, ..] && RankOf(first) < JustTouched ? first : null;
    }

    /// <summary>
    /// What lies about here, then what is in a box, the most useful first, or the pick-up key would never get past the rest. The list lives until
    /// the next call.
    /// </summary>
    internal List<Item> Finds()
    {
        finds.Clear();
        Span<int> ends = stackalloc int[NoPlace + 1];
        ends.Clear();
        AddFinds(canPickUpList, ends);
        AddFinds(canPickUpChestItemList, ends);
        return finds;
    }

    /// <summary>
    /// The same for whoever watches him. Only who plays here keeps lists of what lies near, and bots think by theirs: so this looks anew, and leaves
    /// nothing behind.
    /// </summary>
    internal List<Item> FindsOfWatched()
    {
        finds.Clear();
        Span<int> ends = stackalloc int[NoPlace + 1];
        ends.Clear();
        AddLying(GameSceneManager.Instance?.wpQuadTree, ends);
        AddLying(GameSceneManager.Instance?.itemQuadTree, ends);
        foreach (BattleBuilding building in Registry.GetBuildingOnList())
        {
            if (building is ChestBox { isDead: false } chest && getBodyDic(chest.trans.Position, 0, false) <= ChestReach)
                AddFinds(chest.boxItemList, ends);
        }
        return finds;
    }

    void AddLying(RectQuadTree<Item>? tree, Span<int> ends)
    {
        V3 at = nodeTrans.Position;
        FindAround(tree, new Rect(at.X - 1, at.Z - 1, 2, 2));
        found.RemoveAll(staysLying ??= item => !LiesInReach(item));
        AddFinds(found, ends);
    }

    void AddFinds(List<Item> from, Span<int> ends)
    {
        foreach (Item item in from)
        {
            if (item.isRecycleState || item.hasOwner())
                continue;
            int rank = RankOf(item);
            finds.Insert(ends[rank], item);
            foreach (ref int end in ends[rank..])
                end++;
        }
    }

    int RankOf(Item item) =>
        !HasPlaceFor(item) ? NoPlace
        : GetBagPart().WearsAsGood(item) ? AsGood
        : BagPart.IsAskedFor(item) || BagPart.IsOwnDrop(DropsLike(item), item, BagPart.FramesBetweenTries) ? JustTouched
        : BagPart.IsOwnDrop(DropsLike(item), item) ? Dropped
        : Useful;

    IDictionary<int, int> DropsLike(Item item) => item.isWeapon ? weaponSystem.dropedWeapon : GetBagPart().dropedItems;

    internal bool HasPlaceFor(Item item) => item.isWeapon || GetBagPart().CanPickUp(item);

    public void PickUpNearItem() => PickUpItem(getNearCanPickUpItem(), !IsBattleRoyale);

    public void PickUpItem(Item? item, bool isAutoPickUp)
    {
        if (item is null || charData.isToFarNoSync || item.isRecycleState)
            return;
        Act(GetCurStateID() == GameEnum.CharState.Char_Swimming ? GameEnum.ActionLabel.UpLayerPickup : GameEnum.ActionLabel.PickUp,
            [ActionValue.Of(item), isAutoPickUp]);
    }

    /// <summary>Lets go of what the battle has decided, whatever the hands do: on somebody's own device they may be at the next thing already.</summary>
    public void DropItem(Item? item)
    {
        if (item is null)
            return;
        if (charData.currentBaseAction == GameEnum.ActionLabel.SwimmingMove)
            Act(GameEnum.ActionLabel.SwimmingSlowMove);
        if (KeepsWorking(item))
            LetGo(item);
        else
            ActAnyway(GameEnum.ActionLabel.DropItem, [ActionValue.Of(item)]);
    }

    /// <summary>Takes something from wherever it is carried and lets it fall.</summary>
    internal void LetGo(Item? item)
    {
        if (item is Weapon weapon)
        {
            int side = weaponSystem.hasWeaponSide(weapon);
            if (side == 0)
                return;
            if (weapon is Gun { SlotSystem: { } slots })
            {
                foreach (Item attachment in slots.RemoveAllSlot())
                    attachment.DropItem();
            }
            weaponSystem.DropWeapon(side);
        }
        else if (item is not null && IsBattleRoyale)
        {
            GetBagPart().RemoveItem(item);
        }
        else
        {
            item?.DropItem();
        }
    }

    /// <summary>A box was opened: the next automatic pick-up waits a moment longer.</summary>
    public void onOpenBattleBuilding() => chkPickUpTime = -0.5f;

    /// <summary>Fits a new gun with attachments out of the bag.</summary>
    public void EquipBagSlot(Weapon? weapon)
    {
        if (weapon is not Gun { SlotSystem: { } slots } gun)
            return;
        List<Item?> bag = GetBagPart().itemBag;
        for (int i = 0; i < bag.Count; i++)
        {
            if (bag[i] is not Slot slot)
                continue;
            if (slots.GetSlotByType(slot.itemType) is { } worn && !slots.IsDefaultSlot(worn))
                continue;
            if (!BagPart.IsCanUseSlot(gun.getItemId(), slot.getItemId()))
                continue;
            slots.RemoveSlot(slot.itemType);
            slots.AddSlot(slot);
            bag[i] = null;
        }
    }

    /// <summary>Moves attachments from the gun that is given up to the new one; what does not fit is dropped.</summary>
    public void InheritSlot(Gun? newGun, Gun? oldGun)
    {
        if (newGun?.SlotSystem is not { } to || oldGun?.SlotSystem is not { } from)
            return;
        List<Item> left = from.RemoveAllSlot();
        for (int i = left.Count - 1; i >= 0; i--)
        {
            var slot = (Slot)left[i];
            Item? worn = to.GetSlotByType(slot.itemType);
            if (!BagPart.IsCanUseSlot(newGun.getItemId(), slot.getItemId()) || to.IsDefaultSlot(slot) || (worn is not null && !to.IsDefaultSlot(worn)))
                continue;
            to.RemoveSlotByType(slot.itemType);
            worn?.recycleSelf();
            to.AddSlot(slot);
            left.RemoveAt(i);
        }
        foreach (Item slot in left)
        {
            if (from.IsDefaultSlot(slot))
                slot.recycleSelf();
            else
                slot.DropItem();
        }
    }
}
