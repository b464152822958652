using System.Globalization;
using LastCamp.Game;
using LastCamp.Game.Battle;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.GameData;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Whether the player has company: how near his mates keep, and for how long he meets no rival.</summary>
sealed class CompanyWatch : IDisposable
{
    /// <summary>Metres: within sight of a mate, and of a rival.</summary>
    const float Beside = 35, Sight = 100;

    /// <summary>Seconds after landing in which the squad gathers.</summary>
    const double Gathers = 10;

    /// <summary>Metres in which a mate shows where he is going, and degrees by which he turns back.</summary>
    const float Leg = 4, Back = 120;

    readonly Subscriptions heard = new();
    readonly List<double> away = [], stretches = [], silences = [], firstHits = [], firstDeaths = [], helped = [];
    readonly Dictionary<int, double> downed = [];
    readonly HashSet<int> held = [];
    readonly Dictionary<int, (V3 From, V3 Way)> legs = [];
    int began, left, brokenOff, looks, turns, sprints, rests;
    double landed, met, heardShots, silence, longest, longestFrom, firstHit, firstDeath;
    bool fights;

    public CompanyWatch()
    {
        heard.Add<int>(SystemEvent.BATTLELOGIC_ON_START, _ => Begin());
        heard.Add<int>(SystemEvent.BATTLELOGIC_ON_STOP, _ => End());
        heard.Add<KillInfo>(SystemEvent.CHARACTER_ON_KILLED, _ => firstDeath = firstDeath < 0 ? Now : firstDeath);
    }

    double Now => (ObjManager.CurrRenderFrameId - began) / 15.0;

    public void Dispose() => heard.End();

    void Begin()
    {
        began = ObjManager.CurrRenderFrameId;
        landed = firstHit = firstDeath = -1;
        longest = silence = 0;
        downed.Clear();
        held.Clear();
        legs.Clear();
        fights = true;
    }

    public void Look()
    {
        if (!fights || ObjManager.MyPlayer is not { } own || ObjManager.CurrRenderFrameId % 5 != 0)
            return;
        if (landed < 0)
        {
            if (RoyaleWatch.Flies(own) || !own.IsGrounded(false))
                return;
            landed = met = heardShots = Now;
        }
        bool stands = !own.IsDeadState() && own.charData.serverDead == GameEnum.CharDeadState.Live && !RoyaleWatch.Flies(own);
        bool meets = !stands || Fights(own), hears = false;
        foreach (Player other in ObjManager.Instance.GetCharOnList())
        {
            if (firstHit < 0 && other.charData.HurtDic.Count > 0)
                firstHit = Now;
            if (other.charData.camp == own.charData.camp)
            {
                Follow(own, other, stands);
                hears |= Fights(other) && SimMath.Distance(own.trans.Position, other.trans.Position) < Beside;
            }
            else
            {
                meets |= !other.IsDeadState() && Sees(own, other);
            }
        }
        if (Now - met > longest)
            (longest, longestFrom) = (Now - met, met);
        if (meets)
            met = Now;
        silence = Math.Max(silence, Now - heardShots);
        if (meets || hears)
            heardShots = Now;
    }

    static bool Fights(Player player) => ObjManager.Instance.GetTimeDiff(player.charData.inBattleStateFrame) < 1;

    void Follow(Player own, Player mate, bool stands)
    {
        CharData data = mate.charData;
        if (data.serverDead == GameEnum.CharDeadState.NearDead && data.currentBaseAction != GameEnum.ActionLabel.BeRescued && !mate.IsDeadState())
            downed.TryAdd(data.PvpId, Now);
        if (downed.TryGetValue(data.PvpId, out double since) && (mate.IsDeadState() || data.serverDead != GameEnum.CharDeadState.NearDead || data.currentBaseAction == GameEnum.ActionLabel.BeRescued))
        {
            if (mate.IsDeadState())
                left++;
            else
                helped.Add(Now - since);
            downed.Remove(data.PvpId);
        }
        if (data.currentBaseAction == GameEnum.ActionLabel.BeRescued)
            held.Add(data.PvpId);
        else if (held.Remove(data.PvpId) && data.serverDead == GameEnum.CharDeadState.NearDead)
            brokenOff++;
        if (!stands || mate == own || mate.IsDeadState() || data.serverDead != GameEnum.CharDeadState.Live || RoyaleWatch.Flies(mate) || Now - landed <= Gathers || PoisonCircleManager.SecondsToShrink(1) <= 0)
            return;
        away.Add(SimMath.Distance(own.trans.Position, mate.trans.Position));
        if (!Fights(mate) && data.aIState == GameEnum.AIState.Patrol)
            Accompany(mate);
    }

    /// <summary>How restless he is while nothing happens.</summary>
    void Accompany(Player mate)
    {
        looks++;
        sprints += mate.charData is { isMoving: true, isDashing: true } ? 1 : 0;
        rests += mate.charData.isMoving ? 0 : 1;
        V3 at = mate.trans.Position with { Y = 0 };
        (V3 from, V3 before) = legs.GetValueOrDefault(mate.charData.PvpId, (at, default));
        V3 way = at - from;
        if (SimMath.Length(way) < Leg)
        {
            legs.TryAdd(mate.charData.PvpId, (at, default));
            return;
        }
        turns += before != default && SimMath.Angle(before, way) > Back ? 1 : 0;
        legs[mate.charData.PvpId] = (at, way);
    }

    static bool Sees(Player own, Player other)
    {
        V3 eyes = own.trans.Position + new V3(0, 1.4f, 0), way = other.trans.Position + new V3(0, 1.4f, 0) - eyes;
        float far = SimMath.Length(way);
        return far < Sight && !Physics.Ray(eyes, way / far, out _, far, LayerHelper.GetGroundLayerMask());
    }

    void End()
    {
        if (!fights)
            return;
        fights = false;
        stretches.Add(longest);
        silences.Add(silence);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  no rival in sight for {longest:0} s from second {longestFrom - landed:0} after landing, nor a mate's fight beside him for {silence:0} s"));
        firstHits.Add(firstHit < 0 ? 999 : firstHit - landed);
        firstDeaths.Add(firstDeath < 0 ? 999 : firstDeath - landed);
    }

    public void Tell()
    {
        if (stretches.Count == 0 || away.Count == 0)
            return;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"calm mates: turned back {turns * 180.0 / Math.Max(1, looks):0.0} times a minute, sprinted {100.0 * sprints / Math.Max(1, looks):0} % and stood {100.0 * rests / Math.Max(1, looks):0} % of the time"));
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"company: mates within {Beside} m {100.0 * away.Count(static m => m < Beside) / away.Count:0} % of the time until the first ring closes, {At(away, 0.5):0} and {At(away, 0.9):0} m away (median, nine of ten); the downed were reached {helped.Count} times, after {(helped.Count > 0 ? At(helped, 0.5) : 0):0} s, {left} times not, and help broken off {brokenOff} times; longest without a rival in sight {At(stretches, 0.5):0}, {At(stretches, 0.9):0} s, and without a mate's fight beside him either {At(silences, 0.5):0}, {At(silences, 0.9):0} s; after landing the battle's first hit {At(firstHits, 0.5):0}, {At(firstHits, 0.9):0} s, first death {At(firstDeaths, 0.5):0}, {At(firstDeaths, 0.9):0} s"));
    }

    static double At(List<double> values, double share) => values.Order().ElementAt((int)(values.Count * share));
}
