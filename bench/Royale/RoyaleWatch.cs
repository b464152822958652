using System.Globalization;
using LastCamp.Game;
using LastCamp.Game.Battle;
using LastCamp.Game.Bots;
using LastCamp.Game.Core;
using LastCamp.Game.GameData;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Follows the fighters of a battle royale from the air ship to the last camp.</summary>
sealed class RoyaleWatch : IDisposable
{
    const int Ammunition = 3004000, Frag = 204010001, Own = 100;
    const float Still = 1.5f;
    const double TooLong = 20;

    /// <summary>Metres: so near lies a downed mate whom somebody was lifting up, or was about to.</summary>
    const float Side = 4;

    /// <summary>Whoever has an enemy so near before him, and doesn't fight for so many seconds, is blind.</summary>
    const float Near = 8;
    const double Blind = 2;

    sealed class Life
    {
        public double Landed = -1, Armed = -1, Since;
        public string Place = "";
        public V3 Anchor;
        public bool Told;
        public double SawNobody;
        public bool WasBlind;
        public double SafeAt;
    }

    readonly record struct Kill(double At, bool ByZone, bool ByFall, bool ByGun, float Far);

    readonly Dictionary<int, Life> lives = [];
    readonly List<Kill> kills = [];
    readonly List<string> idlers = [];
    readonly List<int> alive = [], camps = [];
    readonly DynamicDelegate.Callback<int> starts, stops, returns;
    readonly DynamicDelegate.Callback<KillInfo> killed;
    readonly DynamicDelegate.Callback<int, int, int> downed;
    int began, knocks, falls, besideMates, backs, blind;
    double duel, idle, inGas;
    bool fights;

    public RoyaleWatch()
    {
        starts = _ => Begin();
        stops = _ => End();
        returns = _ => backs += fights && Now > 1 ? 1 : 0;
        downed = (_, _, victim) =>
        {
            knocks++;
            CountFall(victim);
        };
        killed = OnKilled;
        EventDispatcher bus = EventCenter.eventDispatcher;
        bus.addListener(SystemEvent.BATTLELOGIC_ON_START, starts);
        bus.addListener(SystemEvent.BATTLELOGIC_ON_STOP, stops);
        bus.addListener(SystemEvent.CHARACTER_ON_CREATE, returns);
        bus.addListener(SystemEvent.CHARACTER_ON_KNOCKDOWN, downed);
        bus.addListener(SystemEvent.CHARACTER_ON_KILLED, killed);
    }

    public event Action<RoyaleStory>? Ended;

    double Now => (ObjManager.CurrRenderFrameId - began) / 15.0;

    public void Dispose()
    {
        EventDispatcher bus = EventCenter.eventDispatcher;
        bus.removeListener(SystemEvent.BATTLELOGIC_ON_START, starts);
        bus.removeListener(SystemEvent.BATTLELOGIC_ON_STOP, stops);
        bus.removeListener(SystemEvent.CHARACTER_ON_CREATE, returns);
        bus.removeListener(SystemEvent.CHARACTER_ON_KNOCKDOWN, downed);
        bus.removeListener(SystemEvent.CHARACTER_ON_KILLED, killed);
    }

    void Begin()
    {
        lives.Clear();
        kills.Clear();
        alive.Clear();
        camps.Clear();
        began = ObjManager.CurrRenderFrameId;
        knocks = falls = besideMates = backs = blind = 0;
        duel = idle = inGas = 0;
        idlers.Clear();
        fights = true;
    }

    public void Look()
    {
        if (!fights)
            return;
        var standing = new HashSet<int>();
        int count = 0;
        foreach (Player player in ObjManager.Instance.GetCharOnList())
        {
            if (player.IsDeadState())
                continue;
            count++;
            standing.Add(player.charData.camp);
            Follow(player);
            if (player.charData.Is_AI && ObjManager.CurrRenderFrameId % 3 == 0)
                LookForBlindness(player, lives[player.charData.PvpId]);
        }
        if (duel == 0 && standing.Count <= 2)
            duel = Now;
        if (Now >= 60 * alive.Count)
        {
            alive.Add(count);
            camps.Add(standing.Count);
        }
    }

