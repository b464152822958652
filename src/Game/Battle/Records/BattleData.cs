namespace LastCamp.Game.Battle;

/// <summary>
/// The registry of the battle that runs in this program: which battle it is, when it came how far, and the records of all players, teams
/// and camps. It is filled by whoever learns of players and read by every rule that asks for camp, loadout or statistics.
/// </summary>
[AutoRegistLua]
public sealed partial class BattleData : SingletonT<BattleData>, IOfOneBattle
{
    const string LocalBattle = "LOCAL_TEST";
    const int StartGun = 201101000;

    string battleId = "";

    public int ModeID;
    public BATTLE_STATUS BattleStatus;
    public int SceneID;

    // Seconds of world time
    public long BattleStartTime;
    public long BattleLogicStartTime;
    public int StartTimeQuantum; // the hour of the day
    public long BattleLogicFinishedTime;
    public long BattleStopTime;

    public int VictoryCampId;
    public int KillKingPvpId;
    public int KingKillsNum;

    readonly PlayerUIDScoreComparer playerScoreComparer;
    readonly Dictionary<int, PlayerBattleInfo> pvpId2PlayerCache = [];

    /// <summary>Where the players of a camp stood at first, by the camp they are in now.</summary>
    readonly OrderedDictionary<int, int> initCamps = [];

    public BattleData() => playerScoreComparer = new PlayerUIDScoreComparer(players);

    public OrderedDictionary<string, PlayerBattleInfo> players { get; } = [];
    public List<string> playerScoreOrders { get; } = [];
    public OrderedDictionary<int, TeamBattleInfo> teams { get; } = [];
    public OrderedDictionary<int, CampBattleInfo> camps { get; } = [];

    /// <summary>The id that the battle service gave.</summary>
    public string BattleID
    {
        get => battleId.Length == 0 && !GameSettings.Instance.IsHostedServer ? LocalBattle : battleId;
        set => battleId = value ?? "";
    }

    /// <summary>Forgets the players; the battle itself stays known.</summary>
    public void Init()
    {
        players.Clear();
        pvpId2PlayerCache.Clear();
        playerScoreOrders.Clear();
        camps.Clear();
        teams.Clear();
        initCamps.Clear();
    }

    /// <summary>Forgets the players and which battle it is.</summary>
    public void Clear()
    {
        Init();
        (battleId, ModeID, BattleStatus, SceneID) = ("", 0, BATTLE_STATUS.Select, 0);
    }

    public PlayerBattleInfo AddPlayer(BattleUserInfo user) =>
        AddPlayer(user.UID, user.CampId, user.CampId, user.NickName, user.IsAi, user.CharacterId, user.ExtraPassiveSkill, user.ExtraPassiveSkill1,
            user.ExtraPassiveSkill2, user.ExtraActiveSkill);

    /// <summary>Registers a player, or gives the record he already has. The camp of a team that exists wins over <paramref name="campId"/>.</summary>
    public PlayerBattleInfo AddPlayer(string uid, int teamId, int campId, string nickname, bool isAI, int characterId,
        int extraPassiveSkill, int extraPassiveSkill1, int extraPassiveSkill2, int extraActiveSkill)
    {
        TeamBattleInfo team = TeamOf(teamId, campId);
        if (players.TryGetValue(uid, out PlayerBattleInfo? known))
        {
            if (GameSettings.Instance.modeType != GameEnum.BattleModeType.TrainingMode)
                DebugLog.LogError("Already in the battle:", uid);
            return known;
        }

        var player = new PlayerBattleInfo
        {
            UID = uid,
            Nickname = nickname,
            Camp = team.Camp,
            TeamId = teamId,
            CharacterID = characterId,
            IsAI = isAI,
            extraActiveSkill = extraActiveSkill,
            passiveSkill = extraPassiveSkill,
            extraPassiveSkill1 = extraPassiveSkill1,
            extraPassiveSkill2 = extraPassiveSkill2,
            StartGameTime = GameUtils.GetTimeStamp(),
        };
        GiveGuns(player);
        InputSetting.Instance.initPlayerBattleInfo(player);
        players[uid] = player;
        playerScoreOrders.Add(uid);
        team.AddPlayer(player);

        CampBattleInfo camp = CampOf(team.Camp);
        camp.teams.TryAdd(team.Camp, team);
        camp.AddPlayer(player);
        SortPlayerScore();
        return player;
    }

    /// <summary>The record of a camp, made for the first who asks.</summary>
    internal CampBattleInfo CampOf(int id)
    {
        if (camps.TryGetValue(id, out CampBattleInfo? camp))
            return camp;
        camp = new CampBattleInfo();
        camp.Init(id);
        return camps[id] = camp;
    }

