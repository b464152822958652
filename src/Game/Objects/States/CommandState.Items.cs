namespace LastCamp.Game.Objects;

// Things that somebody takes, drops and uses.
public abstract partial class CommandState
{
    void OnDropItem(Player player, int type, int itemPvpId)
    {
        // It would cut off a skill.
        if (Data.currentUpLayerAction != GameEnum.ActionLabel.ChangeWeapon && player.GetSkillPart().currentUpAction is { actionType: GameEnum.ActionType.Skill })
            return;
        Item? item = type == 0 && player.weaponSystem.getActiveGun() is { } gun && gun.getItemPvpId() == itemPvpId
            ? gun
            : ObjManager.Instance.GetItemByPvpId(itemPvpId);
        if (item is not null)
            SyncServerGameFrame.Instance?.addDropItem(player.charData.PvpId, type, item.getItemPvpId());
    }

    void OnPickUp_Item(Player player, int itemPvpId, bool isAutoPickUp)
    {
        if (ObjManager.Instance.GetItemByPvpId(itemPvpId) is not { } item)
            DebugLog.LogWarning("The thing to pick up is no longer there:", itemPvpId);
        else if (!item.hasOwner())
            player.PickUpItem(item, isAutoPickUp);
        else if (!Data.Is_AI)
            DebugLog.Log("Somebody else was first to take", itemPvpId, item.ownerPlayer?.charData.PvpId ?? 0);
    }

    static void OnOpenBattleBox(Player player, int buildingPvpId)
    {
        if (ObjManager.Instance.GetBuildingByPvpId(buildingPvpId) is not { } building)
            return;
        player.onOpenBattleBuilding();
        building.OpenBox(player);
    }

    void OnUseItemHandler(Player player, int itemPvpId, int itemId)
    {
        switch (Usable(player, itemPvpId, itemId))
        {
            case Grenade grenade:
                TakeGrenade(player.weaponSystem, grenade);
                break;
            case { } item:
                Data.UsedItemPvpId = item.getItemPvpId();
                Data.UsedItemId = item.getItemId();
                FreeHands();
                Act(GameEnum.ActionLabel.UseItem, [ActionValue.Of(item)]);
                break;
        }
    }

    /// <summary>Whether the key for something out of the bag does anything now.</summary>
    internal bool CanUse(Player player, int itemPvpId, int itemId) => Usable(player, itemPvpId, itemId) switch
    {
        null => false,
        Grenade grenade => CanTake(grenade),
        _ => player.GetSkillPart().chkCancelLvActionSkill(GameEnum.ActionLabel.UseItem),
    };

    BattleItem? Usable(Player player, int itemPvpId, int itemId)
    {
        BagPart bag = player.GetBagPart();
        Item? held = itemPvpId == 0 && itemId != 0 ? bag.GetItemById(itemId) : bag.GetItemByPvpId(itemPvpId);
        return held switch
        {
            Grenade { isRecycleState: false, itemType: GameEnum.ItemType.Grenade } grenade => grenade,
            BattleItem { isRecycleState: false, itemCount: > 0 } item when Helps(item) && bag.CanUseItem(item.getItemId()) => item,
            _ => null,
        };
    }

    protected virtual bool CanTake(Grenade grenade) => Data.currentUpLayerAction != GameEnum.ActionLabel.UseGrenade && !grenade.IsLeaving;

    /// <summary>Takes the grenade in hand, or puts it away when it is there already.</summary>
    protected virtual void TakeGrenade(WeaponSystem weapons, Grenade grenade)
    {
        if (!CanTake(grenade))
            return;
        if (!ReferenceEquals(weapons.ActiveGrenade, grenade))
        {
            weapons.EquipGrenade(grenade);
            return;
        }
        weapons.UnEquipGrenade();
        weapons.EquipWeapon();
    }

    /// <summary>Drinks are not wasted on the healthy.</summary>
    bool Helps(BattleItem item)
    {
        bool hurt = Data.HPCur < Data.HpMax, dented = Data.ShieldCur < Data.ShieldMax;
        return item.itemType switch
        {
            GameEnum.ItemType.RavlenStone => true,
            GameEnum.ItemType.Drug_Healing or GameEnum.ItemType.Drug_Armoring or GameEnum.ItemType.Unlimit when !Data.CanUseHealItemBuff => false,
            GameEnum.ItemType.Drug_Healing => hurt || (dented && item.getItemId() == BagPart.DualDrug),
            GameEnum.ItemType.Drug_Armoring => dented,
            GameEnum.ItemType.Unlimit => true,
            _ => false,
        };
    }
}