    void Follow(Player player)
    {
        CharData data = player.charData;
        V3 at = player.trans.Position;
        if (!lives.TryGetValue(data.PvpId, out Life? life))
            lives[data.PvpId] = life = new Life();
        bool flies = Flies(player);
        if (life.Landed < 0 && !flies && player.IsGrounded(false))
        {
            life.Landed = Now;
            life.Place = PlaceOf(at);
        }
        if (life.Landed >= 0 && life.Armed < 0 && player.weaponSystem.hasGun())
            life.Armed = Now;
        bool isBotAfoot = data.Is_AI && !flies && data.serverDead == GameEnum.CharDeadState.Live;
        if (!isBotAfoot || PoisonCircleManager.Instance?.InCircle(at) != false)
            life.SafeAt = Now;
        inGas = Math.Max(inGas, Now - life.SafeAt);

        // People stand where they like. A bot under a roof guards something, and one that lifts a mate up has a reason to stay; else it is a target in the open.
        if (!isBotAfoot || data.currentBaseAction == GameEnum.ActionLabel.Rescue || SimMath.Distance(at, life.Anchor) > Still || Physics.Ray(at + new V3(0, 2, 0), new V3(0, 1, 0), out _, 30))
        {
            life.Anchor = at;
            life.Since = Now;
            life.Told = false;
            return;
        }
        double stands = Now - life.Since;
        if (stands > TooLong && !life.Told)
        {
            life.Told = true;
            idlers.Add("idle " + Describe(player));
        }
        idle = Math.Max(idle, stands);
    }

    /// <summary>He hasn't landed yet.</summary>
    internal static bool Flies(Player player) =>
        player.GetCurStateID() == GameEnum.CharState.Char_AirShip || player.charData.currentBaseAction is GameEnum.ActionLabel.Parachuting or GameEnum.ActionLabel.ParachutingFollow;

    void LookForBlindness(Player bot, Life life)
    {
        CharData data = bot.charData;
        Player? enemy = data.serverDead != GameEnum.CharDeadState.Live || data.aIState == GameEnum.AIState.Attack || !bot.weaponSystem.hasGun() ? null
            : ObjManager.Instance.GetCharOnList().Find(other => other.charData.camp != data.camp && other.charData.serverDead == GameEnum.CharDeadState.Live
                && !other.IsDeadState() && other.weaponSystem.hasGun() && SimMath.Distance(other.trans.Position, bot.trans.Position) < Near
                && !Physics.Ray(Eyes(bot), SimMath.Normalize(Eyes(other) - Eyes(bot)), out _, SimMath.Distance(Eyes(other), Eyes(bot)), LayerHelper.GetGroundLayerMask()));
        if (enemy is null)
        {
            life.SawNobody = Now;
            life.WasBlind = false;
            return;
        }
        if (Now - life.SawNobody < Blind || life.WasBlind)
            return;
        life.WasBlind = true;
        blind++;
        idlers.Add("blind " + Describe(bot) + string.Create(CultureInfo.InvariantCulture, $"; enemy {enemy.charData.PvpId} {SimMath.Distance(enemy.trans.Position, bot.trans.Position):0.0} m away, {enemy.charData.currentBaseAction}{(bot.weaponSystem.getBlockedAim() ? ", gun at a wall" : "")}"));
    }

    static V3 Eyes(Player player) => player.trans.Position + new V3(0, 1.4f, 0);

    string Describe(Player player)
    {
        CharData data = player.charData;
        V3 at = player.trans.Position;
        string doing = AIManager.Instance.AIList.Find(mind => mind.PvpId == data.PvpId)?.Doing ?? "";
        return string.Create(CultureInfo.InvariantCulture, $"{data.PvpId} at {at.X:0.0} {at.Y:0.0} {at.Z:0.0}, second {Now:0}: {data.currentBaseAction}, {data.aIState}, {doing}");
    }

