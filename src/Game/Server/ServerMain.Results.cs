using Md;

namespace LastCamp.Game.Server;

// What the service hears of a battle's end.
public sealed partial class ServerMain
{
    /// <summary>The end of every battle that isn't battle royale: results and loadouts of all who stayed, then the log.</summary>
    public void SendBattleClose(bool isFinish)
    {
        BattleData data = BattleData.Instance;
        var close = new BattleClose();
        bool countsRounds = ExcelData.Match.Find(Settings.MatchModeId)?.VictoryType == (int)VictoryType.EliminateAll;
        foreach (CampBattleInfo camp in data.camps.Values)
            close.ResultList.Add(new CampResult { CampId = camp.Camp, CampScore = countsRounds ? camp.WinRoundTimes : camp.KillTimes });
        foreach (PlayerBattleInfo player in data.players.Values)
        {
            if (player.Status == PlayerBattleStatus.Exited || player.ignoreSendSettlement)
                continue;
            close.SettlementMap[player.UID] = CreateSettlement(player);
            close.EquipWeapon.Add(LoadoutOf(player));
            if (!player.IsAI)
                Service.Report(BATTLE_CMD.TaskSettlement, TaskHelper.CreateTaskSettlement(player, isFinish, campRank: 0));
        }
        if (Settings.IsHostedServer)
            Service.Report(BATTLE_CMD.Battleclost, close);
        Service.Report(BATTLE_CMD.GameLog, GameDataReportHelper.CreateGameLog());
    }

    /// <summary>The end of a battle royale: a result for each person who hasn't got his yet, then the log.</summary>
    public void SendBattleRoyaleResult()
    {
        List<PlayerBattleInfo> pending = [.. BattleData.Instance.players.Values.Where(static p => !p.IsAI && !p.isSendSettlement)];
        for (int i = 0; i < pending.Count; i++)
        {
            SendSurvivalSettlement(pending[i], isFinish: true, isOver: i == pending.Count - 1);
            DebugLog.Log("The battle is settled");
        }
        Service.Report(BATTLE_CMD.GameLog, GameDataReportHelper.CreateGameLog());
    }

    /// <summary>How far a person's camp has come in a battle royale, and what he carries out.</summary>
    public void SendSurvivalSettlement(PlayerBattleInfo player, bool isFinish, bool isOver = false)
    {
        player.isSendSettlement = true;
        var settlement = new SurvivalSettlement { Uid = player.UID, IsOver = isOver };
        int rank = 0;
        if (BattleData.Instance.GetCamp(player.Camp) is { } camp)
        {
            foreach (PlayerBattleInfo mate in camp.players.Values)
            {
                if (!mate.ignoreSendSettlement)
                    settlement.SettlementMap[mate.UID] = CreateSettlement(mate);
            }
            // Whoever leaves early takes home the place of now. His camp still fights for a better one.
            rank = camp.RoyaleRank != 0 ? camp.RoyaleRank : ObjManager.Instance.GetAliveCampCount();
            settlement.ResultList.Add(new CampResult { CampId = camp.Camp, CampScore = rank });
        }
        InitOutsideItems(player, settlement);
        Service.Report(BATTLE_CMD.SurvivalSettlement, settlement);
        Service.Report(BATTLE_CMD.TaskSettlement, TaskHelper.CreateTaskSettlement(player, isFinish, rank));
    }

    public static Settlement CreateSettlement(PlayerBattleInfo player)
    {
        BattleData data = BattleData.Instance;
        var result = new Settlement
        {
            UID = player.UID,
            Result = data.VictoryCampId == 0 ? BATTLE_RESULT.Draw : data.VictoryCampId == player.Camp ? BATTLE_RESULT.Win : BATTLE_RESULT.Lose,
            KillCount = player.KillTimes,
            SkillCount = player.damageTypeKillTimes.GetValueOrDefault(GameEnum.DamageType.Skill),
            DeathCount = player.DiedTimes,
            Assist = player.AssistTimes,
            GameTime = (int)(GameUtils.GetTimeStamp() - player.StartGameTime),
            SevereWound = player.SevereWoundTimes,
            SlightWound = player.SlightWoundTimes,
            CharacterId = player.CharacterID,
            NickName = player.Nickname,
            CampId = player.Camp,
            CharacterModelId = player.avatarId,
            StartGameTime = player.StartGameTime,
            BattleId = data.BattleID,
            ModeId = data.ModeID,
            SceneId = data.SceneID,
            DamageCount = player.DamageCount,
        };
        foreach ((int id, WeaponBattleStaticsInfo used) in player.WeaponBattleStatics)
            result.WeaponSettlement[id] = new WeaponData { WeaponId = used.WeaponId, KillCount = used.KillTimes, GameTime = (int)used.GameTime };
        if (Settings.modeType == GameEnum.BattleModeType.BattleRoyale)
        {
            result.RescueCount = player.RescueCount;
            result.CureCount = player.curHP + player.cureArmor;
            result.PickUpCount = player.PickUpScore;
            result.SurviveTime = GameDataReportHelper.SurvivedSeconds(player);
        }
        else
        {
            result.BattleScore = player.Score;
            result.Ranking = player.ScoreCampOrder;
        }
        return result;
    }

    /// <summary>Sums up by kind what a player carries out of a battle royale.</summary>
    public static void InitOutsideItems(PlayerBattleInfo player, SurvivalSettlement settlement)
    {
        var carried = new OrderedDictionary<int, int>();
        foreach (int pvpId in player.outsideItems)
        {
            if (pvpId == 0)
                continue;
            if (ObjManager.Instance.GetItemByPvpId(pvpId) is { } item)
                carried[item.getItemId()] = carried.GetValueOrDefault(item.getItemId()) + item.getItemCount();
            else
                DebugLog.LogError("The result names an item that is gone:", pvpId);
        }
        foreach ((int id, int count) in carried)
            settlement.ItemList.Add(new WeaponItem { ItemId = id, Count = count });
    }

    /// <summary>A score from the career table, whose rows between two ids are the pieces of one bent line.</summary>
    public static float GetScoreByCfg(int startId, int endId, float value)
    {
        ExcelData.CareerScoreItem? piece = null;
        for (int id = startId; id <= endId; id++)
        {
            if (ExcelData.CareerScore.Find(id) is not { } row)
                continue;
            if (row.Section <= value)
                break;
            piece = row;
        }
        return piece is null ? 0 : piece.Constant + piece.Slope * value;
    }

    static EquipWeapon LoadoutOf(PlayerBattleInfo player)
    {
        var loadout = new EquipWeapon { Uid = player.UID, ActiveWeaponId = player.GetWeaponMain01() };
        foreach (WeaponBatInfo gun in player.GunList)
            loadout.WeaponParts.Add(new EquipWeaponParts { WeaponId = gun.WeaponId, Parts = { gun.EquipSlotList } });
        return loadout;
    }
}
