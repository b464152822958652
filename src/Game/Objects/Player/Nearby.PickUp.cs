/*
 * Orders automatic pick-ups for a player who is steered here. PickUp chooses the source by mode
 * and settings, TakeFirst walks that list from the front, and Take sends a key command instead of
 * moving the item itself.
 */
namespace LastCamp.Game.Objects;

// What he takes without being asked.
partial class Nearby
{
    /// <summary>Picks up by itself what the settings allow; <paramref name="onPickUpItem"/> was just taken.</summary>
    internal void PickUp(Item? onPickUpItem)
    {
        if (!player.canPickAction() || !player.IsSteeredHere)
            return;
        if (IsBattleRoyale)
        {
            // Boxes go first: as long as InChests holds anything, what lies on the ground is not
            // tried.
            if (player.charData.autoPickupBox && InChests.Count > 0)
                PickUpFromChest();
            else if (player.charData.autoPickupNearItem)
                PickUpLying(onPickUpItem);
            return;
        }
        if (GameSettings.Instance.modeType == GameEnum.BattleModeType.TeachMode || Offered is not { } item)
            return;
        if (!item.chkCanPickUp())
            Offered = null;
        else if (item.isWeapon && player.weaponSystem.checkCanAutoPickUpTeamBattle_Gun(item.itemType))
            Take(item);
    }

    internal void PickUpFromChest() => TakeFirst(InChests, null);
    internal void PickUpLying(Item? onPickUpItem) => TakeFirst(Lying, onPickUpItem);

    void TakeFirst(List<Item> from, Item? except)
    {
        foreach (Item item in from)
        {
            // Without an exception the right side is null, which equals no id, so nothing is
            // skipped on that account.
            if (item.getItemPvpId() == except?.getItemPvpId() || !item.chkCanPickUp())
                continue;
            if (item.isWeapon ? player.weaponSystem.checkCanAutoPickUpWeapon_Gun(item) : player.GetBagPart().checkCanAutoPickUpItem(item))
            {
                Take(item);
                // One item per call; the order of the list decides which, and Lying is sorted with
                // the most wanted first.
                return;
            }
        }
    }

    void Take(Item item)
    {
        item.TryTikeFrame = ObjManager.CurrRenderFrameId;
        player.GetCmdPart().On_KeyState(GameEnum.KeyInput.PickUp, item.getItemPvpId(), 1);
    }
}
