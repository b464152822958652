namespace LastCamp.Game.Battle;

/// <summary>Judges what the kills of this device's player are worth: multi-kills, streaks, revenge, head shots and the like.</summary>
[AutoRegistLua]
public sealed class KillAchievementManager
{
    const float WindowSeconds = 5, FarKill = 30;
    const int LowLife = 50, DeathsInRow = 3;

    readonly Action cancelMultiKill;

    /// <summary>Who killed the player and lives on unpunished.</summary>
    readonly List<int> myEnemyList = [];

    /// <summary>The killers of teammates, by the teammate.</summary>
    readonly OrderedDictionary<int, int> enemyList2 = new(16);

    int continuousDeathCount, multiKillCount, roundMultiKillCount;

    public KillAchievementManager()
    {
        cancelMultiKill = OnCancelContinuourKill;
        EventCenter.eventDispatcher.addListener<KillInfo>(SystemEvent.CHARACTER_AFTER_KILLED, OnPlayerKilled);
    }

    static ReadOnlySpan<int> StreakSteps => [3, 5, 10, 15, 20, 25, 30];

    public void Clear()
    {
        EventCenter.eventDispatcher.removeListener<KillInfo>(SystemEvent.CHARACTER_AFTER_KILLED, OnPlayerKilled);
        TimerManager.Instance.ClearTimer(cancelMultiKill);
        continuousDeathCount = multiKillCount = roundMultiKillCount = 0;
        myEnemyList.Clear();
        enemyList2.Clear();
    }

    public void OnCancelContinuourKill() => multiKillCount = 0;

    public void OnPlayerKilled(KillInfo kill)
    {
        if (GameSettings.IsServerPort)
            return;
        ObjManager objects = ObjManager.Instance;
        int own = GameSceneManager.Instance!.MypvpId;
        Player? player = objects.GetCharacterByPvpId(own), victim = objects.GetCharacterByPvpId(kill.victimPvpId);
        int camp = player?.charData.camp ?? 0;
        if (kill.victimPvpId == own)
        {
            continuousDeathCount++;
            multiKillCount = roundMultiKillCount = 0;
            if (kill.killerPvpId != own && !myEnemyList.Contains(kill.killerPvpId))
                myEnemyList.Add(kill.killerPvpId);
        }
        else if (victim is not null && victim.charData.camp == camp)
        {
            if (objects.GetCharacterByPvpId(kill.killerPvpId) is { } killer && killer.charData.camp != camp)
                enemyList2[kill.victimPvpId] = kill.killerPvpId;
            else
                enemyList2.Remove(kill.victimPvpId);
        }
        else if (kill.killerPvpId == own && player is not null)
        {
            // A grenade may also fell who threw it, or his mates; nobody is praised for that.
            Reward(kill, player);
        }
    }

    void Reward(in KillInfo kill, Player own)
    {
        Player? victim = ObjManager.Instance.GetCharacterByPvpId(kill.victimPvpId);
        List<int> ids = [];
        Add(ids, Feat.OneHit, kill.damage >= own.charData.HpMax);
        Add(ids, Feat.Comeback, continuousDeathCount >= DeathsInRow);
        continuousDeathCount = 0;
        TimerManager.Instance.Once(WindowSeconds, cancelMultiKill, coverBefore: true);
        multiKillCount++;
        Add(ids, (Feat)Math.Min((int)Feat.DoubleKill + multiKillCount - 2, (int)Feat.NineAtOnce), multiKillCount >= 2);

        V3 way = victim is null ? default : victim.nodeTrans.Position - own.nodeTrans.Position;
        bool melee = ExcelData.MeleeWp.ContainsKey(kill.weaponId);
        Add(ids, Feat.LongShot, SimMath.Length(way) >= FarKill);
        Add(ids, Feat.Blade, melee);
        Add(ids, Feat.Revenge, myEnemyList.Remove(kill.victimPvpId));
        Add(ids, Feat.HeadShot, kill.hitPos == GameEnum.HitPos.Head);
        Add(ids, Feat.Defence, HurtOwnCamp(kill.victimPvpId, own.charData.camp));
        Add(ids, Feat.MateAvenged, AvengedTeammate(kill.victimPvpId));
        if (melee && victim is not null)
        {
            float angle = SimMath.Angle(victim.nodeTrans.Forward, way);
            DebugLog.Log("Angle of a kill:", angle);
            Add(ids, Feat.FromBehind, angle < 90);
        }
        Add(ids, Feat.FirstBlood, AllKills() == 1);
        Add(ids, Feat.WithLastStrength, own.charData.HPCur <= LowLife);
        if (BattleData.Instance.GetPlayerByPvpId(kill.victimPvpId) is { } record)
        {
            DebugLog.Log("Points:", record.Score);
            Add(ids, Feat.BestRival, record.ScoreCampOrder == 1);
        }
        roundMultiKillCount++;
        int step = StreakSteps.IndexOf(roundMultiKillCount);
        Add(ids, Feat.ThreeInRow + step, step >= 0);
        Add(ids, Feat.Unstoppable, roundMultiKillCount > StreakSteps[^1]);

        EventCenter.sendForLua(SystemEvent.ON_KILLACHIEVEMENT, ids);
        if (GameSettings.isMultiplayer)
            SyncClientGameFrame.Instance?.SendKillAchievementCmd(own.charData.PvpId, ids);
    }

    static void Add(List<int> ids, Feat feat, bool earned)
    {
        if (earned)
            ids.Add((int)feat);
    }

    static bool HurtOwnCamp(int enemy, int camp)
    {
        foreach (Player player in ObjManager.Instance.GetCharOnList())
        {
            if (player.charData.camp == camp && player.charData.HurtDic.ContainsKey(enemy))
                return true;
        }
        return false;
    }

    bool AvengedTeammate(int enemy)
    {
        foreach ((int mate, int killer) in enemyList2)
        {
            if (killer != enemy)
                continue;
            Player? fallen = ObjManager.Instance.GetCharacterByPvpId(mate);
            enemyList2.Remove(mate);
            return fallen is null || fallen.IsDeadState() || fallen.charData.beGod;
        }
        return false;
    }

    static int AllKills()
    {
        int kills = 0;
        foreach (CampBattleInfo camp in BattleData.Instance.camps.Values)
            kills += camp.KillTimes;
        return kills;
    }
}
