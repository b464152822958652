/*
 * Keeps what is within the player's reach up to date and decides when to look again. Look is the
 * regular step: while he can pick things up, it refreshes items and boxes at intervals and runs
 * the pick-up timer, otherwise it empties the lists. Battle royale fills Lying from the map's
 * search trees, while the other modes keep a single Offered weapon out of the registry. The
 * searches share one scratch list, so a result has to be used before the next search begins.
 */
namespace LastCamp.Game.Objects;

/// <summary>
/// What lies and stands near a player, and what of it he wants. He looks for himself every few frames; what he does with it goes by commands.
/// </summary>
sealed partial class Nearby(Player player)
{
    const float TipSeconds = 3;

    /// <summary>Loose items within reach, in battle royale.</summary>
    internal readonly List<Item> Lying = new(16);

    /// <summary>The one weapon within reach, in the other modes.</summary>
    internal Item? Offered;

    /// <summary>Seconds since the last look around, and since the last automatic pick-up.</summary>
    internal float SinceLook, SincePickUp;

    /// <summary>
    /// The first holds raw search results and is overwritten by each search; the second is the
    /// ranked list that Finds and FindsOfWatched hand out and refill.
    /// </summary>
    readonly List<Item> found = new(16), finds = new(16);
    /// <summary>
    /// Render frame of the last tip. Tip sets it, and LookForLoot compares the time since then with
    /// TipSeconds.
    /// </summary>
    int tippedAt;

    static ObjManager Registry => ObjManager.Instance;
    static bool IsBattleRoyale => GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;

    /// <summary>
    /// Resets the state without a word to the scripts, unlike LoseItems and LoseChests.
    /// </summary>
    internal void Forget()
    {
        Chests.Clear();
        InChests.Clear();
        Lying.Clear();
        Offered = null;
        SinceLook = SincePickUp = 0;
        tippedAt = 0;
    }

    /// <summary>Looks around every few frames and picks up what the settings allow.</summary>
    internal void Look()
    {
        if (player.canPickAction())
        {
            if (IsDue())
            {
                LookForItems();
                LookForBoxes();
            }
            SincePickUp += GameSettings.Instance.fixDeltaTime;
            // Runs on its own timer, so a pick-up may work from lists that an earlier look has
            // filled.
            if (SincePickUp > 0.35f)
            {
                SincePickUp = 0;
                PickUp(null);
            }
            return;
        }
        LoseItems();
        LoseChests();
        if (player.charData.currentBaseAction == GameEnum.ActionLabel.Dash && IsDue())
            LookForBoxes();
    }

    /// <summary>
    /// Each call adds one step of time, so it may be asked only once per step, or the looks come
    /// too early.
    /// </summary>
    bool IsDue()
    {
        SinceLook += GameSettings.Instance.fixDeltaTime;
        MovePart move = player.GetMovePart();
        // A moving or jumping player looks again from 0.2 s on, a standing one only after more
        // than 0.3 s. With 0.25 s gone, the first looks and the second waits.
        if (move.isMoving || move.jumping ? SinceLook < 0.2f : SinceLook <= 0.3f)
            return false;
        SinceLook = 0;
        return true;
    }

    internal void LookForItems()
    {
        if (IsBattleRoyale)
            LookForLoot();
        else
            LookForWeapon();
    }

    void LookForLoot()
    {
        if (BattleManager.Instance?.BattlePhase is BattlePhase.Waiting or BattlePhase.Prepare || GameSceneManager.Instance is not { } map)
            return;
        // The searches below use player.rect, so it is brought up to date first.
        player.resetRect();
        bool watched = player.isCamTarget();
        for (int i = 0; i < Lying.Count; i++)
        {
            Item item = Lying[i];
            if (item.chkCanPickUp() && InReach(item))
                continue;
            // The next item moves into the freed place, so the index steps back. After removing
            // index 2, i falls to 1 and the loop raises it to 2 again.
            Lying.RemoveAt(i--);
            if (watched)
                TellTrigger(false, item);
        }

        FindAround(map.wpQuadTree, player.rect);
        AddFound(watched);
        if (watched && !GameSettings.IsServerPort)
        {
            // This wider search serves only the weapon effects. It overwrites the results at hand,
            // so it has to come after AddFound has used them.
            FindAround(map.wpQuadTree, Around(40));
            foreach (Item item in found)
                (item as Weapon)?.AddSpecialWeaponEffectCheck(player);
        }
        FindAround(map.itemQuadTree, player.rect);
        AddFound(watched);
        // TakeFirst goes through Lying from the front, so this order decides what is picked up by
        // itself.
        Lying.Sort(ByPriority);

        // Only for the device's own player, outside the airship, and at most once in TipSeconds.
        // Tip refills the scratch list, so it comes last.
        if (watched && player.GetCurStateID() != GameEnum.CharState.Char_AirShip && player.charData.PvpId == map.MypvpId && Registry.GetTimeDiff(tippedAt) >= TipSeconds)
            Tip(false);
    }

