namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    const int StatisticsFrame = 2000;

    public void LogicUpdate() => doLogicUpdate(true);

    /// <summary>
    /// One pass over everything: a logic frame, or a stretch of movement between two. The order is part of the rules.
    /// Lists may grow while they are walked, so that a bullet flies in the pass in which it was fired.
    /// </summary>
    public void doLogicUpdate(bool isSyn)
    {
        if (isSyn)
        {
            Physics.Announce();
            if (GameSettings.isCtrlPort)
                AIManager.Instance?.DoUpdate();
        }
        for (int i = 0; i < syncUpdateList.Count; i++)
            syncUpdateList[i].doUpdate(isSyn);

        List<Player> players = GetCharOnList();
        for (int i = 0; i < players.Count; i++)
        {
            if (TakesPart(players[i]))
                players[i].Update(isSyn);
        }
        Update(BuildingPool.getUpdateList(), isSyn);
        Update(WeaponPool.getUpdateList(), isSyn);
        Update(ItemPool.getUpdateList(), isSyn);
        Update(ObjPool.getOnList(), isSyn);
        GameLooper.DoLogicUpdate(currentTweenDeltaTime, isSyn);
        doLateUpdate(isSyn);
        if (IsCheckFrame)
            SyncDeadReplay.RelayCheck();
        if (isSyn && currRenderFrameId == StatisticsFrame)
            ResetDelayStatistics();
    }

    /// <summary>What follows when everything has moved: aims, shakes, cameras, removals, timers.</summary>
    public void doLateUpdate(bool isSyn)
    {
        List<Player> players = GetCharOnList();
        for (int i = 0; i < players.Count; i++)
        {
            if (TakesPart(players[i]))
                players[i].LateUpdate(isSyn);
        }
        LateUpdate(BuildingPool.getUpdateList(), isSyn);
        ShockEffectSystem.SyncLateUpdate();
        LateUpdate(WeaponPool.getUpdateList(), isSyn);
        LateUpdate(ItemPool.getUpdateList(), isSyn);
        for (int i = 0; i < players.Count; i++)
        {
            if (TakesPart(players[i]))
                players[i].CameraUpdate(isSyn);
        }
        WeaponPool.DelAllToUpdateList();
        ItemPool.DelAllToUpdateList();
        BuildingPool.DelAllToUpdateList();
        TimerManager.Instance.doUpdate(isSyn);
    }

    /// <summary>Calls the updater on every pass, in the order of joining.</summary>
    public static void AddUpdate(IUpdate updater)
    {
        List<IUpdate> all = Instance.syncUpdateList;
        if (!all.Contains(updater))
            all.Add(updater);
    }

    /// <summary>Maps may end after the registry.</summary>
    public static void DelUpdate(IUpdate updater)
    {
        if (Instance)
            Instance.syncUpdateList.Remove(updater);
    }

    static bool TakesPart(Player player) => !player.isRecycleState && !player.charData.isToFarNoSync;

    static void Update<T>(List<T> objects, bool isSyn) where T : ObjBase
    {
        for (int i = 0; i < objects.Count; i++)
        {
            if (!objects[i].isRecycleState)
                objects[i].Update(isSyn);
        }
    }

    static void LateUpdate<T>(List<T> objects, bool isSyn) where T : ActionObj
    {
        for (int i = 0; i < objects.Count; i++)
        {
            if (!objects[i].isRecycleState)
                objects[i].LateUpdate(isSyn);
        }
    }

    static void ResetDelayStatistics() { }
}
