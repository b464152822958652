namespace LastCamp.Game.Bots;

/// <summary>Buys what the bot lacks most, and waits until it lies there: a gun first, then protection, then something to heal with.</summary>
public sealed class GoShopping : BotTask
{
    const float Delivery = 2.2f, Pause = 20;

    /// <summary>Coins that stay for a mate's return. Whoever has no gun, or is badly hurt, spends all.</summary>
    public int Savings = 100;

    /// <summary>Hit points from which down nothing is bought before something to heal with.</summary>
    public int BadlyHurt = 50;

    float left;
    int last;

    protected override void OnTaskStart()
    {
        left = 0;
        if (!CanAct(out Player? bot) || ObjManager.Instance.GetTimeDiff(last) is > 0 and < Pause || bot.GetCurStateID() != GameEnum.CharState.Char_Idle || Choose(bot) is not { } wanted)
            return;
        left = Delivery;
        last = ObjManager.CurrRenderFrameId;
        bot.GetCmdPart().On_Joy_Up(false);
        bot.GetSteryShopPart().BuyItem(wanted);
    }

    protected override TaskResult OnTaskUpdate()
    {
        if (left <= 0 || !CanAct(out Player? bot))
            return TaskResult.Failure;
        left -= Step;
        if (left > 0)
            return TaskResult.Running;
        bot.charData.AFC_Pos = bot.GetSteryShopPart().CreatPos;
        return TaskResult.Success;
    }

    protected override void OnTaskReset() { }

    /// <summary>What he lacks most and can pay.</summary>
    public int? Choose(Player bot)
    {
        int coins = bot.Info?.battleCoinCount ?? 0;
        if (!bot.weaponSystem.hasGun())
            return Best(bot.charData.SteryShopGun, coins, static (_, _) => true, bot);
        int? cure = bot.charData.HPCur <= BadlyHurt ? Best(bot.charData.SteryShopItem, coins, static (b, row) => Heals(row) && Lacks(b, row), bot) : null;
        return cure ?? Best(bot.charData.SteryShopItem, coins - Savings, Lacks, bot);
    }

    /// <summary>The dearest that the bot can pay and wants.</summary>
    static int? Best(List<int> offer, int coins, Func<Player, ExcelData.StoreShootItem, bool> wants, Player bot)
    {
        ExcelData.StoreShootItem? best = null;
        foreach (int id in offer)
        {
            if (ExcelData.StoreShoot.Find(id) is { } row && row.Price < coins && row.Price > (best?.Price ?? 0)
                && !(row.Repeat == 1 && bot.charData.SteryShopIsBuy.Contains(id)) && wants(bot, row))
                best = row;
        }
        return best?.ItemID;
    }

    static bool Heals(ExcelData.StoreShootItem row) => (GameEnum.ItemType)row.TypeID == GameEnum.ItemType.Drug_Healing;

    static bool Lacks(Player bot, ExcelData.StoreShootItem row)
    {
        BagPart bag = bot.GetBagPart();
        return (GameEnum.ItemType)row.TypeID switch
        {
            GameEnum.ItemType.Armor => IsBetter(row, bag.curArmor),
            GameEnum.ItemType.Helmet => IsBetter(row, bag.curHelmet),
            GameEnum.ItemType.Drug_Healing => !bag.HasDrugHealing(),
            GameEnum.ItemType.Drug_Armoring => bot.charData.ShieldMax > 0 && !bag.HasDrugArmoring(),
            _ => false,
        };
    }

    static bool IsBetter(ExcelData.StoreShootItem row, Item? worn) => worn is null || row.Quality > (int)worn.itemData.itemQuality;
}
