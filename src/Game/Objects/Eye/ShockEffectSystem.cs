namespace LastCamp.Game.Objects;

/// <summary>Shakes cameras and characters: a decaying swing of one node, which ends where it began. It changes nothing but what is seen.</summary>
[AutoRegistLua]
public static class ShockEffectSystem
{
    static ShockList Own => Peer.Current.Get<ShockList>();

    /// <summary>Starts a shake and gives its id.</summary>
    public static int shock(IWorldObject target, float power, float angle, float time, int frequency, float decay, bool randomAngle, bool backToStartPos, bool sync)
    {
        if (randomAngle)
            angle = 360 * (sync ? RandomSeed.inst.GetRandom(GameEnum.RandomType.Shock) : Chance.ShownInt(0, 360) / 360f);
        // A battle server shows nothing, and would never end a shake.
        if (GameSettings.IsServerPort)
            return 0;
        ShockList own = Own;
        ShockData data = own.Ended.TryPop(out ShockData? old) ? old : new ShockData();
        data.Start(++own.LastId, target, power / 100, angle, time, frequency, -decay, backToStartPos);
        own.Running.Add(data);
        return data.id;
    }

    public static int shock(IWorldObject target, float power, float angle, float time) => shock(target, power, angle, time, 1, 0.98f, false, false, false);

    /// <summary>Starts the shake of a table row; gives the id of the last one started, or 0.</summary>
    public static int shockById(int shockExcelId, V3 shockPos, Character? shockPlayer)
    {
        if (ExcelData.Shock.Find(shockExcelId) is not { } row)
            return 0;
        switch ((GameEnum.ShockTarget)row.ShockTarget)
        {
            case GameEnum.ShockTarget.MySelf when shockPlayer is not null:
                return Start(row, shockPlayer, sync: true);
            case GameEnum.ShockTarget.FocusTarget when shockPlayer?.FocusTarget is { isDead: false } focus:
                return Start(row, focus, sync: true);
            case GameEnum.ShockTarget.CameraCtrl when !row.ChkCameraTarget || (shockPlayer as Player)?.isCamTarget() == true:
                return ShakeCamera(row);
            case GameEnum.ShockTarget.Dic_AllCamera:
                int last = 0;
                foreach (Player player in ObjManager.Instance.playerOnList)
                {
                    if ((!row.ChkCameraTarget || player.isCamTarget()) && player.getDic(shockPos, 0, false, true) <= row.ShockDic)
                        last = ShakeCamera(row);
                }
                return last;
            default:
                return 0;
        }
    }

    public static bool stopShock(int id)
    {
        ShockList own = Own;
        foreach (ShockData shock in own.Running)
        {
            if (shock.id != id)
                continue;
            own.Running.Remove(shock);
            shock.End();
            own.Ended.Push(shock);
            return true;
        }
        return false;
    }

    public static void stopShockbyNode(IWorldObject target)
    {
        while (Own.Running.Find(s => ReferenceEquals(s.gameobj, target)) is { } shock)
            stopShock(shock.id);
    }

    public static void StopAllShock()
    {
        List<ShockData> running = Own.Running;
        while (running.Count > 0)
            stopShock(running[^1].id);
    }

    /// <summary>Lets every shake take one step; called for each picture.</summary>
    public static void SyncLateUpdate(float seconds)
    {
        List<ShockData> running = Own.Running;
        if (running.Count == 0)
            return;
        for (int i = 0; i < running.Count;)
        {
            ShockData shock = running[i];
            if (shock.Step(seconds))
                i++;
            else
                stopShock(shock.id);
        }
    }

    static int ShakeCamera(ExcelData.ShockItem row)
    {
        // A battle server has no camera to shake.
        if (CameraManager.Instance is not { } camera || camera.mainCameraTrans is null)
            return 0;
        camera.resetPos();
        return Start(row, camera, sync: false);
    }

    static int Start(ExcelData.ShockItem row, IWorldObject target, bool sync) =>
        shock(target, row.Power, row.Angle, row.Time, row.Frequency, row.Decay, row.RandomAngle, true, sync);

    sealed class ShockList
    {
        internal readonly List<ShockData> Running = [];
        internal readonly Stack<ShockData> Ended = [];
        internal int LastId;
    }
}
