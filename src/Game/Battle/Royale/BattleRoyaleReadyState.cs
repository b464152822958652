namespace LastCamp.Game.Battle;

/// <summary>
/// The squads choose their fighters, the leader first, then one after the other; whoever chose a taken one gets another. At the end
/// everybody appears.
/// </summary>
public sealed class BattleRoyaleReadyState(StateMachine<BattleLogic_BattleRoyale> machine) : BattleRoyaleStateBase(machine, BattlePhase.Prepare)
{
    const float ChoiceSeconds = 30;
    const int Grace = 45;

    /// <summary>Seconds after which the choice of each rank of a squad stands.</summary>
    static ReadOnlySpan<int> Deadlines => [8, 17, 26, 26];

    int bornPointGroupId = -1;
    readonly List<int> spawnedBornPointIndex = [];
    readonly List<int> _creatingPlayers = [];
    readonly HashSet<int> _createdPlayers = [];

    /// <summary>The ranks whose choice stands.</summary>
    int settled;

    bool duringPreview;

    public override void OnAddListener() => heard.Add<int>(SystemEvent.CHARACTER_ON_CREATE, OnPlayerCreate);

    public override void OnEnter(object? param)
    {
        DebugLog.Log("Last Camp: choosing fighters");
        // Alone there is nobody to wait for.
        _restTime = GameSettings.IsSingleMode ? Rules.config?.ReadyTime ?? ChoiceSeconds : ChoiceSeconds;
        settled = 0;
        duringPreview = false;
        spawnedBornPointIndex.Clear();
        _creatingPlayers.Clear();
        _createdPlayers.Clear();
        if (Decides)
        {
            bornPointGroupId = Map.RandomRoyaleGroup();
            foreach (PlayerBattleInfo player in Data.players.Values)
                _creatingPlayers.Add(player.PvpId);
        }
        if (!GameSettings.IsServerPort)
            EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_OPEN_ROLE_SELECTION_VIEW, Rules.BattlePrepareFrameId);
    }

    public override void OnLeave()
    {
        if (duringPreview)
            OnExitPreview();
        if (!GameSettings.IsServerPort)
            EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_CLOSE_ROLE_SELECTION_VIEW);
    }

    public void OnEnterPreview()
    {
        duringPreview = true;
        if (!GameSettings.IsServerPort)
            EventCenter.sendForLua(SystemEvent.UI_BAT_PREVIEW_START, _restTime - _passedTime);
    }

    public void OnExitPreview()
    {
        duringPreview = false;
        if (!GameSettings.IsServerPort)
            EventCenter.sendForNativeLua(SystemEvent.UI_BAT_PREVIEW_STOP);
    }

    /// <summary>Whether the last seconds have come in which the heroes are shown; <paramref name="cross"/> in the first frame of them.</summary>
    public bool IsExhibitionHeroTime(out bool cross)
    {
        float exhibition = GameConfig.ExhibitionHerotime, left = _restTime - _passedTime;
        bool shows = exhibition > 0 && left < exhibition;
        cross = shows && left + Settings.fixDeltaTime > exhibition;
        return shows;
    }

    public override void Update()
    {
        base.Update();
        if (!transition.IsOpen)
            return;
        if (settled < Deadlines.Length && ObjManager.CurrRenderFrameId >= Deadline(settled))
            SendSelectedOver(settled++);
        if (_passedTime < _restTime)
            return;
        CreatePlayers();
        if (FillsSquads)
        {
            Enter(Squads.AddEnemies(Rules.config));
            CreatePlayers();
        }
        transition.Order()?.AddBattleStartCmd();
    }

    /// <summary>The frame from which a rank's choice stands; alone, all stand just before the end.</summary>
    int Deadline(int order)
    {
        int rate = Settings.FixFrameRate;
        return Rules.BattlePrepareFrameId + (GameSettings.IsSingleMode ? (int)(_restTime * rate) - Grace / 3 : Deadlines[order] * rate + Grace);
    }

    /// <summary>Seconds until then.</summary>
    internal float ChoiceRest(int order) => MathF.Max((float)(Deadline(order) - ObjManager.CurrRenderFrameId) / Settings.FixFrameRate, 0);

    static void SendSelectedOver(int OrderInTeam)
    {
        foreach (PlayerBattleInfo player in Data.players.Values)
        {
            if (player.OrderInTeam != OrderInTeam)
                continue;
            player.isOverSelect = true;
            if (OrderInTeam > 0 && GetSelectedCharList(player) is var taken && taken.Contains(player.CharacterID))
                player.GetOtherRandomOwnerCharacter(taken);
            Orders?.addSyncServerOverSelectCmd(player.PvpId, player.CharacterID, player.isOverSelect);
        }
    }

    /// <summary>The fighters that the rest of the squad has settled on.</summary>
    static List<int> GetSelectedCharList(PlayerBattleInfo info)
    {
        List<int> taken = [];
        foreach (PlayerBattleInfo mate in Data.GetTeamOtherPlayer(info.UID))
        {
            if (mate.isOverSelect)
                taken.Add(mate.CharacterID);
        }
        return taken;
    }

    /// <summary>People have come to this server without a battle service, which would have named the bots.</summary>
    static bool FillsSquads => GameSettings.IsServerPort && !Settings.IsHostedServer;

    void CreatePlayers()
    {
        // Squads completed meanwhile append to the list.
        for (int i = 0; i < _creatingPlayers.Count; i++)
            CreatePlayer(_creatingPlayers[i]);
    }

    void CreatePlayer(int pvpId)
    {
        if (Data.GetPlayerByPvpId(pvpId) is not { PvpId: > 0 } player || player.Status == PlayerBattleStatus.Exited)
        {
            DebugLog.Log("Has left before the battle began:", pvpId);
            return;
        }
        if (Objects.GetCharacterByPvpId(pvpId) is not null)
        {
            DebugLog.LogError("Already has a fighter:", pvpId);
            return;
        }
        if (!_createdPlayers.Add(pvpId))
            return;
        int index = Map.RandomRoyalePointIndex(bornPointGroupId, spawnedBornPointIndex);
        spawnedBornPointIndex.Add(index);
        BornPoint at = Map.GetRoyalePoint(bornPointGroupId, index);
        Orders?.addCreatCharCmd(pvpId, player.Camp, player.IsAI, at.position, at.rotationY, false, false, 0);
        if (player.IsAI)
            Orders?.addAiSettingCmd(pvpId);
        else if (FillsSquads)
            Enter(Squads.AddMates(player, Rules.config));
    }

    void Enter(List<PlayerBattleInfo> bots)
    {
        foreach (PlayerBattleInfo bot in bots)
        {
            Orders?.EnterBot(bot);
            _creatingPlayers.Add(bot.PvpId);
        }
    }

    /// <summary>Opens the shop for whoever has none yet.</summary>
    static void OnPlayerCreate(int pvpId) => Orders?.addSyncSteryShop();
}