    bool LiesInReach(Item item) => item.chkCanPickUp() && !item.hasBoxOwner() && InReach(item);

    /// <summary>
    /// Reach is a property of the item: its own ColRadius counts, and the edge still belongs to it.
    /// </summary>
    bool InReach(Item item) => player.getBodyDic(item.trans.Position, 0, false) <= item.itemData.ColRadius;

    void FindAround(RectQuadTree<Item>? tree, Rect area)
    {
        // Cleared even when there is no tree, so that callers never see the results of an earlier
        // search.
        found.Clear();
        tree?.Search(area, found);
    }

    /// <summary>A square on the ground around the player's footprint.</summary>
    internal Rect Around(float side)
    {
        Rect rect = player.rect;
        // Keeps the centre and changes only the size. For X 10, Width 2 and side 40, X becomes 10
        // + (2 - 40) / 2 = -9, and the centre stays at 11.
        return new(rect.X + (rect.Width - side) / 2, rect.Y + (rect.Height - side) / 2, side, side);
    }

    void AddFound(bool watched)
    {
        foreach (Item item in found)
        {
            // The search goes by rectangle, so the true reach is checked here. Items already in
            // Lying are passed over, or they would be listed and told twice.
            if (!LiesInReach(item) || Lying.Contains(item))
                continue;
            Lying.Add(item);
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
    void LookForWeapon()
    {
        // The distance a new weapon has to undercut: 2 when nothing is offered, otherwise that of
        // the offered one. With a weapon held out at 1.2, another at 1.0 replaces it, but one at
        // 1.2 does not.
        float toBeat = 2;
        if (Offered is { } held)
        {
            if (held.chkCanPickUp())
                toBeat = player.getBodyDic(held.trans.Position, 0, false);
            if (!held.chkCanPickUp() || toBeat > held.itemData.ColRadius)
                Offered = null;
        }

        Weapon? best = null;
        float nearest = 3;
        foreach (Weapon weapon in Registry.GetWeaponOnList())
        {
            if (!weapon.chkCanPickUp())
                continue;
            float distance = player.getBodyDic(weapon.trans.Position, 0, false);
            // At equal distance the weapon found first stays, and none at 3 or beyond is
            // considered.
            if (distance >= nearest || distance > weapon.itemData.ColRadius)
                continue;
            best = weapon;
            nearest = distance;
        }

        bool watched = player.isCamTarget() && !SyncDeadReplay.isBeginToDeadPlay();
        if (best is not null && toBeat > nearest && !ReferenceEquals(best, Offered))
        {
            Offered = best;
            // A melee weapon becomes the offer as well, but the scripts are not told of it.
            if (watched && best is not Melee)
                EventCenter.sendForLua(SystemEvent.ITEM_ON_CANPICKUP_WEAPON, true, (Item)best);
        }
        // Sent at each look that ends without an offer, not only when one is lost.
        if (watched && Offered is null)
            EventCenter.sendForLua(SystemEvent.ITEM_ON_CANPICKUP_WEAPON, false);
    }

    internal void LoseItems()
    {
        if (IsBattleRoyale)
        {
            bool watched = player.isCamTarget();
            // When nobody watches, the loop ends at once and the list is just cleared.
            for (int i = 0; watched && i < Lying.Count; i++)
                TellTrigger(false, Lying[i]);
            Lying.Clear();
        }
        else if (Offered is not null)
        {
            Offered = null;
            if (!SyncDeadReplay.isBeginToDeadPlay())
                EventCenter.sendForLua(SystemEvent.ITEM_ON_CANPICKUP_WEAPON, false);
        }
    }

    /// <summary>What lay here or in a box has come into his hands.</summary>
    internal void Took(Item item)
    {
        bool watched = player.isCamTarget() && !SyncDeadReplay.isBeginToDeadPlay();
        // Remove stands first so that the item leaves Lying whether or not anybody watches.
        if (Lying.Remove(item) && watched)
            EventCenter.sendForLua(SystemEvent.ITEM_ON_PLAYER_TRIGGER, false, item, item.itemType, item.getItemCount(), item.getItemId(), true);
        // Only tells the scripts; InChests itself is left as it is here.
        if (watched && InChests.Contains(item))
            EventCenter.sendForNativeLua(SystemEvent.NEAR_CHEST_LIST_CHANGE, player.charData.PvpId, item.getItemPvpId());
    }

    /// <summary>The same outside battle royale.</summary>
    internal void TookOffered(Item item)
    {
        // Taking some other item leaves the present offer standing.
        if (!ReferenceEquals(item, Offered))
            return;
        Offered = null;
        if (player.isCamTarget() && !SyncDeadReplay.isBeginToDeadPlay())
            EventCenter.sendForLua(SystemEvent.ITEM_ON_CANPICKUP_WEAPON, false);
    }
}
