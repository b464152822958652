namespace LastCamp.Game.Objects;

// What he takes, and what he lets go.
public partial class Player
{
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
}
