namespace LastCamp.Game.Battle;

/// <summary>Makes the records of a battle that one person plays alone against bots.</summary>
public static class SinglePlay
{
    internal const int OwnPvpId = 100, FirstBot = 200, CampSize = 5;

    /// <summary>Battle ids that the squad of the player takes up.</summary>
    internal const int SquadIds = 4;

    public static void AddOwnPlayer()
    {
        GameSettings settings = GameSettings.Instance;
        PlayerBattleInfo own = BattleData.Instance.AddPlayer(settings.UID ?? "", settings.MyCamp, settings.MyCamp, settings.Nickname, false, settings.MyCharId, 0, 0, 0, 0);
        own.PvpId = own.CameraTargetPvpId = OwnPvpId;
        own.WeaponMain01 = new WeaponBatInfo { WeaponId = settings.WeaponMain01 };
        if (ScriptServices.Running)
            TakeLoadout(own);
        GameSceneManager map = GameSceneManager.Instance!;
        map.MypvpId = OwnPvpId;
        map.MyCamp = own.Camp;
        SyncServerGameFrame.Instance?.addPlayerEnterCmd(OwnPvpId);
    }

    /// <summary>What a lobby server would put into the record of a player comes from the menus here.</summary>
    static void TakeLoadout(PlayerBattleInfo own)
    {
        ScriptServices.DressAndArm(own);
        own.WeaponMain01 = own.GetWeaponByItemId(own.GetWeaponMain01()) ?? own.WeaponMain01;
        ScriptServices.AddEmotesAndRavlen(own);
    }

    /// <summary>Takes another fighter before the fight, dressed and skilled as the menus have it.</summary>
    public static void ChooseFighter(int character)
    {
        if (BattleData.Instance.GetPlayerByPvpId(OwnPvpId) is not { isOverSelect: false } own)
            return;
        // A mate who had it takes what the player leaves.
        foreach (PlayerBattleInfo mate in BattleData.Instance.GetTeamOtherPlayer(own.UID))
        {
            if (mate is { IsAI: true, isOverSelect: false } && mate.CharacterID == character && own.CharacterID != character)
                SyncServerGameFrame.Instance?.addSyncServerOverSelectCmd(mate.PvpId, own.CharacterID, false);
        }
        SyncServerGameFrame.Instance?.addSyncServerOverSelectCmd(own.PvpId, character, false);
        if (!ScriptServices.Running)
            return;
        own.ravlenSkills.Clear();
        ScriptServices.DressAndArm(own);
        ScriptServices.AddEmotesAndRavlen(own);
    }

    /// <summary>Five against five, or against the player alone; the first place of the own camp is his.</summary>
    public static void AddBots()
    {
        List<int> guns = Guns();
        for (int i = 0; i < 2 * CampSize; i++)
        {
            int camp = i / CampSize + 1, place = i % CampSize;
            if (camp != GameSettings.Instance.MyCamp || (place != 0 && GameSettings.Instance.BotMates))
                AddBot($"AITEST_{(camp == 1 ? 'R' : 'B')}_{place}", "电脑" + i, camp, FirstBot + i, guns);
        }
    }

    /// <summary>Adds a bot with a gun of the kinds that bots handle.</summary>
    public static PlayerBattleInfo AddBot(string uid, string name, int camp, int pvpId, List<int> guns)
    {
        int character = DrawCharacter(camp);
        PlayerBattleInfo bot = BattleData.Instance.AddPlayer(uid, camp, camp, name, true, character, 0, 0, 0, 0);
        bot.PvpId = bot.CameraTargetPvpId = pvpId;
        bot.AILevel = GameSettings.Instance.BotLevel;
        if (guns.Count > 0)
            bot.WeaponMain01 = new WeaponBatInfo { WeaponId = guns[Chance.Int(0, guns.Count)] };
        return bot;
    }

    /// <summary>No character comes twice in a camp while there are enough.</summary>
    static int DrawCharacter(int camp)
    {
        GameSettings settings = GameSettings.Instance;
        List<int> free = [.. settings.BotCharacters];
        if (camp == settings.MyCamp)
            free.Remove(settings.MyCharId);
        foreach (PlayerBattleInfo player in BattleData.Instance.players.Values)
        {
            if (player.Camp == camp)
                free.Remove(player.CharacterID);
        }
        if (free.Count == 0)
            free.AddRange(settings.BotCharacters);
        foreach (int mate in settings.MateCharacters)
        {
            if (camp == settings.MyCamp && free.Contains(mate))
                return mate;
        }
        return free[Chance.Int(0, free.Count)];
    }

    /// <summary>The guns that bots can handle.</summary>
    public static List<int> Guns()
    {
        List<int> guns = [];
        foreach (ExcelData.GunWpItem gun in ExcelData.GunWp.Values)
        {
            if ((GameEnum.Weapon_GunType)gun.WeaponType is GameEnum.Weapon_GunType.AR or GameEnum.Weapon_GunType.LMG or GameEnum.Weapon_GunType.SMG)
                guns.Add(gun.Id);
        }
        return guns;
    }
}
