namespace LastCamp.Game.Combat;

/// <summary>Opens the shops of a battle and draws what they offer, alike on every peer.</summary>
public sealed class SteryShopManager : SingletonT<SteryShopManager>
{
    const int Guns = 0, Attachments = 1, Gear = 2, Always = 3;
    const int GunPicks = 4, ItemPicks = 2;
    internal const int ShopEffect = 2868;

    readonly List<ExcelData.StoreShootItem> candidates = [];

    /// <summary>Opens the shop for everybody who has none yet.</summary>
    public void BeginShop()
    {
        foreach (Player player in ObjManager.Instance.GetCharOnList())
        {
            CharData data = player.charData;
            if (data.SteryShopGun.Count > 0 && data.SteryShopItem.Count > 0)
                continue;
            // Made once, so that it need not load at the first purchase.
            ObjManager.Instance.CreatEffectById(ShopEffect, null, GameEnum.EffectType.Effect, true).recycleSelf();
            RefreshShopItem(data, 0);
        }
    }

    public void RefreshShopItem(CharData data, int RefreshCount)
    {
        data.SteryShopGun.Clear();
        data.SteryShopItem.Clear();
        Draw(Guns, GunPicks, data.SteryShopGun);
        Draw(Gear, ItemPicks, data.SteryShopItem);
        Draw(Attachments, ItemPicks, data.SteryShopItem);
        foreach (ExcelData.StoreShootItem row in ExcelData.StoreShoot.Values)
        {
            if (row.Type == Always)
                data.SteryShopItem.Add(row.ItemID);
        }
    }

    void Draw(int type, int picks, List<int> into)
    {
        candidates.Clear();
        float total = 0;
        foreach (ExcelData.StoreShootItem row in ExcelData.StoreShoot.Values)
        {
            if (row.Type != type)
                continue;
            candidates.Add(row);
            total += row.AIItemWeight;
        }
        for (; picks > 0; picks--)
        {
            // Drawn even when nothing is left: the next draws must find the stream where it belongs.
            float r = RandomSeed.inst.GetRandom(GameEnum.RandomType.Shop) * total;
            int at = 0;
            while (at < candidates.Count && r > candidates[at].AIItemWeight)
                r -= candidates[at++].AIItemWeight;
            if (at == candidates.Count)
                continue;
            into.Add(candidates[at].ItemID);
            total -= candidates[at].AIItemWeight;
            candidates.RemoveAt(at);
        }
    }
}
