/*
 * Keeps track of the chests beside the player in battle royale and of the items in them.
 * LookForBoxes lets go of chests out of reach, then of items whose chest has gone, and only then
 * takes in new chests, through calls on the building itself. LoseChests empties both lists at
 * once. The scripts hear of a change only while the camera follows this player, and not during the
 * death replay.
 */
namespace LastCamp.Game.Objects;

// Boxes beside him, and what is in them.
partial class Nearby
{
    const float ChestReach = 2.5f;

    internal readonly List<BattleBuilding> Chests = [];

    /// <summary>What may be taken out of them.</summary>
    internal readonly List<Item> InChests = [];

    internal void LookForBoxes()
    {
        if (!IsBattleRoyale || !player.canPickAction())
            return;
        int before = InChests.Count;
        // Counting down keeps the index valid if the call takes the chest out of this list.
        for (int i = Chests.Count - 1; i >= 0; i--)
        {
            if (Chests[i].isDead || !IsBeside(Chests[i]))
                Chests[i].DelToPlayerNearChest(player);
        }
        for (int i = InChests.Count - 1; i >= 0; i--)
        {
            // When its box is gone, the item may already be something else, far away.
            Item item = InChests[i];
            // An item stays only while its own box is still in Chests, so this has to follow the
            // loop above.
            if (!item.chkCanPickUp() || item.ownerBox is not BattleBuilding box || !Chests.Contains(box))
                InChests.RemoveAt(i);
        }

        bool watched = player.isCamTarget();
        foreach (BattleBuilding building in Registry.GetBuildingOnList())
        {
            if (building is ChestBox)
            {
                if (!Chests.Contains(building) && IsBeside(building))
                    building.AddToPlayerNearChest(player);
            }
            else if (building.charType == GameEnum.ObjType.ResourceBox && building.IsWithinReach(player))
            {
                // Sets the timer to -0.5, so the next automatic pick-up needs about 0.85 s instead
                // of 0.35 s.
                WaitAfterOpening();
                player.GetCmdPart().On_KeyState(GameEnum.KeyInput.OpenBattleBox, building.getBuildingPvpId(), 0);
                // One resource box is opened per look; buildings further down the registry wait
                // for the next one.
                break;
            }
        }
        if (watched && InChests.Count != before)
            TellChest();
    }

    /// <summary>The next automatic pick-up waits a moment longer.</summary>
    internal void WaitAfterOpening() => SincePickUp = -0.5f;

    internal void LoseChests()
    {
        if (!IsBattleRoyale || Chests.Count == 0)
            return;
        Chests.Clear();
        if (InChests.Count == 0)
            return;
        InChests.Clear();
        if (player.isCamTarget())
            TellChest();
    }

    bool IsBeside(BattleBuilding chest) => player.getBodyDic(chest.trans.Position, 0, false) <= ChestReach && chest.IsSeenBy(player);

    void TellChest()
    {
        if (!SyncDeadReplay.isBeginToDeadPlay())
            EventCenter.sendForNativeLua(SystemEvent.NEAR_CHEST_LIST_CHANGE, player.charData.PvpId);
    }
}
