namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    const int StatisticsFrame = 2000;

    public void LogicUpdate() => doLogicUpdate();

    /// <summary>
    /// One logic frame of everything. The order is part of the rules.
    /// Lists may grow while they are walked, so that a bullet flies in the pass in which it was fired.
    /// </summary>
    public void doLogicUpdate()
    {
        Physics.Announce();
        List<Player> players = GetCharOnList();
        for (int i = 0; i < players.Count; i++)
        {
            if (TakesPart(players[i]))
                players[i].cameraCtrl.BeginFrame();
        }
        if (GameSettings.isCtrlPort)
            AIManager.Instance.DoUpdate();
        for (int i = 0; i < syncUpdateList.Count; i++)
            syncUpdateList[i].doUpdate();
        for (int i = 0; i < players.Count; i++)
        {
            if (TakesPart(players[i]))
                players[i].Update();
        }
        HoldBodies();
        Update(BuildingPool.getUpdateList());
        Update(WeaponPool.getUpdateList());
        Update(ItemPool.getUpdateList());
        Update(ObjPool.getOnList());
        GameLooper.DoLogicUpdate(CurrentTweenDeltaTime);
        doLateUpdate();
        if (currRenderFrameId == StatisticsFrame)
            ResetDelayStatistics();
    }

    /// <summary>What follows when everything has moved: aims, eyes, removals, timers.</summary>
    public void doLateUpdate()
    {
        List<Player> players = GetCharOnList();
        for (int i = 0; i < players.Count; i++)
        {
            if (TakesPart(players[i]))
                players[i].LateUpdate();
        }
        LateUpdate(BuildingPool.getUpdateList());
        LateUpdate(WeaponPool.getUpdateList());
        LateUpdate(ItemPool.getUpdateList());
        for (int i = 0; i < players.Count; i++)
        {
            if (TakesPart(players[i]))
                players[i].CameraUpdate();
        }
        EndPass();
        TimerManager.Instance.doUpdate();
    }

    /// <summary>Whatever has come to rest takes no part in the next pass.</summary>
    internal void EndPass()
    {
        WeaponPool.DelAllToUpdateList();
        ItemPool.DelAllToUpdateList();
        BuildingPool.DelAllToUpdateList();
    }

    /// <summary>Calls the updater in every logic frame, in the order of joining.</summary>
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

    static void Update<T>(List<T> objects) where T : ObjBase
    {
        for (int i = 0; i < objects.Count; i++)
        {
            if (!objects[i].isRecycleState)
                objects[i].Update();
        }
    }

    static void LateUpdate<T>(List<T> objects) where T : ActionObj
    {
        for (int i = 0; i < objects.Count; i++)
        {
            if (!objects[i].isRecycleState)
                objects[i].LateUpdate();
        }
    }

    /// <summary>The first minutes, with all their loading, say nothing about link and pictures.</summary>
    static void ResetDelayStatistics()
    {
        if (!GameSettings.isMultiplayer || GameSettings.IsServerPort || SyncDeadReplay.isDeadRePlay)
            return;
        ShowGameFPS.Instance?.ResetHL();
        SyncGameFrame.Instance?.GetSyncFrameWindow().ResetHL();
    }
}
