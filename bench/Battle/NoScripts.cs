using LastCamp.Game;
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Bots;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.Objects;
using LastCamp.Game.Script;
using LastCamp.Game.Ui;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>
/// What HUD and menus do for a person in battle royale, for a program that runs without them: his keys bind wounds, mend armour and lift up
/// mates, whoever knows the game buys what he lacks, and when he has fallen he takes the best way back.
/// </summary>
static class NoScripts
{
    const int Pause = 300;

    static readonly GoShopping Shop = new();

    public static void Hear(InputFrame hands, bool buys)
    {
        if (ObjManager.MyPlayer is not { } own || own.IsDeadState())
        {
            ComeBack();
            return;
        }
        if (buys && ObjManager.CurrRenderFrameId % Pause == 0 && !own.charData.isInBattle && own.GetCurStateID() == GameEnum.CharState.Char_Idle && Shop.Choose(own) is { } wanted)
            own.GetSteryShopPart().BuyItem(wanted);
        if (own.charData.currentUpLayerAction != GameEnum.ActionLabel.UseItem)
        {
            BagPart bag = own.GetBagPart();
            if (hands.Keys.Contains(Key.D4) && own.charData.HPCur < own.charData.HpMax)
                Use(own, bag.GetHpPriorityRecommend(), GameEnum.ItemType.Drug_Healing);
            else if (hands.Keys.Contains(Key.D5) && own.charData.ShieldCur < own.charData.ShieldMax)
                Use(own, bag.GetShieldPriorityRecommend(), GameEnum.ItemType.Drug_Armoring);
        }
        if (!hands.Keys.Contains(Key.E) || own.charData.currentBaseAction == GameEnum.ActionLabel.Rescue)
            return;
        own.CheckTeamState();
        if (own.needRescueTeammate)
            own.StartRescue();
    }

    static void Use(Player own, int best, GameEnum.ItemType otherwise)
    {
        if (own.GetBagPart().GetItemById(best) is { } item)
            own.GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.UseItem, item.getItemPvpId(), item.getItemId());
        else
            own.GetBagPart().UseDrug(otherwise);
    }

    static void ComeBack()
    {
        HudRoyale way = HudValues.Read().Royale;
        if (ObjManager.CurrRenderFrameId % 45 != 0 || way.ReturnChance <= 0)
            return;
        if (way.Coins >= way.ReturnPrice)
            GameLuaManager.SelectRevenge(SinglePlay.OwnPvpId, 0);
        else
            GameLuaManager.TeamHelpRevive();
    }
}
