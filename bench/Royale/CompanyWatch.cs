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

    readonly Subscriptions heard = new();
    readonly List<double> away = [], stretches = [], silences = [], firstHits = [], firstDeaths = [], helped = [];
    readonly Dictionary<int, double> downed = [];
    int began, left;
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
        if (stands && mate != own && !mate.IsDeadState() && data.serverDead == GameEnum.CharDeadState.Live && !RoyaleWatch.Flies(mate) && Now - landed > Gathers && PoisonCircleManager.SecondsToShrink(1) > 0)
            away.Add(SimMath.Distance(own.trans.Position, mate.trans.Position));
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
            $"company: mates within {Beside} m {100.0 * away.Count(static m => m < Beside) / away.Count:0} % of the time until the first ring closes, {At(away, 0.5):0} and {At(away, 0.9):0} m away (median, nine of ten); the downed were reached {helped.Count} times, after {(helped.Count > 0 ? At(helped, 0.5) : 0):0} s, {left} times not; longest without a rival in sight {At(stretches, 0.5):0}, {At(stretches, 0.9):0} s, and without a mate's fight beside him either {At(silences, 0.5):0}, {At(silences, 0.9):0} s; after landing the battle's first hit {At(firstHits, 0.5):0}, {At(firstHits, 0.9):0} s, first death {At(firstDeaths, 0.5):0}, {At(firstDeaths, 0.9):0} s"));
    }

    static double At(List<double> values, double share) => values.Order().ElementAt((int)(values.Count * share));
}
