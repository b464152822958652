namespace LastCamp.Game.Battle;

/// <summary>Works out how far a player's lobby tasks have come in a battle, for the battle service that keeps them.</summary>
public static class TaskHelper
{
    const int OnFinishOnly = 1, CountsAlways = 2, CountsDaily = 3;
    const int ByWeapon = 10002, FromAfar = 10003, ByWeaponKind = 10010;
    const int RavlenStone = 301000001;

    /// <param name="campRank">0 for a camp without a rank.</param>
    public static TaskSettlement CreateTaskSettlement(PlayerBattleInfo player, bool isFinish, int campRank)
    {
        var report = new TaskSettlement { Uid = player.UID };
        foreach (ExcelData.AcitveTaskItem task in ExcelData.AcitveTask.Values)
        {
            if (task.TaskOnOff == 0 || (task.TaskType == OnFinishOnly && !isFinish)
                || task.TaskBehavior is 1011 or 1012 or 1017 or 1018 or 1019 or 1028 or 1030
                || !IsConditionPass(player, task.TaskCondition_1, task.TaskConditionPara_1, isFinish)
                || !IsConditionPass(player, task.TaskCondition_2, task.TaskConditionPara_2, isFinish)
                || !IsConditionPass(player, task.TaskCondition_3, task.TaskConditionPara_3, isFinish))
                continue;
            (bool completed, int count) = Progress(player, task, isFinish, campRank);
            if (task.TaskType is CountsAlways or CountsDaily)
                report.TaskList.Add(new BattleTask { TaskId = task.Id, Count = count });
            else if (completed)
                report.TaskList.Add(new BattleTask { TaskId = task.Id, Count = 1 });
        }
        return report;
    }

    public static bool IsConditionPass(PlayerBattleInfo player, int conditionId, int[]? conditionParams, bool isFinish)
    {
        int[] p = conditionParams ?? [];
        return conditionId switch
        {
            <= 0 => true,
            10004 => p.Contains(GameSettings.Instance.MatchModeId),
            10005 => p is [var rank, ..] && rank >= player.RoyaleRank,
            10006 => p.Contains(GameSettings.Instance.SceneId),
            10007 => player.IsFriendGame,
            10008 => p.Any(skill => skill == player.extraActiveSkill || skill == player.passiveSkill || skill == player.extraPassiveSkill1 || skill == player.extraPassiveSkill2),
            10011 => p.Any(skill => player.useSkills.GetValueOrDefault(skill) > 0),
            10012 => p is [var order, ..] && order >= player.OrderInTeam,
            10013 => p.Contains(player.CharacterID),
            10014 => isFinish,
            // The others up to here say which kills count, not whether the task does.
            _ => conditionId <= 10015,
        };
    }

    static (bool Completed, int Count) Progress(PlayerBattleInfo player, ExcelData.AcitveTaskItem task, bool isFinish, int campRank)
    {
        int count = 0;
        bool completed = task.TaskBehavior switch
        {
            1001 => IsComplete_KillCount(player, task, true, out count),
            1002 => IsComplete_GameTime(player, task, out count),
            1003 => IsComplete_Move(player, task, out count),
            1004 => Always(out count) && isFinish,
            1005 => IsComplete_UseBullet(player, task, out count),
            1006 => IsComplete_HeadShot(player, task, out count),
            1007 => IsComplete_TeamRank(player, task.TaskBehaviorPara, campRank),
            1008 => IsComplete_Damage(player, task, out count),
            1009 => IsComplete_Rescue(player, task, out count),
            1010 => IsComplete_SurviveTime(player, task, out count),
            1015 => IsComplete_PickUpItems(player, task),
            1016 => IsComplete_UseItems(player, task),
            1020 => IsComplete_UseActiveSkill(player, task, out count),
            1021 => IsComplete_KillCount(player, task, false, out count),
            1022 => IsComplete_UseItemCount(player, SteryShopPart.Coin, Target(task), out count),
            1025 => IsComplete_UseItemCount(player, RavlenStone, Target(task), out count),
            1026 => IsComplete_BuyGoods(player, task),
            1027 => IsComplete_UseRavlenSkill(player, task),
            1029 => IsComplete_CureShield(player, task, out count),
            _ => false,
        };
        return (completed, count);
    }

    /// <param name="isMoreThan">The kills are to reach the target; otherwise they are to stay within it.</param>
    public static bool IsComplete_KillCount(PlayerBattleInfo player, ExcelData.AcitveTaskItem task, bool isMoreThan, out int killCount)
    {
        killCount = player.killDataList.Count(kill => Counts(kill, task));
        return isMoreThan ? Reaches(task, killCount) : killCount <= (Target(task) ?? -1);
    }

    public static bool IsComplete_GameTime(PlayerBattleInfo player, ExcelData.AcitveTaskItem task, out int time)
    {
        time = BattleManager.Instance?.BattleScene?.logic is BattleLogicBase rules
            ? Math.Max(0, (int)(ObjManager.Instance.GetTimeDiff(rules.BattleStartFrameId) / 60))
            : 0;
        return Reaches(task, time);
    }

