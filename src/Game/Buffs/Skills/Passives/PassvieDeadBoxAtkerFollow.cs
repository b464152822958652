/*
 * Sends events to Lua about dead boxes and chests, only while the passive's player is the camera
 * target. onUpdate polls the dead boxes on a timer, whereas chests are handled when
 * ON_NEAR_CHESTBOX_CHANGE calls OnChestsChanged. The listener is added in onPassiveSkillExecute
 * and stays until onRelease.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Shows the player which boxes of the dead have their killer near by, and which chests it can react to.</summary>
sealed class PassvieDeadBoxAtkerFollow : PassiveSkill
{
    const float SecondsBetweenChecks = 2;

    /// <summary>
    /// Held in a field so that removeListener gets the same delegate that addListener got.
    /// </summary>
    readonly DynamicDelegate.Callback chestsChanged;
    float sinceCheck;

    public PassvieDeadBoxAtkerFollow(Character character, int passiveSkillId) : base(character, passiveSkillId) => chestsChanged = OnChestsChanged;

    public override void onPassiveSkillExecute()
    {
        isActiving = true;
        EventCenter.eventDispatcher.addListener(SystemEvent.ON_NEAR_CHESTBOX_CHANGE, chestsChanged);
    }

    public override void onUpdate()
    {
        base.onUpdate();
        // With steps of 0.5, five updates count up to 2.5 and the sixth checks.
        if (sinceCheck <= SecondsBetweenChecks)
        {
            sinceCheck += GameSettings.Instance.fixDeltaTime;
            return;
        }
        sinceCheck = 0;
        if (obj is not { } player || !player.isCamTarget())
            return;
        foreach (BattleBuilding building in ObjManager.Instance.GetBuildingOnList())
        {
            // Boxes that don't match are sent too, with false.
            if (building is DeadBox { isRecycleState: false } box)
                EventCenter.sendForLua(SystemEvent.IS_SAUCER_SKILL_USE, box, HasKillerNear(player, box));
        }
    }

    public override void onRelease() => EventCenter.eventDispatcher.removeListener(SystemEvent.ON_NEAR_CHESTBOX_CHANGE, chestsChanged);

    /// <summary>
    /// The distance is taken from the box to the player; the killer only has to be found, alive,
    /// someone else and of another camp.
    /// </summary>
    bool HasKillerNear(Player player, DeadBox box) =>
        ObjManager.Instance.GetCharacterByPvpId(box.KillPvpid) is { } killer && !killer.IsDeadState() && killer != player
        && killer.charData.camp != player.charData.camp && SimMath.Distance(box.nodeTrans.Position, player.nodeTrans.Position) <= value2[0];

    void OnChestsChanged()
    {
        if (obj is not { } player || !player.isCamTarget())
            return;
        foreach (BattleBuilding building in player.nearChestList)
        {
            if (building is ChestBox { IsSaucerActive: false } chest)
                EventCenter.sendForLua(SystemEvent.ON_SAUCER_SKILL_REACTION, chest, skillId);
        }
    }
}
