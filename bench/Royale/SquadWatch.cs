using System.Globalization;
using LastCamp.Game;
using LastCamp.Game.Battle;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.GameData;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>How the squad of the player's place comes through the first minutes of a battle royale: who was armed, hurt and lost when.</summary>
sealed class SquadWatch : IDisposable
{
    const double Early = 70;

    sealed class Mate
    {
        public double Landed = -1, Armed = -1, Hurt = -1, Lost = -1;
    }

    readonly Subscriptions heard = new();
    readonly Dictionary<int, Mate> mates = [];
    readonly Dictionary<int, (int Camp, double At, V3 Place)> landings = [];
    readonly List<string> story = [];
    readonly List<(int EarlyLosses, int Standing, int OthersStanding)> battles = [];
    readonly List<double> armed = [], contacts = [];
    readonly bool tells;
    int began;
    bool closes;

    public SquadWatch(bool tells)
    {
        this.tells = tells;
        heard.Add<int>(SystemEvent.BATTLELOGIC_ON_START, _ => Begin());
        heard.Add<int, int, int>(SystemEvent.CHARACTER_ON_KNOCKDOWN, (killer, weapon, victim) => Note("down", victim, killer, weapon));
        heard.Add<KillInfo>(SystemEvent.CHARACTER_ON_KILLED, k => Note("out", k.victimPvpId, k.killerPvpId, k.weaponId));
    }

    double Now => (ObjManager.CurrRenderFrameId - began) / 15.0;

    static int OwnCamp => BattleData.Instance.GetPlayerByPvpId(SinglePlay.OwnPvpId)?.Camp ?? 0;

    public void Dispose() => heard.End();

    void Begin()
    {
        began = ObjManager.CurrRenderFrameId;
        mates.Clear();
        landings.Clear();
        story.Clear();
        closes = false;
    }

    void Note(string what, int victim, int killer, int weapon)
    {
        if (closes || BattleData.Instance.GetPlayerByPvpId(victim) is not { } fallen)
            return;
        bool own = fallen.Camp == OwnCamp;
        if (own && mates.TryGetValue(victim, out Mate? mate) && mate.Lost < 0)
            mate.Lost = Now;
        Player? by = ObjManager.Instance.GetCharacterByPvpId(killer), who = ObjManager.Instance.GetCharacterByPvpId(victim);
        if (own)
            story.Add(string.Create(CultureInfo.InvariantCulture,
                $"{Now:0} s {what} {victim} by {killer} with {weapon} from {(by is null || who is null ? 0 : SimMath.Distance(by.trans.Position, who.trans.Position)):0} m, victim armed {who?.weaponSystem.hasGun()} {who?.charData.aIState}"));
    }

    public void Look()
    {
        if (closes)
            return;
        int own = 0, others = 0;
        int camp = OwnCamp;
        foreach (Player player in ObjManager.Instance.GetCharOnList())
        {
            CharData data = player.charData;
            if (!landings.ContainsKey(data.PvpId) && !RoyaleWatch.Flies(player) && player.IsGrounded(false))
                landings[data.PvpId] = (data.camp, Now, player.trans.Position);
            bool stands = !player.IsDeadState() && data.serverDead == GameEnum.CharDeadState.Live;
            if (data.camp != camp)
            {
                others += stands ? 1 : 0;
                continue;
            }
            own += stands ? 1 : 0;
            if (!mates.TryGetValue(data.PvpId, out Mate? mate))
                mates[data.PvpId] = mate = new Mate();
            if (mate.Landed < 0 && landings.TryGetValue(data.PvpId, out var landing))
                mate.Landed = landing.At;
            if (mate.Landed >= 0 && mate.Armed < 0 && player.weaponSystem.hasGun())
                mate.Armed = Now;
            if (mate.Hurt < 0 && data.HurtDic.Keys.FirstOrDefault(id => ObjManager.Instance.GetCharacterByPvpId(id)?.charData.camp != camp) is not 0 and var enemy)
            {
                mate.Hurt = Now;
                Player? by = ObjManager.Instance.GetCharacterByPvpId(enemy);
                story.Add(string.Create(CultureInfo.InvariantCulture, $"{Now:0} s hurt {data.PvpId} ({(player.weaponSystem.hasGun() ? "armed" : "unarmed")}) by {enemy} from {(by is null ? 0 : SimMath.Distance(by.trans.Position, player.trans.Position)):0} m"));
            }
        }
        closes = PoisonCircleManager.CircleStatus == PoisonCircleStatus.Shrink;
        if (!closes)
            return;
        double landed = mates.Values.Select(static m => m.Landed).Where(static t => t >= 0).DefaultIfEmpty(0).Min();
        int losses = mates.Count(m => m.Key != SinglePlay.OwnPvpId && m.Value.Lost >= 0 && m.Value.Lost - landed < Early);
        battles.Add((losses, own, others));
        armed.AddRange(mates.Where(static m => m.Key != SinglePlay.OwnPvpId).Select(static m => m.Value.Armed < 0 ? 999 : m.Value.Armed - m.Value.Landed));
        contacts.Add(mates.Values.Select(static m => m.Hurt < 0 ? 999 : m.Hurt).Min() - landed);
        if (!tells)
            return;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  squad: landed {landed:0}, lost early {losses}, standing at {Now:0} s: {own} (others {others / 9.0:0.0})"));
        if (landings.TryGetValue(SinglePlay.OwnPvpId, out var here))
        {
            (int id, (int _, double at, V3 place)) = landings.Where(l => l.Value.Camp != here.Camp).MinBy(l => SimMath.Distance(l.Value.Place, here.Place));
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"    the nearest rival, {id}, landed {SimMath.Distance(place, here.Place):0} m away, {at - here.At:0} s after the player"));
        }
        foreach (string line in story)
            Console.WriteLine("    " + line);
    }

    public void Tell()
    {
        if (battles.Count == 0)
            return;
        double[] guns = [.. armed.Order()], first = [.. contacts.Order()];
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"squads of {battles.Count}: complete when the first ring closes {battles.Count(static b => b.Standing == 4)}, standing {battles.Average(static b => b.Standing):0.0} (others {battles.Average(static b => b.OthersStanding) / 9:0.0}); two mates lost early {battles.Count(static b => b.EarlyLosses >= 2)}, all three {battles.Count(static b => b.EarlyLosses >= 3)}; armed after {guns[guns.Length / 2]:0}, {guns[guns.Length * 9 / 10]:0} s (median, nine of ten); first hurt {first[first.Length / 4]:0}, {first[first.Length / 2]:0} s (quartile, median)"));
    }
}