    public static bool IsComplete_Move(PlayerBattleInfo player, ExcelData.AcitveTaskItem task, out int distance) => Reaches(task, distance = (int)player.moveDistance);
    public static bool IsComplete_UseBullet(PlayerBattleInfo player, ExcelData.AcitveTaskItem task, out int count) => Reaches(task, count = player.useBulletCount);
    public static bool IsComplete_HeadShot(PlayerBattleInfo player, ExcelData.AcitveTaskItem task, out int count) => Reaches(task, count = player.headShotCount);
    public static bool IsComplete_Damage(PlayerBattleInfo player, ExcelData.AcitveTaskItem task, out int count) => Reaches(task, count = player.DamageCount);
    public static bool IsComplete_Rescue(PlayerBattleInfo player, ExcelData.AcitveTaskItem task, out int count) => Reaches(task, count = player.RescueCount);

    public static bool IsComplete_SurviveTime(PlayerBattleInfo player, ExcelData.AcitveTaskItem task, out int count) =>
        Reaches(task, count = (int)(GameSettings.Instance.fixDeltaTime * player.SurviveFrames) / 60);

    public static bool IsComplete_PickUpItems(PlayerBattleInfo player, ExcelData.AcitveTaskItem task) => (task.TaskBehaviorPara ?? []).All(player.pickUpItems.ContainsKey);
    public static bool IsComplete_UseItems(PlayerBattleInfo player, ExcelData.AcitveTaskItem task) => (task.TaskBehaviorPara ?? []).All(player.useItems.ContainsKey);

    public static bool IsComplete_UseActiveSkill(PlayerBattleInfo player, ExcelData.AcitveTaskItem task, out int useSkillCount)
    {
        useSkillCount = player.useSkills.GetValueOrDefault(ExcelData.Character.Find(player.CharacterID)?.ActiveSkillId ?? 0);
        return useSkillCount >= (Target(task) ?? 0);
    }

    public static bool IsComplete_UseItemCount(PlayerBattleInfo player, int itemId, int? requireCount, out int count) =>
        (count = player.useItems.GetValueOrDefault(itemId)) >= requireCount;

    public static bool IsComplete_BuyGoods(PlayerBattleInfo player, ExcelData.AcitveTaskItem task) => player.buyItems.Values.Sum() > 0;

    public static bool IsComplete_UseRavlenSkill(PlayerBattleInfo player, ExcelData.AcitveTaskItem task) =>
        (task.TaskConditionPara_1 ?? []).Sum(skill => player.useSkills.GetValueOrDefault(skill)) >= Target(task);

    public static bool IsComplete_TeamRank(PlayerBattleInfo player, int[]? paramList, int campRank) => paramList is [var rank, ..] && rank >= campRank;

    /// <summary>Restored armour is only counted.</summary>
    public static bool IsComplete_CureShield(PlayerBattleInfo player, ExcelData.AcitveTaskItem task, out int count)
    {
        count = player.cureArmor;
        return false;
    }

    /// <summary>No task asks for a place within the squad yet.</summary>
    public static bool IsComplete_RankInTeam(PlayerBattleInfo player, ExcelData.AcitveTaskItem task) => false;

    /// <summary>What the task's conditions of one kind name, one after the other.</summary>
    public static List<int> GetConditionParams(ExcelData.AcitveTaskItem task, int conditionId)
    {
        List<int> named = [];
        foreach ((int id, int[]? values) in Conditions(task))
        {
            if (id == conditionId)
                named.AddRange(values ?? []);
        }
        return named;
    }

    static (int Id, int[]? Values)[] Conditions(ExcelData.AcitveTaskItem task) =>
        [(task.TaskCondition_1, task.TaskConditionPara_1), (task.TaskCondition_2, task.TaskConditionPara_2), (task.TaskCondition_3, task.TaskConditionPara_3)];

    static bool Counts(PlayerBattleInfo.KillData kill, ExcelData.AcitveTaskItem task) => Conditions(task).All(condition => condition.Id switch
    {
        ByWeapon => GetConditionParams(task, ByWeapon).Contains((int)kill.damageType),
        ByWeaponKind => GetConditionParams(task, ByWeaponKind).Contains(ExcelData.GunWp.Find((int)kill.damageType)?.WeaponType ?? 0),
        FromAfar => GetConditionParams(task, FromAfar) is not [var least, ..] || kill.killDistance >= least,
        _ => true,
    });

    static int? Target(ExcelData.AcitveTaskItem task) => task.TaskBehaviorPara is [var target, ..] ? target : null;
    static bool Reaches(ExcelData.AcitveTaskItem task, int count) => count >= Target(task);

    static bool Always(out int count)
    {
        count = 1;
        return true;
    }
}
