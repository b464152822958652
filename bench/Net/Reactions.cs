using LastCamp.Game.App;
using LastCamp.Game.FrameSync;
using LastCamp.Game.Objects;
using LastCamp.Game.World;
using ProtoNet;

namespace LastCamp.Bench;

/// <summary>
/// How soon the others see that somebody walks off, how soon a shooter hears of his hit, how far a device has its player from where the server has
/// him for the same input, and how far he is set back.
/// </summary>
sealed class Reactions
{
    const float Noticed = 0.02f;

    /// <summary>Metres; less looks like a stumble.</summary>
    const double Far = 0.3;

    const int Remembered = 150; // frames

    /// <summary>Metres and frames; a device that has its player so far from where the server has him, and for so long, is named.</summary>
    const double Elsewhere = 1;
    const int Lasting = 20;

    readonly Dictionary<int, double> stepped = []; // by player
    readonly Dictionary<(string Viewer, int Player), V3> rests = [];
    readonly Dictionary<(int Shooter, int Victim), (double At, int Dealt)> hits = [];
    readonly Dictionary<(int Player, int Frame), V3> served = [], walked = [];
    readonly Dictionary<int, (int Times, float Metres)> known = [];
    readonly Dictionary<int, int> apartSince = [];
    readonly List<string> apart = [];
    readonly List<double> seen = [], confirmed = [], off = [], setBacks = [];

    /// <summary>Notes in each logic frame where the server has people.</summary>
    public void FollowServer() => GameLooper.AddLogicUpdate(_ =>
    {
        foreach (Player player in ObjManager.Instance.GetCharOnList().Where(static p => !p.charData.Is_AI))
            served[(player.charData.PvpId, ObjManager.CurrRenderFrameId)] = player.nodeTrans.Position;
    });

    /// <summary>Notes in each logic frame where a device has its own player.</summary>
    public void FollowOwn() => GameLooper.AddLogicUpdate(_ =>
    {
        if (ObjManager.MyPlayer is not { isRecycleState: false, IsAhead: true } me || SyncGameFrame.Instance is not { } clock || clock.isFastPlay())
            return;
        (int id, int frame) = (me.charData.PvpId, ObjManager.CurrRenderFrameId);
        walked[(id, frame)] = me.nodeTrans.Position;
        if (walked.TryGetValue((id, frame - clock.Lead.Frames), out V3 here) && served.TryGetValue((id, frame), out V3 there))
            Compare(me, frame, SimMath.Distance(here, there));
        walked.Remove((id, frame - Remembered));
        (int times, float metres) = clock.Lead.SetBack;
        if (known.TryGetValue(id, out (int Times, float Metres) before) && times > before.Times)
            setBacks.Add(metres - before.Metres);
        known[id] = (times, metres);
    });

    void Compare(Player me, int frame, double metres)
    {
        int id = me.charData.PvpId;
        off.Add(metres);
        if (metres <= Elsewhere)
            apartSince.Remove(id);
        else if (!apartSince.TryAdd(id, frame) && frame - apartSince[id] == Lasting)
            apart.Add($"  player {id} is elsewhere on his own device from frame {apartSince[id]} on, by {metres:0.0} m: {me.charData.currentBaseAction}");
    }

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
    }

    public void Tell()
    {
        Measure.Print("others-seen-after-ms", Median(seen), "ms");
        Measure.Print("hit-confirmed-after-ms", Median(confirmed), "ms");
        Measure.Print("own-place-off-by", Median(off), "m");
        Measure.Print("own-place-off-by-at-most-in-99%", At(off, 0.99), "m");
        List<double> far = [.. setBacks.Where(static m => m > Far)];
        Measure.Print("set-backs-a-player-minute", far.Count / Math.Max(1, off.Count / 900.0), "");
        Measure.Print("set-back-metres", Median(far), "m");
        Measure.Print("farthest-set-back", At(setBacks, 1), "m");
        Measure.Print("player-minutes", off.Count / 900.0, "");
        Measure.Print("steps-seen", seen.Count, "");
        Measure.Print("hits-confirmed", confirmed.Count, "");
        apart.ForEach(Console.WriteLine);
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

    static int Dealt(int shooter, int victim) => ObjManager.Instance.GetCharacterByPvpId(victim)?.charData.HurtDic.GetValueOrDefault(shooter) ?? 0;

    static double Median(List<double> all) => At(all, 0.5);

    static double At(List<double> all, double share) => all.Count == 0 ? double.NaN : all.Order().ElementAt(Math.Min((int)(all.Count * share), all.Count - 1));
}