    /// <summary>The record of a team, which belongs to the camp that it had first.</summary>
    internal TeamBattleInfo TeamOf(int id, int camp)
    {
        if (teams.TryGetValue(id, out TeamBattleInfo? team))
            return team;
        team = new TeamBattleInfo();
        team.Init(camp, id);
        return teams[id] = team;
    }

    public void RemovePlayer(string uid)
    {
        if (!players.Remove(uid, out PlayerBattleInfo? player))
            return;
        if (teams.TryGetValue(player.TeamId, out TeamBattleInfo? team))
        {
            team.players.Remove(uid);
            team.playerScoreOrders.Remove(uid);
        }
        if (camps.TryGetValue(player.Camp, out CampBattleInfo? camp))
        {
            camp.players.Remove(uid);
            camp.playerScoreOrders.Remove(uid);
        }
        playerScoreOrders.Remove(uid);
        pvpId2PlayerCache.Remove(player.PvpId);
    }

    public PlayerBattleInfo? GetPlayer(string uid) => players.GetValueOrDefault(uid);

    /// <summary>The others of a player's camp.</summary>
    public List<PlayerBattleInfo> GetTeamOtherPlayer(string uid)
    {
        List<PlayerBattleInfo> others = [];
        if (GetPlayer(uid) is not { } player || GetCamp(player.Camp) is not { } camp)
            return others;
        foreach (PlayerBattleInfo other in camp.players.Values)
        {
            if (other.UID != uid)
                others.Add(other);
        }
        return others;
    }

    public PlayerBattleInfo? GetPlayerByPvpId(int pvpId)
    {
        // A record may have got another battle id since it was found.
        if (pvpId2PlayerCache.TryGetValue(pvpId, out PlayerBattleInfo? cached) && cached.PvpId == pvpId)
            return cached;
        foreach (PlayerBattleInfo player in players.Values)
        {
            if (player.PvpId == pvpId)
                return pvpId2PlayerCache[pvpId] = player;
        }
        return null;
    }

    /// <summary>How many people take part, and how many of them are ready by a mode's own measure.</summary>
    internal (int People, int Ready) CountPeople(Predicate<PlayerBattleInfo> isReady)
    {
        int people = 0, ready = 0;
        foreach (PlayerBattleInfo player in players.Values)
        {
            if (player.IsAI || player.Status == PlayerBattleStatus.Exited)
                continue;
            people++;
            ready += isReady(player) ? 1 : 0;
        }
        return (people, ready);
    }

    /// <summary>Whether some person watches this player.</summary>
    public bool IsWatched(int pvpId)
    {
        foreach (PlayerBattleInfo player in players.Values)
        {
            if (player is { IsAI: false, ConnectionStatus: PlayerConnectionStatus.Connected } && player.WatchedPvpId == pvpId)
                return true;
        }
        return false;
    }

    public TeamBattleInfo? GetTeam(int teamId) => teams.GetValueOrDefault(teamId);
    public CampBattleInfo? GetCamp(int camp) => camps.GetValueOrDefault(camp);

    public void SortPlayerScore() => playerScoreComparer.Rank(playerScoreOrders, static (player, place) => player.ScoreOrder = place);

    /// <summary>Lets two camps change sides.</summary>
    public void SwitchCamp(int campId1, int campId2)
    {
        CampBattleInfo? first = GetCamp(campId1), second = GetCamp(campId2);
        first?.SetCamp(campId2);
        second?.SetCamp(campId1);
        File(campId1, second);
        File(campId2, first);
        int began1 = GetInitialCamp(campId1), began2 = GetInitialCamp(campId2);
        initCamps[campId2] = began1;
        initCamps[campId1] = began2;

        void File(int number, CampBattleInfo? camp)
        {
            if (camp is null)
                camps.Remove(number);
            else
                camps[number] = camp;
        }
    }

    /// <summary>Where the players who started in a camp are now.</summary>
    public int GetCurrentCamp(int initialCamp)
    {
        foreach ((int now, int began) in initCamps)
        {
            if (began == initialCamp)
                return now;
        }
        return initialCamp;
    }

    /// <summary>Where those began who are in a camp now.</summary>
    internal int GetInitialCamp(int camp) => initCamps.GetValueOrDefault(camp, camp);

    static void GiveGuns(PlayerBattleInfo player)
    {
        foreach (ExcelData.GunWpItem row in ExcelData.GunWp.Values)
        {
            if (row.Id % 1000 != 0)
                continue;
            var gun = new WeaponBatInfo { WeaponId = row.Id };
            foreach (int slot in ExcelData.WeaponSlot.Find(row.Id)?.DefultSlot ?? [])
            {
                if (slot == 0)
                    continue;
                gun.SlotList.Add(slot);
                gun.EquipSlotList.Add(slot);
            }
            player.GunList.Add(gun);
        }
        player.WeaponMain01 = player.GetWeaponByItemId(StartGun);
    }
}
