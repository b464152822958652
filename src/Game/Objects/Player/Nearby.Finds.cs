namespace LastCamp.Game.Objects;

// Which of the things near him is worth the most.
partial class Nearby
{
    // How much he wants a find, the most first.
    const int Useful = 0, Dropped = 1, JustTouched = 2, AsGood = 3, NoPlace = 4;

    static readonly Comparison<Item> ByPriority = Compare;

    Comparison<Item>? byDistance;
    Predicate<Item>? staysLying;

    /// <summary>The nearest thing worth walking to; the scripts also hear of the one after it.</summary>
    internal Item? Tip(bool aiUse)
    {
        if (BattleManager.Instance?.BattlePhase != BattlePhase.Battle || GameSceneManager.Instance is not { } map)
            return null;
        tippedAt = ObjManager.CurrRenderFrameId;
        player.resetRect();
        Rect area = Around(100);
        found.Clear();
        bool first = player.weaponSystem.hasWeaponByPos(1), second = player.weaponSystem.hasWeaponByPos(2);
        if (!first || !second)
            map.wpQuadTree?.Search(area, found);
        if (first || second)
            map.itemQuadTree?.Search(area, found);
        for (int i = found.Count - 1; i >= 0; i--)
        {
            Item item = found[i];
            if (SimMath.Distance(item.trans.Position, player.trans.Position) > 100 || item.hasBoxOwner() || !IsWorthIt(item, aiUse))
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
        bool bot = aiUse && player.charData.Is_AI;
        bool wanted = item.itemIDType == GameEnum.ItemIDType.Mountings
            || (bot && item.itemIDType is GameEnum.ItemIDType.Equip or GameEnum.ItemIDType.PerkCards)
            ? player.GetBagPart().checkCanAutoPickUpItem(item)
            : item.itemType == GameEnum.ItemType.Gun && (IsBetterThan(item, 1) || IsBetterThan(item, 2));
        if (!wanted || !bot)
            return wanted;
        return !player.charData.AI_SearchedPointInsIdDic.ContainsKey(item.getItemPvpId())
            && PoisonCircleManager.Instance?.InCircle(item.trans.Position) != false;
    }

    bool IsBetterThan(Item gun, int pos) => player.weaponSystem.getWeaponByPos(pos) is not { } held || gun.itemData.itemQuality > held.itemData.itemQuality;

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
    internal Item? Nearest(float side)
    {
        player.resetRect();
        FindAround(GameSceneManager.Instance?.itemQuadTree, Around(side));
        for (int i = found.Count - 1; i >= 0; i--)
        {
            if (!player.GetBagPart().checkCanAutoPickUpItem(found[i]))
                found.RemoveAt(i);
        }
        if (found.Count < 2)
            return null;
        SortByDistance();
        return found[0];
    }

    void SortByDistance() => found.Sort(byDistance ??= CompareDistance);

    /// <summary>What is most wanted first; equal items by their battle id, so that every peer has the same order.</summary>
    internal static int Compare(Item a, Item b)
    {
        int order = b.PickupPriority().CompareTo(a.PickupPriority());
        return order != 0 ? order : a.getItemPvpId().CompareTo(b.getItemPvpId());
    }

    internal int CompareDistance(Item a, Item b)
    {
        int order = player.getDic(a.trans.Position, 0, true, true).CompareTo(player.getDic(b.trans.Position, 0, true, true));
        return order != 0 ? order : a.getItemPvpId().CompareTo(b.getItemPvpId());
    }

    /// <summary>
    /// What the pick-up key would take. It leaves what would only be changed for something as good, and for a moment what he has just let go,
    /// or pressing it quickly would take the same things again and again. A click in the bag takes them, too.
    /// </summary>
    internal Item? Best()
    {
        if (!IsBattleRoyale)
            return Offered is { itemType: GameEnum.ItemType.Gun } gun && !gun.hasOwner() ? gun : null;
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
        AddFinds(Lying, ends);
        AddFinds(InChests, ends);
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
            if (building is ChestBox { isDead: false } chest && IsBeside(chest))
                AddFinds(chest.boxItemList, ends);
        }
        return finds;
    }

    void AddLying(RectQuadTree<Item>? tree, Span<int> ends)
    {
        V3 at = player.nodeTrans.Position;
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
        : player.GetBagPart().WearsAsGood(item) ? AsGood
        : BagPart.IsAskedFor(item) || BagPart.IsOwnDrop(DropsLike(item), item, BagPart.FramesBetweenTries) ? JustTouched
        : BagPart.IsOwnDrop(DropsLike(item), item) ? Dropped
        : Useful;

    IDictionary<int, int> DropsLike(Item item) => item.isWeapon ? player.weaponSystem.dropedWeapon : player.GetBagPart().dropedItems;

    internal bool HasPlaceFor(Item item) => item.isWeapon || player.GetBagPart().CanPickUp(item);
}
