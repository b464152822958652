namespace LastCamp.Game.Bots;

/// <summary>Looks for something on the ground that is worth the way, and takes its place as the goal to walk to.</summary>
public abstract class FindItemTask : BotTask
{
    public float FovAngle = 180;
    public float Radius = 15;

    List<Item> nearitemList = null!, itemList = null!;
    Comparison<Item> byDistance = null!;
    Player bot = null!;
    Rect rect;

    protected static bool Royale => GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;

    protected virtual bool Weapons => false;
    protected virtual int Among => 0; // choose among so many of the nearest; 0 for the nearest itself

    protected override void OnTaskAwake()
    {
        nearitemList ??= [];
        itemList ??= [];
        byDistance ??= (a, b) => Distance(a).CompareTo(Distance(b));
        rect = new Rect(0, 0, 2 * Radius, 2 * Radius);
    }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? finder) || !Begin(finder))
            return TaskResult.Failure;
        bot = finder;
        nearitemList.Clear();
        itemList.Clear();
        Gather();
        foreach (Item item in nearitemList)
        {
            if (!item.isRecycleState && item.IsGrounded(false) && Wants(bot, item))
                itemList.Add(item);
        }
        if (itemList.Count == 0)
            return TaskResult.Failure;
        Take(bot, Choose());
        return TaskResult.Success;
    }

    protected override void OnTaskReset() { }

    protected virtual bool Begin(Player bot) => true;
    protected abstract bool Wants(Player bot, Item item);
    protected virtual void Take(Player bot, Item item) => bot.charData.AFC_Pos = item.trans.Position;

    protected bool IsInView(Player bot, Item item) => MyMath.withinSight(item.trans.Position, bot.trans.Position, bot.trans.Forward, Radius, FovAngle) > 0;

    /// <summary>In battle royale a bot goes for a thing once, only where it is safe, and when no mate is on his way there who needs it as much.</summary>
    protected static bool IsWorthTheWay(Player bot, Item item) =>
        !Royale || (!bot.charData.AI_SearchedPointInsIdDic.ContainsKey(item.getItemPvpId()) && PoisonCircleManager.Instance?.InCircle(item.trans.Position) != false
            && Checks.IsWithSquad(bot, item.trans.Position) && !IsLeftToMate(bot, item.trans.Position));

    static bool IsLeftToMate(Player bot, V3 place)
    {
        const float Same = 0.5f;
        foreach (Player mate in new Squad(bot))
        {
            if (mate != bot && !mate.IsDeadState() && (bot.weaponSystem.hasGun() || !mate.weaponSystem.hasGun()) && SimMath.Distance(mate.charData.AFC_Pos, place) < Same)
                return true;
        }
        return false;
    }

    protected static void TakeOnce(Player bot, Item item)
    {
        bot.charData.AFC_Pos = item.trans.Position;
        if (Royale)
            bot.charData.AI_SearchedPointInsIdDic[item.getItemPvpId()] = true;
    }

    void Gather()
    {
        if (Royale)
        {
            V3 at = bot.trans.Position;
            var around = new Rect(at.X - rect.Width / 2, at.Z - rect.Height / 2, rect.Width, rect.Height);
            GameSceneManager? map = GameSceneManager.Instance;
            (Weapons ? map?.wpQuadTree : map?.itemQuadTree)?.Search(around, nearitemList);
            if (!Checks.CanShoot(bot, 0))
                AddInBoxes(at);
        }
        else if (Weapons)
        {
            foreach (Weapon weapon in ObjManager.Instance.GetWeaponOnList())
                AddNear(weapon);
        }
        else
        {
            foreach (Item item in ObjManager.Instance.GetItemOnList())
                AddNear(item);
        }
    }

    /// <summary>Whoever can't defend himself also looks into boxes, above all those of the fallen.</summary>
    void AddInBoxes(V3 at)
    {
        foreach (BattleBuilding building in ObjManager.Instance.GetBuildingOnList())
        {
            if (building is ChestBox { isDead: false } box && SimMath.Distance(box.trans.Position, at) < Radius)
                nearitemList.AddRange(box.boxItemList);
        }
    }

    void AddNear(Item item)
    {
        if (Distance(item) <= Radius)
            nearitemList.Add(item);
    }

    float Distance(Item item) => bot.getDic(item.trans.Position, 0, true, true);

    Item Choose()
    {
        if (Among >= 1 && itemList.Count > 1)
        {
            if (itemList.Count > Among)
                itemList.InsertionSort(byDistance);
            return itemList[RandomSeed.inst.RandomIntMax(GameEnum.RandomType.AI, 0, Math.Min(Among, itemList.Count) - 1)];
        }
        Item best = itemList[0];
        float nearest = 999;
        foreach (Item item in itemList)
        {
            float distance = Distance(item);
            if (distance >= nearest)
                continue;
            best = item;
            nearest = distance;
        }
        return best;
    }
}
