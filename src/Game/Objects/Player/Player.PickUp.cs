namespace LastCamp.Game.Objects;

// What he takes, and what he lets go.
public partial class Player
{
    public bool canPickAction() =>
        GetCurStateID() is GameEnum.CharState.Char_Idle or GameEnum.CharState.Char_Crouch or GameEnum.CharState.Char_Swimming
        && charData.currentBaseActionType == GameEnum.ActionType.Normal
        && charData.currentUpLayerAction is GameEnum.ActionLabel.UpIdle or GameEnum.ActionLabel.UpLayerPickup
        && charData.currentBaseAction != GameEnum.ActionLabel.Rescue
        && !needRescueTeammate
        && IsBattle;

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
}
