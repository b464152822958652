/*
 * Puts loot into a battle and reads back what became of it. Island makes the arena and prepares
 * the quad tree and the ids of items, which has to come before Make and Take. Contents gives a bag
 * and Told the server's orders as short strings, so that a test can compare them in one line.
 */
using ProtoNet;

namespace LastCamp.Game.Tests.Items;

/// <summary>Loot of the shipped tables, and players who find it.</summary>
static class Finds
{
    internal const int Bandage = 300600001, Medkit = 300600002, FirstAid = 300600003, ArmourCell = 300500001, ArmourKit = 300500002;
    internal const int Vest = 300100001, CarbonVest = 300100003, Cap = 300300001, DayBag = 300200001, ExpeditionBag = 300200003;
    internal const int HeavyAmmo = 300400002, Frag = 204010001, Smoke = 204020001, Coins = 300000001;

    /// <summary>A battle royale with room for loot.</summary>
    internal static Arena Island(int pictures = 1)
    {
        var arena = new Arena(GameEnum.BattleModeType.BattleRoyale, pictures);
        using Peer.Scope _ = arena.Enter();
        GameSceneManager.Instance!.initQuadTree(1000, 1000);
        GameSceneManager.Instance.ResetPvpIdIndex();
        return arena;
    }

    /// <summary>
    /// A count of 0 keeps what CreatItemById gave. The position is set before OnGround, so that the
    /// thing is in its place when it is laid down.
    /// </summary>
    internal static Item Make(int id, int count = 0, V3 at = default)
    {
        Item item = ObjManager.Instance.CreatItemById(id)!;
        if (count > 0)
            item.itemData.setItemCount(count);
        item.nodeTrans.Position = at;
        item.OnGround();
        return item;
    }

    internal static Item Take(this Player player, int id, int count = 0)
    {
        Item item = Make(id, count);
        player.GetBagPart().takeItem(item, false);
        return item;
    }

    /// <summary>An attachment-like thing that only the slots for perk cards take.</summary>
    internal static Item MakeCard(int pvpId)
    {
        // The card does not come from CreatItemById, so its id and its entry in ItemDic are set by
        // hand; pvpId 5 gives ItemId 207010005.
        Item card = ObjManager.Instance.ItemPool.get<Item>("Card");
        card.ItemId = 207010000 + pvpId;
        card.itemType = GameEnum.ItemType.Muzzle_Perk_Cards;
        card.initData();
        card.itemData.ItemPvpId = pvpId;
        ObjManager.Instance.ItemDic[pvpId] = card;
        return card;
    }

    /// <summary>The filled slots, each as id x count.</summary>
    internal static string Contents(this Player player) =>
        string.Join(' ', player.GetBagPart().itemBag.TakeWhile(item => item is not null).Select(item => $"{item!.getItemId()}x{item.getItemCount()}"));
}

/// <summary>What the battle server has ordered, in words.</summary>
sealed class Told
{
    /// <summary>
    /// Built anew from Ordered at each read; orders for which Line gives null are dropped by
    /// OfType.
    /// </summary>
    internal List<string> Lines => [.. SyncServerGameFrame.Instance!.Ordered.Select(Line).OfType<string>()];

    /// <summary>Makes this program the battle server of several players.</summary>
    internal static Told Everybody(Arena arena)
    {
        arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        arena.Settings.isServer = true;
        return new Told();
    }

    /// <summary>
    /// In a spend line Value3 is the coins left, and Value4 is 0 for a sale and 1 for a refusal.
    /// </summary>
    static string? Line(BattleCmdMsg m) => m.CmdType switch
    {
        SynCmdType.ItemDead => $"dead {m.Value1}",
        SynCmdType.SyncEquipItem => $"equip {m.Value1} {m.Value2}",
        SynCmdType.SyncSpendBattleCoin => $"spend {m.Value1} {m.Value3} {m.Value4}",
        SynCmdType.CreatItem => $"create {m.Value2} {m.Value3}",
        _ => null,
    };
}