    /// <summary>The nearest place with a name, or nothing in the wild.</summary>
    static string PlaceOf(V3 at)
    {
        string name = "";
        float nearest = 75;
        foreach (ExcelData.AIJumpZoneItem place in ExcelData.AIJumpZone.Values)
        {
            float far = MathHelper.HorizontalDistance(at, new V3(place.SignId[0], 0, place.SignId[2]));
            if (far < nearest)
                (name, nearest) = (place.Name, far);
        }
        return name;
    }

    /// <summary>Whether somebody is shot on the spot where a mate of his lies already.</summary>
    void CountFall(int victim)
    {
        if (ObjManager.Instance.GetCharacterByPvpId(victim) is not { } fallen)
            return;
        falls++;
        if (ObjManager.Instance.GetCharOnList().Exists(mate => mate != fallen && mate.charData.camp == fallen.charData.camp
            && mate.GetCurStateID() == GameEnum.CharState.Char_NearDeath && SimMath.Distance(mate.trans.Position, fallen.trans.Position) < Side))
            besideMates++;
    }

    void OnKilled(KillInfo kill)
    {
        if (!fights)
            return;
        // The last of a squad isn't downed first.
        if (ObjManager.Instance.GetCharacterByPvpId(kill.victimPvpId)?.GetFSM()?.BeforeStateId != GameEnum.CharState.Char_NearDeath)
            CountFall(kill.victimPvpId);
        Player? killer = ObjManager.Instance.GetCharacterByPvpId(kill.killerPvpId);
        int shotFrom = BattleData.Instance.GetPlayerByPvpId(kill.victimPvpId)?.atkDownDistance ?? 0;
        float far = shotFrom > 0 ? shotFrom : killer is null ? 0 : SimMath.Distance(killer.trans.Position, kill.position);
        bool byZone = kill.damageType == GameEnum.DamageType.PoisonCircle;
        kills.Add(new Kill(Now, byZone, !byZone && (killer is null || kill.killerPvpId == kill.victimPvpId), ExcelData.GunWp.Find(kill.weaponId) is not null, far));
    }

    void End()
    {
        if (!fights)
            return;
        fights = false;
        BattleData data = BattleData.Instance;
        Ended?.Invoke(new RoyaleStory
        {
            Minutes = Now / 60,
            InTheWild = lives.Values.Count(static l => l.Place.Length == 0),
            Places = lives.Values.Select(static l => l.Place).Where(static p => p.Length > 0).Distinct().Count(),
            FirstGun = Median(lives.Values.Where(static l => l.Armed >= 0).Select(static l => l.Armed - l.Landed)),
            Unarmed = lives.Values.Count(static l => l.Armed < 0),
            EarlyDeaths = kills.Count(static k => k.At < 120),
            Range = Median(kills.Where(static k => k.ByGun).Select(static k => (double)k.Far)),
            LiftedUp = 100.0 * data.players.Values.Sum(static p => p.RescueCount) / Math.Max(1, knocks),
            BesideMates = 100.0 * besideMates / Math.Max(1, falls),
            Returns = backs,
            ByZone = kills.Count(static k => k.ByZone),
            LongestInGas = inGas,
            ByFalls = kills.Count(static k => k.ByFall),
            Finds = data.players.Values.Average(static p => p.pickUpItems.Where(static i => i.Key / 100 != Ammunition).Sum(static i => i.Value)),
            Bought = data.players.Values.Sum(static p => p.buyItems.Values.Sum()),
            Grenades = data.players.Values.Sum(static p => p.useItems.GetValueOrDefault(Frag)),
            Duel = Now - duel,
            LongestIdle = idle,
            Blind = blind,
            Idlers = [.. idlers],
            OwnRank = data.GetPlayerByPvpId(Own) is { } own ? data.GetCamp(own.Camp)?.RoyaleRank ?? 0 : 0,
            Alive = [.. alive],
            Camps = [.. camps],
        });
    }

    static double Median(IEnumerable<double> of) => of.Order().ToArray() is { Length: > 0 } all ? all[all.Length / 2] : 0;
}
