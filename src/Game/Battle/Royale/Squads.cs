namespace LastCamp.Game.Battle;

/// <summary>Fills the squads of a battle royale with bots. Nobody brings a gun: what one fights with is found on the island.</summary>
static class Squads
{
    const int OwnCamp = 1, FirstEnemyCamp = 3;

    /// <summary>How good the mates of people are, whatever their rivals are.</summary>
    const int MateLevel = (int)GameEnum.AILevel.Normal;

    /// <summary>The player of this device and, unless he wants none, his mates.</summary>
    public static void AddOwn(ExcelData.MatchItem? mode)
    {
        GameSettings.Instance.MyCamp = OwnCamp;
        SinglePlay.AddOwnPlayer();
        if (BattleData.Instance.GetPlayerByPvpId(GameSceneManager.Instance!.MypvpId) is { } own)
        {
            own.WeaponMain01 = null;
            own.IsLeader = true;
        }
        for (int order = 1; order < Size(mode) && GameSettings.Instance.BotMates; order++)
            AddBot($"AITEST_T_{OwnCamp}_{order + 1}", $"AI队友{OwnCamp}-{order + 1}-", OwnCamp, SinglePlay.OwnPvpId + order, order).AILevel = MateLevel;
    }

    /// <summary>Fills a battle up with camps of bots.</summary>
    public static List<PlayerBattleInfo> AddEnemies(ExcelData.MatchItem? mode)
    {
        List<PlayerBattleInfo> enemies = [];
        BattleData data = BattleData.Instance;
        int size = Size(mode), present = GameSettings.IsSingleMode ? size : data.players.Count;
        int first = Math.Max(FirstEnemyCamp, data.players.Values.Select(static p => p.Camp).DefaultIfEmpty().Max() + 1);
        for (int i = 0; i < (mode?.MaxNumber ?? size) - present; i++)
            enemies.Add(AddBot("AITEST_R_" + i, "电脑" + i, first + i / size, SinglePlay.FirstBot + i, i % size));
        return enemies;
    }

    /// <summary>Friends who come to a server without a battle service fight side by side, as long as their squad has room.</summary>
    public static int CampWithRoom(ExcelData.MatchItem? mode)
    {
        int camp = OwnCamp;
        while (BattleData.Instance.GetCamp(camp)?.players.Count >= Size(mode))
            camp++;
        return camp;
    }

    /// <summary>Completes the squad of somebody who came to a server without a battle service.</summary>
    public static List<PlayerBattleInfo> AddMates(PlayerBattleInfo person, ExcelData.MatchItem? mode)
    {
        List<PlayerBattleInfo> mates = [];
        int camp = person.Camp, present = BattleData.Instance.GetCamp(camp)?.players.Count ?? 1;
        for (int order = present; order < Size(mode); order++)
            mates.Add(AddBot($"AITEST_T_{camp}_{order + 1}", $"AI队友{camp}-{order + 1}-", camp, 0, order));
        mates.ForEach(static mate => mate.AILevel = MateLevel);
        return mates;
    }

    static int Size(ExcelData.MatchItem? mode) => Math.Max(1, mode?.MaxCount ?? 1);

    static PlayerBattleInfo AddBot(string uid, string name, int camp, int pvpId, int order)
    {
        PlayerBattleInfo bot = SinglePlay.AddBot(uid, name, camp, pvpId, []);
        bot.WeaponMain01 = null;
        bot.OrderInTeam = order;
        bot.IsLeader = order == 0;
        return bot;
    }
}
