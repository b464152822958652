namespace LastCamp.Game.Combat;

/// <summary>
/// What one player carries besides weapons: a row of slots, perk cards, Ravlen items and stones, and the worn backpack, helmet and armour.
/// Every peer changes its copy by the same commands.
/// </summary>
[AutoRegistLua]
public sealed partial class BagPart
{
    const int VolumeRow = 23, UsualVolume = 8;
    const int FragmentSlots = 3, RavlenSlots = 4;

    // An empty slot holds null.
    public List<Item?> itemBag = [];
    public List<Item?> fragmentBag = [];
    public List<Item?> ravlenBag = [];

    public Item? curBag, curHelmet, curArmor;
    public Item? ravlenStone;

    /// <summary>When this player dropped what, by battle id.</summary>
    public readonly OrderedDictionary<int, int> dropedItems = [];

    public int defaultVolume;

    /// <summary>Slots, with those of the worn backpack.</summary>
    public int curBagVolume;

    readonly Gun?[] tempGuns = new Gun?[2];
    Player? _char;

    static int Now => ObjManager.CurrRenderFrameId;

    public void Init(Character? owner)
    {
        _char = owner as Player;
        Empty();
    }

    /// <summary>Forgets everything; the items are somebody else's business by now.</summary>
    public void Reset()
    {
        Empty();
        Tell(SystemEvent.ON_UPDATE_BAG);
    }

    public void Release()
    {
        itemBag.Clear();
        fragmentBag.Clear();
        ravlenBag.Clear();
        Forget();
        _char = null;
    }

    void Empty()
    {
        Forget();
        defaultVolume = curBagVolume = ExcelData.BattleConfig.Find(VolumeRow) is { Para: [var slots, ..] } ? (int)slots : UsualVolume;
        Clear(itemBag, defaultVolume);
        Clear(fragmentBag, FragmentSlots);
        Clear(ravlenBag, RavlenSlots);
    }

    void Forget()
    {
        curBag = curHelmet = curArmor = ravlenStone = null;
        dropedItems.Clear();
        leftUseItemId = rightUseItemId = 0;
        setUseItemFrameIdLeft = setUseItemFrameIdRight = 0;
        Array.Clear(tempGuns);
    }

    static void Clear(List<Item?> bag, int slots)
    {
        bag.Clear();
        for (int i = 0; i < slots; i++)
            bag.Add(null);
    }

    /// <summary>Somebody looks at this bag.</summary>
    public bool NeedSendToLua() => !GameSettings.IsServerPort && _char is not null && _char.isCamTarget();

    void Tell(string name)
    {
        if (NeedSendToLua())
            EventCenter.sendForLua(name);
    }

    /// <summary>The guns of both slots, in an array that the next call fills anew.</summary>
    public Gun?[] GetGunList()
    {
        WeaponSystem? weapons = _char?.weaponSystem;
        tempGuns[0] = weapons?.getWeaponByPos(1) as Gun;
        tempGuns[1] = weapons?.getWeaponByPos(2) as Gun;
        return tempGuns;
    }

    public int GetItemCount(int itemId)
    {
        int count = ravlenStone?.getItemId() == itemId ? ravlenStone.getItemCount() : 0;
        foreach (Item? item in itemBag)
        {
            if (item?.getItemId() == itemId)
                count += item.getItemCount();
        }
        return count;
    }

    public Item? GetItemById(int itemId) => ravlenStone?.getItemId() == itemId ? ravlenStone : GetItemById(itemId, -1);

    /// <summary>Another stack of the same.</summary>
    public Item? GetItemById(int itemId, int ignorePvpId)
    {
        foreach (Item? item in itemBag)
        {
            if (item?.getItemId() == itemId && item.getItemPvpId() != ignorePvpId)
                return item;
        }
        return null;
    }

    public Item? GetItemByPvpId(int pvpId)
    {
        if (ravlenStone?.getItemPvpId() == pvpId)
            return ravlenStone;
        foreach (Item? item in itemBag)
        {
            if (item is { isRecycleState: false } && item.getItemPvpId() == pvpId)
                return item;
        }
        return null;
    }

    /// <summary>What is left of a hit there: a helmet softens those to the head.</summary>
    public float GetDamageRate(GameEnum.HitPos pos) =>
        pos == GameEnum.HitPos.Head && curHelmet is BattleItem { batItemData: { } row } ? (100 - row.ReduceDmgRate) / 100f : 1;

    public int GetReduceDmgRate() => curHelmet is BattleItem { batItemData: { } row } ? row.ReduceDmgRate : 0;

    /// <summary>Coins that strike: more damage for a rich player with that buff, in 1/10000.</summary>
    public int GetCoinToATKRate() =>
        _char is { charData.CoinToATKBuff: > 0 and var each, Info: { } info } ? (int)MathF.Floor(each * info.battleCoinCount / 100f) : 0;

    public int GetRavlenStoneDamageRate() =>
        _char?.charData is { RavlenStoneAtkBuff: > 0 } data && data.AngerCur >= data.AngerMax && ravlenStone?.getItemCount() is > 0 and var stones
            ? data.RavlenStoneAtkBuff * stones
            : 0;

    /// <summary>The most wanted first, then the larger stacks; empty slots last.</summary>
    public void SortBag()
    {
        for (int end = itemBag.Count - 1; end > 0; end--)
        {
            for (int j = 0; j < end; j++)
            {
                if (ComesLater(itemBag[j], itemBag[j + 1]))
                    (itemBag[j], itemBag[j + 1]) = (itemBag[j + 1], itemBag[j]);
            }
        }
    }

    static bool ComesLater(Item? item, Item? next)
    {
        if (item is null || next is null)
            return item is null && next is not null;
        int order = item.PickupPriority() - next.PickupPriority();
        return order < 0 || (item.getItemId() == next.getItemId() && item.getItemCount() < next.getItemCount());
    }

    /// <summary>The record keeps the perk cards across a death.</summary>
    public void UpdateOutsideItems()
    {
        if (_char?.Info is not { } info)
            return;
        info.outsideItems.Clear();
        foreach (Item? card in fragmentBag)
            info.outsideItems.Add(card?.getItemPvpId() ?? 0);
    }

    public void UpdateRavlenSkill(bool isPickUp)
    {
        if (NeedSendToLua())
            EventCenter.sendForLua(SystemEvent.ON_RAVLEN_ITEM_UPDATE, isPickUp);
    }

    public void UpdateRavlenSkill(bool isPickUp, Item item)
    {
        if (NeedSendToLua())
            EventCenter.sendForLua(SystemEvent.ON_RAVLEN_ITEM_UPDATE, isPickUp, item);
    }

    public void UpdateRavlenSkillIsFull(Item item)
    {
        if (NeedSendToLua())
            EventCenter.sendForLua(SystemEvent.ON_RAVLEN_ITEM_ISFULL, item);
    }
}
