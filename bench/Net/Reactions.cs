using LastCamp.Game.FrameSync;
using LastCamp.Game.Objects;
using LastCamp.Game.World;
using ProtoNet;

namespace LastCamp.Bench;

/// <summary>How soon the others see that somebody walks off, how soon a shooter hears of his hit, and how far the server puts people back.</summary>
sealed class Reactions
{
    const float Noticed = 0.02f;

    readonly Dictionary<int, double> stepped = []; // by player
    readonly Dictionary<(string Viewer, int Player), V3> rests = [];
    readonly Dictionary<(int Shooter, int Victim), (double At, int Dealt)> hits = [];
    readonly Dictionary<string, (int Corrections, V3 At)> own = [];
    readonly List<double> seen = [], confirmed = [];
    float corrected;

    /// <summary>Somebody who stood still has just pressed the key.</summary>
    public void Step(int player, double now)
    {
        stepped[player] = now;
        foreach ((string Viewer, int Player) rest in rests.Keys.Where(r => r.Player == player).ToList())
            rests.Remove(rest);
    }

    /// <summary>Looks at a client's picture.</summary>
    public void Look(string viewer, double now)
    {
        if (ObjManager.MyPlayer is not { isRecycleState: false } me || SyncGameFrame.Instance?.isFastPlay() != false)
            return;
        int id = me.charData.PvpId;
        foreach ((int player, double at) in stepped)
        {
            if (player == id || now - at > 1000 || ObjManager.Instance.GetCharacterByPvpId(player) is not { } other)
                continue;
            V3 place = other.nodeTrans.Position;
            if (!rests.TryGetValue((viewer, player), out V3 rest))
            {
                rests[(viewer, player)] = place;
            }
            else if (rest.X < float.MaxValue && SimMath.Distance(place, rest) > Noticed)
            {
                seen.Add(now - at);
                rests[(viewer, player)] = new V3(float.MaxValue);
            }
        }
        LookForHits(id, now);
        LookForCorrections(viewer, me);
    }

    public void Tell()
    {
        Measure.Print("others-seen-after-ms", Median(seen), "ms");
        Measure.Print("hit-confirmed-after-ms", Median(confirmed), "ms");
        Measure.Print("correction-metres", corrected, "m");
        Measure.Print("steps-seen", seen.Count, "");
        Measure.Print("hits-confirmed", confirmed.Count, "");
    }

    void LookForHits(int id, double now)
    {
        foreach (BattleCmdMsg m in SyncClientGameFrame.Instance!.Pending!.CmdList)
        {
            if (m.CmdType == SynCmdType.BulletHit && !hits.ContainsKey((id, m.Value4)))
                hits[(id, m.Value4)] = (now, Dealt(id, m.Value4));
        }
        foreach (((int shooter, int victim), (double at, int dealt)) in hits.Where(h => h.Key.Shooter == id).ToList())
        {
            bool isConfirmed = Dealt(id, victim) > dealt;
            if (isConfirmed)
                confirmed.Add(now - at);
            if (isConfirmed || now - at > 2000)
                hits.Remove((shooter, victim));
        }
    }

    void LookForCorrections(string viewer, Player me)
    {
        if (own.TryGetValue(viewer, out (int Corrections, V3 At) before) && me.charData.corrections > before.Corrections)
            corrected += SimMath.Distance(before.At, me.nodeTrans.Position);
        own[viewer] = (me.charData.corrections, me.nodeTrans.Position);
    }

    static int Dealt(int shooter, int victim) => ObjManager.Instance.GetCharacterByPvpId(victim)?.charData.HurtDic.GetValueOrDefault(shooter) ?? 0;

    static double Median(List<double> all) => all.Count == 0 ? double.NaN : all.Order().ElementAt(all.Count / 2);
}
