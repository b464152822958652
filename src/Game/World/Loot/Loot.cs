namespace LastCamp.Game.World;

/// <summary>Draws loot and puts it into the world: by command on the battle server, at once in single play.</summary>
static class Loot
{
    /// <summary>Draws that may fail before a place stays empty.</summary>
    const int MostDraws = 1000;

    /// <summary>Draws an item. The air drops' gun never comes, and others only where there is room for one.</summary>
    public static ItemIWeight? Draw(List<ItemIWeight> weights, bool withGun)
    {
        int? dropped = GameSceneManager.Instance!.airWeaponItem?.WeaponLink;
        for (int i = 0; i < MostDraws; i++)
        {
            if (RandomSeed.inst.getRulesWeight(weights, GameEnum.RandomType.ServerBattleScenes) is not { } drawn)
                return null;
            if (!drawn.isGun || (withGun && drawn.ItemId / 1000 * 1000 != dropped))
                return drawn;
        }
        return null;
    }

    /// <param name="count">0 for the item's usual count.</param>
    public static void Put(int itemId, V3 at, Q rotation, int count) =>
        SyncServerGameFrame.Instance?.addCreatBuildingItem(GameSceneManager.Instance!.getItemPvpId(), itemId, at, SimMath.ReadEuler(rotation).Y, count, 0);
}
