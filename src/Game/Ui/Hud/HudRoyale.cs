namespace LastCamp.Game.Ui;

/// <summary>What only a battle royale shows: who is left, the flight, finds, coins, and the ways back into the fight.</summary>
[AutoRegistLua]
public sealed class HudRoyale
{
    const int MostFinds = 8;

    readonly HashSet<int> camps = [];
    readonly List<HudFind> finds = [];

    /// <summary>The squads fight, or the last one has just won.</summary>
    public bool Running { get; private set; }

    public bool Over { get; private set; }

    /// <summary>Seconds left to choose a fighter. Leaders have the fewest.</summary>
    public float ChoiceRest { get; private set; }

    /// <summary>Seconds until the air ship leaves.</summary>
    public float ShipRest { get; private set; }

    public HudFlight Flight { get; } = new();

    public int Alive { get; private set; }

    /// <summary>Camps of which somebody lives.</summary>
    public int Camps { get; private set; }

    // The own player's
    public int Kills { get; private set; }
    public int Coins { get; private set; }

    /// <summary>Nobody of the own camp lives any more, so nobody can come back either.</summary>
    public bool CampOut { get; private set; }

    /// <summary>What the own next return costs, and for how many seconds one can come back at all.</summary>
    public int ReturnPrice { get; private set; }

    public float ReturnChance { get; private set; }

    /// <summary>Whom the own player may still take revenge on, and for how many seconds; 0 for nobody.</summary>
    public int RevengeId { get; private set; }

    public float RevengeRest { get; private set; }

    /// <summary>A mate who asks to be paid for, and what he lacks; 0 for nobody.</summary>
    public int AskingId { get; private set; }

    public int AskedCoins { get; private set; }

    // What the watched fighter carries
    public int Healing { get; private set; }
    public int Mending { get; private set; }

    /// <summary>The kind of grenade in hand or at hand, and how many there are of it.</summary>
    public int GrenadeId { get; private set; }

    public int Grenades { get; private set; }

    /// <summary>How many things the watched fighter could take where he stands.</summary>
    public int FindCount { get; private set; }

    /// <summary>One of them, from 0, the best first. The object of a place is always the same.</summary>
    public HudFind Find(int place)
    {
        while (finds.Count <= place)
            finds.Add(new HudFind());
        return finds[place];
    }

    /// <summary>Who lives and comes after a fighter, or before him with a negative step; 0 for nobody.</summary>
    public int NextAlive(int pvpId, int step)
    {
        List<Player> players = ObjManager.Instance.GetCharOnList();
        int at = players.FindIndex(p => p.charData.PvpId == pvpId), count = players.Count;
        for (int i = 1; i <= count; i++)
        {
            Player next = players[((at + Math.Sign(step) * i) % count + count) % count];
            if (!next.isDead && !next.IsDeadState())
                return next.charData.PvpId;
        }
        return 0;
    }

    internal void Take(int ownId, HudFighter watched)
    {
        var rules = BattleManager.Instance?.BattleScene?.logic as BattleLogic_BattleRoyale;
        Running = rules?.Phase is BattlePhase.Battle or BattlePhase.Finished;
        Over = rules?.Phase == BattlePhase.Finished;
        var choice = rules?.GetCurState() as BattleRoyaleReadyState;
        ShipRest = choice?.RestSeconds ?? 0;
        ChoiceRest = choice?.ChoiceRest(BattleData.Instance.GetPlayerByPvpId(ownId)?.OrderInTeam ?? 0) ?? 0;
        // The tutorial teaches to use what one carries.
        bool carries = Running || GameSettings.Instance.modeType == GameEnum.BattleModeType.TeachMode;
        Player? seen = carries ? ObjManager.Instance.GetCharacterByPvpId(watched.PvpId) : null;
        GatherBag(seen?.GetBagPart());
        Flight.Take(Running ? seen : null, watched.PvpId == ownId);
        GatherFinds(Running && !Over && Flight.OnGround && !watched.Out && !watched.Down ? seen : null, watched.PvpId == ownId);
        (CampOut, ReturnChance, RevengeId, AskingId) = (false, 0, 0, 0);
        if (!Running)
            return;
        GatherCamps();
        if (BattleData.Instance.GetPlayerByPvpId(ownId) is { } own)
            GatherOwn(own);
    }

    void GatherCamps()
    {
        camps.Clear();
        Alive = 0;
        foreach (Player player in ObjManager.Instance.GetCharOnList())
        {
            // Whoever lies downed still counts.
            if (player.charData.PvpId <= 0 || player.isDead || player.IsDeadState())
                continue;
            Alive++;
            camps.Add(player.charData.camp);
        }
        Camps = camps.Count;
    }

    void GatherOwn(PlayerBattleInfo own)
    {
        (Kills, Coins) = (own.KillTimes, own.battleCoinCount);
        CampOut = !camps.Contains(own.Camp);
        ReturnPrice = BattleRoyaleBattlingState.PriceOf(own);
        ReturnChance = CampOut || Over ? 0 : BattleRoyaleBattlingState.ReviveSeconds;
        RevengeRest = BattleRoyaleBattlingState.RevengeSeconds(own);
        RevengeId = RevengeRest > 0 ? own.RevengeTargetPvpId : 0;
        (AskingId, AskedCoins) = (0, 0);
        if (ReturnChance <= 0 || BattleData.Instance.GetCamp(own.Camp) is not { } camp)
            return;
        foreach (PlayerBattleInfo mate in camp.players.Values)
        {
            if (mate != own && mate.isNeedHelpRevive && ObjManager.Instance.checkDeadByPvpId(mate.PvpId))
                (AskingId, AskedCoins) = (mate.PvpId, Math.Max(BattleRoyaleBattlingState.PriceOf(mate) - mate.battleCoinCount, 0));
        }
    }

    void GatherBag(BagPart? bag)
    {
        Healing = Mending = Grenades = GrenadeId = 0;
        if (bag is null)
            return;
        GrenadeId = bag.NextGrenade?.getItemId() ?? 0;
        foreach (Item? item in bag.itemBag)
        {
            if (item is null)
                continue;
            if (item.itemType == GameEnum.ItemType.Drug_Healing)
                Healing += item.getItemCount();
            else if (item.itemType == GameEnum.ItemType.Drug_Armoring)
                Mending += item.getItemCount();
            else if (item.getItemId() == GrenadeId)
                Grenades += item.getItemCount();
        }
    }

    void GatherFinds(Player? seen, bool isOwn)
    {
        FindCount = 0;
        if (seen is null)
            return;
        Item? next = isOwn ? seen.Nearby.Best() : null;
        foreach (Item item in isOwn ? seen.Nearby.Finds() : seen.Nearby.FindsOfWatched())
        {
            if (FindCount < MostFinds)
                Find(FindCount++).Take(item, seen.Nearby.HasPlaceFor(item), item == next);
        }
    }
}
