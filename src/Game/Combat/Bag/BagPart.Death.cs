namespace LastCamp.Game.Combat;

public sealed partial class BagPart
{
    /// <summary>The one perk card that a death costs.</summary>
    const int UnsafeFragment = 1;

    /// <summary>Out of everybody's sight and reach.</summary>
    static readonly V3 Limbo = new(0, 10000, 0);

    readonly List<Item> lost = [];

    /// <summary>Takes out the perk cards that a dead player loses; the others wait for the return. The list lives until the next call.</summary>
    public List<Item> RemoveUnsafeItem()
    {
        lost.Clear();
        for (int i = fragmentBag.Count - 1; i >= 0; i--)
        {
            if (fragmentBag[i] is not { } card)
                continue;
            if (i == UnsafeFragment)
            {
                lost.Add(card);
                fragmentBag[i] = null;
            }
            else
            {
                card.nodeTrans.Position = Limbo;
                card.OnGround();
            }
        }
        UpdateOutsideItems();
        return lost;
    }

    /// <summary>Takes out all Ravlen items and ends what they did. The list lives until the next call.</summary>
    public List<Item> RemoveUnsafeRavlenItem()
    {
        lost.Clear();
        for (int i = 0; i < ravlenBag.Count; i++)
        {
            if (ravlenBag[i] is not { } item)
                continue;
            lost.Add(item);
            EndRavlenBuff(item);
            ravlenBag[i] = null;
        }
        return lost;
    }

    /// <summary>Gives a player who is back the perk cards that his record has kept.</summary>
    public void ResetSafeItems()
    {
        if (_char is not { Info: { } info } player)
            return;
        for (int i = 0; i < info.outsideItems.Count && i < fragmentBag.Count; i++)
        {
            Item? card = ObjManager.Instance.GetItemByPvpId(info.outsideItems[i]);
            fragmentBag[i] = card;
            if (card is null)
                continue;
            card.nodeTrans.Position = player.nodeTrans.Position;
            card.OnPickUp(player);
        }
    }

    /// <summary>The item has ended elsewhere.</summary>
    public void RemoveItemOnDead(Item item)
    {
        if (TakeOut(item))
            SortBag();
        UpdateWeaponBackMagazime();
    }

    /// <summary>Tells the clients what is in which slot, and how many.</summary>
    public void SendSyncBagItems()
    {
        if (_char is not { } player)
            return;
        for (int i = 0; i < itemBag.Count; i++)
        {
            itemBag[i]?.ServerSyncSend();
            SyncServerGameFrame.Instance?.addSyncBagItem(player.charData.PvpId, i);
        }
    }

    /// <summary>Takes over one slot as the server has it; -1 to -3 are the worn backpack, helmet and armour.</summary>
    public void SyncOneItem(int bagVolum, int idx, int itemPvpId)
    {
        if (GameSettings.IsServerPort || _char is not { } player || bagVolum < 0)
            return;
        if (itemBag.Count != bagVolum)
            FollowVolume(bagVolum);
        Item? item = ObjManager.Instance.GetItemByPvpId(itemPvpId);
        switch (idx)
        {
            case -1:
                curBag = item;
                break;
            case -2:
                curHelmet = item;
                break;
            case -3:
                curArmor = item;
                break;
            case >= 0 when idx < itemBag.Count:
                itemBag[idx] = item;
                break;
            default:
                DebugLog.LogError("The bag has no such place:", bagVolum, idx, itemPvpId);
                return;
        }
        item?.OnPickUp(player);
        // What he has used up since then leaves no gap.
        if (idx == itemBag.Count - 1)
            SortBag();
        UpdateWeaponBackMagazime();
    }

    void FollowVolume(int volume)
    {
        DebugLog.Log("The bag has another size now:", volume, itemBag.Count);
        while (itemBag.Count < volume)
            itemBag.Add(null);
        for (int i = itemBag.Count - 1; i >= volume; i--)
        {
            if (itemBag[i] is not null)
                DebugLog.LogError("A thing lies beyond the end of the bag:", i);
            itemBag.RemoveAt(i);
        }
        curBagVolume = volume;
    }
}
