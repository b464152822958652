namespace LastCamp.Game.Bots;

static partial class Checks
{
    static Check[] Supplies =>
    [
        new("HasHpItemChk_AI", static (b, _) => b.GetBagPart().HasDrugHealing()) { YesSetting = "successReturn", NoSetting = "failureReturn" },
        new("HasShieldItemChk_AI", static (b, _) => b.GetBagPart().HasDrugArmoring()) { YesSetting = "successReturn", NoSetting = "failureReturn" },
        new("HasItemChk_AI", static (b, type) => b.GetBagPart().HasItem((GameEnum.ItemType)(int)type))
        {
            Setting = "itemType", Kind = typeof(GameEnum.ItemType), Usual = (int)GameEnum.ItemType.Drug_Healing, YesSetting = "successReturn", NoSetting = "failureReturn",
        },
        new("LowHpChk_AI", static (b, low) => b.charData.HPCur <= low)
            { Setting = "lowHP", Kind = typeof(Shared), Usual = 70, No = TaskResult.Running, NoSetting = "onceReturn" },
        new("LowHpFarDicChk_AI", static (b, low) => b.charData.HPCur <= low)
            { Setting = "lowHP", Kind = typeof(int), Usual = 20, No = TaskResult.Running, NoSetting = "onceReturn" },
        new("LowShieldChk_AI", static (b, low) => ShieldIs(b, (float)b.charData.ShieldCur / b.charData.ShieldMax <= low / 100))
            { Setting = "lowShield", Kind = typeof(int), Usual = 30, No = TaskResult.Running, NoSetting = "onceReturn" },
        new("NoMaxHpChk_AI", static (b, _) => b.charData.HPCur < b.charData.HpMax) { NoSetting = "onceReturn" },
        new("NoMaxShieldChk_AI", static (b, _) => ShieldIs(b, b.charData.ShieldCur < b.charData.ShieldMax)) { NoSetting = "onceReturn" },

        new("UseItem_AI", static (b, type) =>
        {
            if (b.charData.currentUpLayerAction == GameEnum.ActionLabel.UseItem)
                return false;
            b.GetBagPart().UseDrug((GameEnum.ItemType)(int)type);
            return true;
        }) { Setting = "itemType", Kind = typeof(GameEnum.ItemType), Usual = (int)GameEnum.ItemType.Drug_Healing },
        new("PickUp_AI", static (b, _) =>
        {
            b.AI_CheckNear();
            return true;
        }),
        new("CanGetNextItemTipsChk_AI", static (b, _) =>
        {
            if (b.getNextTipsItem(true) is not { } item)
                return false;
            b.charData.AFC_Pos = item.trans.Position;
            if (Royale)
                b.charData.AI_SearchedPointInsIdDic[item.getItemPvpId()] = true;
            return true;
        }),
    ];

    /// <summary>Whoever can't wear a shield has no answer to give.</summary>
    static bool? ShieldIs(Player b, bool so) => b.charData.ShieldMax == 0 ? null : b.charData.ShieldMax > 0 && so;
}
