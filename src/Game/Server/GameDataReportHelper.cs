using Md;

namespace LastCamp.Game.Server;

/// <summary>Sums up a battle for the service's log: what was played, and what each person did in it.</summary>
public static class GameDataReportHelper
{
    static BattleData Data => BattleData.Instance;
    static GameEnum.BattleModeType Mode => GameSettings.Instance.modeType;

    public static GameLog CreateGameLog()
    {
        var log = new GameLog
        {
            BattleId = Data.BattleID,
            BeginTime = Data.BattleLogicStartTime,
            EndTime = Data.BattleLogicFinishedTime,
            ModeType = ExcelData.Match.Find(Data.ModeID)?.ModeType ?? 0,
            ModeId = Data.ModeID,
            SceneId = Data.SceneID,
            TimeNumber = Data.StartTimeQuantum,
            Refused = { SyncServerGameFrame.Instance?.Refusals.Sum() ?? [] },
        };
        if (Mode == GameEnum.BattleModeType.TeamMode)
        {
            int own = GameSettings.Instance.MyCamp is > 0 and var camp ? camp : 1, other = OtherCamp(own);
            int ownKills = GetCampKillTime(own), otherKills = GetCampKillTime(other);
            log.GameScore = $"{ownKills}+{otherKills}";
            (log.WinCampId, log.FailCampId) = ownKills > otherKills ? (own, other) : (other, own);
        }
        foreach (PlayerBattleInfo player in Data.players.Values)
        {
            if (player.IsAI)
                continue;
            log.RealUserCount++;
            log.QuitGameCount += player.Status == PlayerBattleStatus.Entered ? 0 : 1;
            log.UserLogList.Add(CreateUserLog(player));
        }
        return log;
    }

    public static UserLog CreateUserLog(PlayerBattleInfo player)
    {
        var log = new UserLog
        {
            Uid = player.UID,
            KillCount = player.KillTimes,
            CampId = player.Camp,
            CharacterId = player.CharacterID,
            IsTeam = player.isTeam,
            DeathCount = player.DiedTimes,
            MatchTime = player.MatchTime,
            Damage = player.DamageCount,
            Move = (int)MathF.Ceiling(player.moveDistance),
        };
        if (Mode == GameEnum.BattleModeType.BattleRoyale)
            AddSurvival(log, player);
        else if (Mode == GameEnum.BattleModeType.TeamMode)
            log.IsVictory = GetCampKillTime(player.Camp) > GetCampKillTime(OtherCamp(player.Camp));
        AddUse(log, player);
        if (SyncServerGameFrame.Instance?.GetSyncDelayFPSData(player.PvpId) is { } link)
        {
            (log.MaxFps, log.MinFps, log.AvgFps) = (link.Height_Fps, link.Low_Fps, link.Avg_Fps);
            (log.MaxDelay, log.MinDelay, log.AvgDelay) = (link.Height_Delay, link.Low_Delay, link.Avg_Delay);
        }
        return log;
    }

    public static int GetCampKillTime(int camp) => Data.GetCamp(camp)?.KillTimes ?? 0;

    internal static int SurvivedSeconds(PlayerBattleInfo player) => (int)(GameSettings.Instance.fixDeltaTime * player.SurviveFrames);

    static int OtherCamp(int camp) => camp == 2 ? 1 : 2;

    static void AddSurvival(UserLog log, PlayerBattleInfo player)
    {
        log.DownCount = player.KillDownCount;
        log.SurvivalTime = SurvivedSeconds(player);
        if (Data.GetCamp(player.Camp) is { } camp)
        {
            if (camp.RoyaleRank == 0)
                camp.SetRoyaleRank(ObjManager.Instance.GetAliveCampCount());
            log.SurvivalRank = camp.RoyaleRank;
        }
        foreach (int id in player.pickWeapon)
        {
            if (GunOf(id) is { } gun)
                log.PickWeaponLogList.Add(new PickWeaponLog { WeaponId = id, WeaponType = gun.WeaponType });
        }
        foreach ((int id, int count) in player.pickUpItems)
        {
            if (ItemOf(id) is { } item)
                log.PickItemLogList.Add(new PickItemLog { ItemId = id, ItemType = item.Type, Count = count });
        }
    }

    static void AddUse(UserLog log, PlayerBattleInfo player)
    {
        foreach (int id in player.useWeapon)
        {
            if (GunOf(id) is { } gun)
                log.ExChangWeaponLogList.Add(new ExChangWeaponLog { WeaponId = id, WeaponType = gun.WeaponType, ExchangeCount = 1 });
        }
        foreach ((int id, int count) in player.useSkills)
            log.SkillLogList.Add(new SkillLog { SkillId = id, Count = count });
        foreach ((int id, int count) in player.useBullet)
            log.BulletExpendLogList.Add(new BulletExpendLog { BulletId = id, Count = count });
        foreach ((int id, int count) in player.useItems)
        {
            // Whoever reads these logs expects the quality there.
            if (ItemOf(id) is { } item)
                log.ItemExpendLogList.Add(new ItemExpendLog { ItemId = id, ItemType = item.Quality, Count = count });
        }
        foreach ((GameEnum.DamageType by, int kills) in player.damageTypeKillTimes)
        {
            if (ExcelData.GunWp.Find((int)by) is { } gun)
                log.WeaponKillLogList.Add(new WeaponKillLog { WeaponId = gun.Id, WeaponType = gun.WeaponType, KillCount = kills });
        }
    }

    static ExcelData.GunWpItem? GunOf(int id)
    {
        ExcelData.GunWpItem? row = ExcelData.GunWp.Find(id);
        if (row is null)
            DebugLog.LogError("No table row for the weapon", id);
        return row;
    }

    static ExcelData.BattleItemItem? ItemOf(int id)
    {
        ExcelData.BattleItemItem? row = ExcelData.BattleItem.Find(id);
        if (row is null)
            DebugLog.LogError("No table row for the item", id);
        return row;
    }
}
