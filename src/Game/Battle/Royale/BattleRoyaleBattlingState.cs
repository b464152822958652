namespace LastCamp.Game.Battle;

/// <summary>The fight: the air ship, the shrinking zone and the air drops, until only one camp is left. Here also stand the ranks.</summary>
public sealed partial class BattleRoyaleBattlingState(StateMachine<BattleLogic_BattleRoyale> machine) : BattleRoyaleStateBase(machine, BattlePhase.Battle)
{
    public override void OnAddListener()
    {
        heard.Add(SystemEvent.ON_AIR_SHIP_MOVE_FINISHED, OnAirShipMoveFinished);
        heard.Add<V3, V3, float>(SystemEvent.CMD_AIR_SHIP_CREATE, OnCreateAirShipCmd);
        heard.Add<int, int>(SystemEvent.CMD_AIR_SHIP_PLAYER_BOARD, OnAirShipPlayerBoard);
        heard.Add<int>(SystemEvent.CMD_SHIP_PLAYER_REMOVED, OnAirShipPlayerRemoved);
        heard.Add(SystemEvent.CMD_SHIP_DESTROY, OnDestroyAirShipCmd);
        heard.Add<KillInfo>(SystemEvent.CHARACTER_ON_KILLED, OnPlayerKilled);
        heard.Add<KillInfo>(SystemEvent.CHARACTER_AFTER_KILLED, AffterPlayerKilled);
        heard.Add<Player>(SystemEvent.CHARACTER_ON_ENTER_DEAD, OnPlayerDead);
        heard.Add<int>(SystemEvent.UI_ENTER_WATCHER, OnEnterWatcher);
        heard.Add<int>(SystemEvent.CHARACTER_ON_CREATE, OnCharactCreate);
    }

    public override void OnPlayerEnter(int pvpId) => WatchOnEnter(pvpId);

    public override void OnEnter(object? param)
    {
        DebugLog.Log("Last Camp: the battle begins");
        Settings.noDamage = false;
        m_ReviveDataList.Clear();
        if (Rules.mapConfig is { Center: [float x, float z, ..] } map)
        {
            (V3 startPos, V3 endPos) = RandomCourse(new V3(x, 0, z), map);
            Orders?.addCreateAirShip(startPos, endPos, map.AirShipSpeed);
        }
        Rules.CreatePoisonCircle();
        Rules.BeginAirDrop();
        if (!GameSettings.IsServerPort)
            SoundManager.PlayBackGroundSound();
    }

    public override void OnLeave()
    {
        m_ReviveDataList.Clear();
        CameraEffectManager.CancelGray(0);
    }

    /// <summary>A straight line through two far points of the course circle, from rim to rim of the map.</summary>
    internal static (V3 Start, V3 End) RandomCourse(V3 center, ExcelData.MapItem map)
    {
        float a = Chance.Int(0, 360), b = a + Chance.Int(120, 240);
        V3 p1 = Heading(a) * map.CourseRadius, p2 = Heading(b) * map.CourseRadius, middle = (p1 + p2) / 2;
        float half = MathF.Sqrt(MathF.Max(0, map.Radius * map.Radius - SimMath.Dot(middle, middle)));
        V3 way = SimMath.Normalize(p1 - middle) * half, height = new(0, map.CourseHeight, 0);
        return (center + middle + way + height, center + middle - way + height);
    }

    static V3 Heading(float yaw) => SimMath.Euler(0, yaw, 0) * new V3(0, 0, 1);

    static void OnCreateAirShipCmd(V3 startPos, V3 endPos, float speed)
    {
        ParachutingManager.Instance?.CreateAirShip(startPos, endPos, speed);
        if (Orders is not { } orders || ParachutingManager.Instance?.Ship is not { } ship)
            return;
        List<Player> players = Objects.GetCharOnList();
        for (int i = 0; i < players.Count; i++)
        {
            if (players[i].charData is { PvpId: > 0 and int pvpId })
                orders.addAirShipPlayerBorad(pvpId, ship.TakeFreeSeatId());
        }
    }

    static void OnAirShipPlayerBoard(int pvpId, int seatId) => ParachutingManager.Instance?.PlayerBoard(pvpId, seatId);
    static void OnAirShipPlayerRemoved(int pvpId) => ParachutingManager.Instance?.PlayerRemoveFromShip(pvpId);
    static void OnDestroyAirShipCmd() => ParachutingManager.Instance?.DestroyAirShip();
    static void OnAirShipMoveFinished() => Orders?.addAirShipDestroy();
    static void OnEnterWatcher(int pvpId) => WatchPlayer(pvpId);

    public override void Update()
    {
        base.Update();
        if (!Decides)
            return;
        if (transition.IsOpen && !SeveralCampsStand())
        {
            Settings.noDamage = true;
            DebugLog.Log("Last Camp: one camp is left");
            transition.Order()?.AddBattleStopCmd(RoundBattleLogic.StopDelay);
            return;
        }
        BringBack();
    }

    /// <summary>Whoever lies downed still counts for his camp.</summary>
    static bool SeveralCampsStand()
    {
        int first = 0;
        foreach (Player player in Objects.GetCharOnList())
        {
            if (player.isDead || player.IsDeadState() || player.charData.camp == first)
                continue;
            if (first != 0)
                return true;
            first = player.charData.camp;
        }
        return false;
    }

    /// <summary>Nobody of the camp stands or lies downed.</summary>
    internal static bool IsOut(int camp) => !Objects.GetCharOnList().Exists(player => player.charData.camp == camp && !player.isDead && !player.IsDeadState());

    /// <summary>Ranks a camp when its last member falls, and with the last but one also the winner.</summary>
    static void OnPlayerKilled(KillInfo kill)
    {
        if (Data.GetPlayerByPvpId(kill.victimPvpId) is not { } victim || Data.GetCamp(victim.Camp) is not { } camp)
            return;
        if (!RankWhenOut(camp) || kill.killerPvpId == kill.victimPvpId || Objects.GetCharacterByPvpId(kill.killerPvpId) is not { } killer || !killer.isCamTarget())
            return;
        SoundManager.PlayVoice(killer.charData.charId, CharacterVoice.Ace, null);
    }

    /// <summary>True when nobody of the camp is left. It then has its place, and with the last but one also the winner.</summary>
    static bool RankWhenOut(CampBattleInfo camp)
    {
        HashSet<int> alive = Objects.GetAliveCamps();
        if (alive.Count == 1)
        {
            int winner = alive.First();
            Data.GetCamp(winner)?.SetRoyaleRank(1);
            Data.VictoryCampId = winner;
        }
        // A camp that was out came back into this list when somebody returned; its place is that of its last fall.
        if (alive.Contains(camp.Camp))
            return false;
        camp.SetRoyaleRank(alive.Count + 1);
        return true;
    }
}
