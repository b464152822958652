namespace LastCamp.Game.World;

/// <summary>A box whose items lie inside it, with a rim of light in the colour of the best.</summary>
[AutoRegistLua]
public class ChestBox : BattleBuilding, IBoxItemList
{
    public readonly List<Item> boxItemList = [];

    /// <summary>Who killed the box's owner.</summary>
    public int KillPvpid;

    public bool IsSaucerActive;
    public GameEnum.ItemQuality currentQuality = GameEnum.ItemQuality.Null;

    public ChestBox() => charType = GameEnum.ObjType.ChestBox;

    public override void initData()
    {
        base.initData();
        endAnim = false;
        boxItemList.Clear();
    }

    public override void onViewLoadFin()
    {
        base.onViewLoadFin();
        resetMaxQualityColor();
    }

    protected override void DoAniOpen() { }

    public int getPvpId() => getBuildingPvpId();

    /// <summary>Puts in all that a dead player had, the most wanted first.</summary>
    public virtual void initDeadPlayerToBox(Player player)
    {
        boxItemList.Clear();
        BagPart bag = player.GetBagPart();
        bag.UpdateArmorItemValue(true);
        addOneItem(bag.curArmor);
        addOneItem(bag.curBag);
        addOneItem(bag.curHelmet);
        addOneItem(bag.ravlenStone);
        foreach (Item? carried in bag.itemBag)
            addOneItem(carried);
        foreach (Item unsafe_ in bag.RemoveUnsafeItem())
            addOneItem(unsafe_);
        foreach (Item? item in bag.fragmentBag)
        {
            if (item is null)
                continue;
            // What the player keeps waits out of the world for his return.
            item.DropItem();
            item.nodeTrans.Position = new V3(-10000, 0, -10000);
            item.OnGround();
        }
        foreach (Item ravlen in bag.RemoveUnsafeRavlenItem())
            addOneItem(ravlen);
        bag.Reset();
        for (int pos = 1; pos <= 2; pos++)
        {
            if (player.weaponSystem.getWeaponByPos(pos) is Gun gun)
                AddGun(gun);
        }
        boxItemList.InsertionSort(static (a, b) => b.PickupPriority().CompareTo(a.PickupPriority()));
        resetMaxQualityColor();
    }

    void AddGun(Gun gun)
    {
        gun.StopAudio();
        gun.SetSkinToOrigin();
        addOneItem(gun);
        if (gun.SlotSystem is { } slots)
        {
            foreach (Item slot in slots.RemoveAllSlot())
                addOneItem(slot);
            slots.OnRecycle();
            slots.InitDefault();
        }
        gun.SetVisible(true);
        gun.ShaderIsNoLOD = false;
    }

    public virtual void addOneItem(Item? item)
    {
        if (item is null || item.isDead || item.isRecycleState)
            return;
        item.AddToBox(this);
        item.ServerSyncSend();
        boxItemList.Add(item);
    }

    public void RemoveItem(Item item)
    {
        if (boxItemList.Remove(item))
            resetMaxQualityColor();
    }

    public override void AddToPlayerNearChest(Player player)
    {
        base.AddToPlayerNearChest(player);
        foreach (Item item in boxItemList)
        {
            if (!player.canPickUpChestItemList.Contains(item))
                player.canPickUpChestItemList.Add(item);
        }
    }

    public override void DelToPlayerNearChest(Player player)
    {
        base.DelToPlayerNearChest(player);
        foreach (Item item in boxItemList)
            player.canPickUpChestItemList.Remove(item);
    }

    public virtual void resetMaxQualityColor()
    {
        if (GameSettings.IsServerPort || ViewGameObj is null)
            return;
        int best = boxItemList.Count > 0 ? 0 : (int)GameEnum.ItemQuality.Null;
        foreach (Item item in boxItemList)
            best = Math.Max(best, (int)item.itemData.itemQuality);
        currentQuality = (GameEnum.ItemQuality)best;
        changeColor(currentQuality);
    }

    protected virtual void changeColor(GameEnum.ItemQuality quality)
    {
        SetEdgeActive(true);
        getMatBlock().Set(ShaderPropertyName.EdgeColorID, quality switch
        {
            GameEnum.ItemQuality.bule2 => ColorHelper.DeadBoxBlueColor,
            GameEnum.ItemQuality.purple3 => ColorHelper.DeadBoxPurpleColor,
            GameEnum.ItemQuality.orange4 => ColorHelper.DeadBoxOrangeColor,
            _ => ColorHelper.DeadBoxGreenColor,
        });
        setMatBlock();
    }

    protected void SetEdgeActive(bool active)
    {
        if (viewNode is { } view)
            view.Riming = active;
    }

    public override void syncOnDead()
    {
        // Alone, each takes itself out.
        for (int i = boxItemList.Count - 1; i >= 0; i--)
            boxItemList[i].Dead();
        Empty();
        base.syncOnDead();
    }

    public override void onRecycle()
    {
        RecycleItems();
        base.onRecycle();
    }

    public override void onRelease()
    {
        RecycleItems();
        base.onRelease();
    }

    void RecycleItems()
    {
        for (int i = boxItemList.Count - 1; i >= 0 && i < boxItemList.Count; i--)
        {
            boxItemList[i].ownerBox = null;
            boxItemList[i].recycleSelfImm();
        }
        Empty();
    }

    void Empty()
    {
        EventCenter.sendForLua(SystemEvent.IS_SAUCER_SKILL_USE, this, false);
        boxItemList.Clear();
    }
}
