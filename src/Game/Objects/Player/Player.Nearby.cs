namespace LastCamp.Game.Objects;

// What lies and stands near him.
public partial class Player
{
    const float ChestReach = 2.5f;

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
            if (nearChestList[i].isDead || !IsBeside(nearChestList[i]))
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
                if (!nearChestList.Contains(building) && IsBeside(building))
                    building.AddToPlayerNearChest(this);
            }
            else if (building.charType == GameEnum.ObjType.ResourceBox && building.IsWithinReach(this))
            {
                chkPickUpTime = -0.5f;
                GetCmdPart().On_KeyState(GameEnum.KeyInput.OpenBattleBox, building.getBuildingPvpId(), 0);
                break;
            }
        }
        if (watched && canPickUpChestItemList.Count != before)
            TellChest();
    }

    bool IsBeside(BattleBuilding chest) => getBodyDic(chest.trans.Position, 0, false) <= ChestReach && chest.IsSeenBy(this);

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
}
