/*
 * Samples a running battle and turns the samples into a report and a picture. Look, called once a
 * frame, follows the players into one Track per PvpId and then tallies what each bot mind says it
 * is doing. Kills come separately, through a listener held from the constructor until Dispose.
 * Tell and Save only read what was gathered, so they belong after the last Look.
 */
using System.Globalization;
using LastCamp.Game;
using LastCamp.Game.Bots;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>
/// Watches a battle of bots and draws it from above: everybody's way in a shade of his camp's colour, shots as yellow strokes, kills as white
/// crosses with a line to the killer, and a ring wherever somebody stood about.
/// </summary>
sealed class BattleCourse : IDisposable
{
    /// <summary>
    /// Still is in metres and Patience in seconds: less than 1 m from the anchor for more than 3 s
    /// makes a stop.
    /// </summary>
    const float Still = 1, Patience = 3;
    const int MostPoints = 3200, Finest = 12; // a side, and a metre

    /// <summary>
    /// What is remembered of one player between looks. Anchor and Since are the place and frame
    /// where the present stand began, Seen is the frame of the last look, and Doing lists what his
    /// mind did during the stand.
    /// </summary>
    sealed class Track
    {
        public readonly List<(V3 At, int Frame)> Way = [];
        public int Camp, Rounds, Since, Seen;
        public V3 Anchor;
        public readonly List<string> Doing = [];
        public int Points;
    }

    readonly Dictionary<int, Track> tracks = [];
    readonly List<(V3 From, V3 Way)> shots = [];
    readonly List<(V3 Victim, V3 Killer)> kills = [];
    readonly List<(V3 At, float Seconds, int Who, string Frame, string Doing)> stops = [];
    readonly DynamicDelegate.Callback<KillInfo> killed;
    readonly Dictionary<string, int> time = [];
    readonly Manners manners = new();
    /// <summary>
    /// Both count frames per player: hits those in which his points fell, blind those in which he
    /// shot with no enemy in sight.
    /// </summary>
    int hits, blind;

    public BattleCourse()
    {
        // Kept in a field so that Dispose removes the very delegate that was added here.
        killed = OnKilled;
        EventCenter.eventDispatcher.addListener(SystemEvent.CHARACTER_ON_KILLED, killed);
    }

    /// <summary>Of the battle that is being watched.</summary>
    public int Seed { get; set; }

    public void Dispose() => EventCenter.eventDispatcher.removeListener(SystemEvent.CHARACTER_ON_KILLED, killed);

    public void Look()
    {
        int now = ObjManager.CurrRenderFrameId;
        manners.Look(Seed);
        foreach (Player player in ObjManager.Instance.GetCharOnList())
            Follow(player, now);
        foreach (BotMind mind in AIManager.Instance.AIList)
        {
            // The loop above has just made the tracks, so a mind without one has no player on the
            // list.
            if (mind.Bot is null || !tracks.TryGetValue(mind.PvpId, out Track? track))
                continue;
            string doing = mind.Doing;
            time[doing] = time.GetValueOrDefault(doing) + 1;
            // Only changes are noted, so the list reads as a sequence and not as one entry a
            // frame.
            if (track.Doing.Count == 0 || track.Doing[^1] != doing)
                track.Doing.Add(doing);
        }
    }

    void Follow(Player player, int now)
    {
        // A new track begins at this frame with its anchor at the origin; zero seconds have
        // passed, so it can't yield a stop at once.
        if (!tracks.TryGetValue(player.charData.PvpId, out Track? track))
            tracks[player.charData.PvpId] = track = new Track { Since = now };
        V3 at = player.trans.Position;
        track.Camp = player.charData.camp;
        int rounds = player.weaponSystem.getActiveGun()?.gunD.CurrentMagzine ?? 0;
        // A shot is known only by the magazine holding less than at the last look. Reloading
        // raises the number and so does not count.
        bool shot = rounds < track.Rounds;
        track.Rounds = rounds;
        int points = player.charData.HPCur + player.charData.ShieldCur;
        // Life and shield are taken together, so damage to either counts once a frame. A new track
        // starts at 0 points, which keeps the first look from counting.
        hits += points < track.Points ? 1 : 0;
        track.Points = points;
        // Whoever comes back after a death has not stood where he died.
        bool idle = player.IsDeadState() || player.charData.isBeginNoCtrl || now - track.Seen is > 5 or < 0;
        // Must come after idle is worked out, which needs the old value: a gap of more than 5
        // frames, or a frame number that went backwards, means he was away.
        track.Seen = now;
        if (shot)
        {
            shots.Add((at, player.cameraCtrl.Node.Forward));
            blind += SeesEnemy(player) ? 0 : 1;
        }
        if (!idle)
            track.Way.Add((at, now));
        bool busy = shot || player.charData.currentUpLayerAction == GameEnum.ActionLabel.Reloading;
        // While he stays near the anchor, neither shooting nor reloading, the clock runs on.
        // Anything else ends the stand, and a new one starts here and now.
        if (!idle && !busy && SimMath.Distance(at, track.Anchor) < Still)
            return;
        // Frames become seconds at 15 a second: 60 frames are 4 s, which is over Patience.
        float seconds = (now - track.Since) / 15f;
        // A stand that ends because he died or was away is dropped, not noted.
        if (seconds > Patience && !idle)
            stops.Add((track.Anchor, seconds, player.charData.PvpId, $"{Seed}:{now}", string.Join(", ", track.Doing)));
        track.Doing.Clear();
        track.Anchor = at;
        track.Since = now;
    }

    /// <summary>Tells who stood about, where the kills fell, and how much each bot shot.</summary>
    public void Tell()
    {
        foreach ((V3 at, float seconds, int who, string frame, string doing) in stops.OrderByDescending(s => s.Seconds).Take(20))
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"stood {seconds:0.0} s at {at.X:0.0} {at.Y:0.0} {at.Z:0.0}, {who} seed and frame {frame}: {doing}"));
        Console.WriteLine($"stops {stops.Count}, kills {kills.Count}, frames with shots {shots.Count}, of them without an enemy in sight {blind}, with hits {hits}");
        manners.Tell();
        // Shares are of all frames of all minds together, not of the battle's length.
        foreach ((string doing, int frames) in time.OrderByDescending(t => t.Value).Take(16))
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{100.0 * frames / time.Values.Sum():0.0}% {doing}"));
        // Kills fall into bands of 10 m, named by their lower edge. Floor keeps this true below
        // zero: z 14 goes to 10 and z -3 to -10.
        foreach (IGrouping<int, (V3 Victim, V3 _)> lane in kills.GroupBy(k => (int)MathF.Floor(k.Victim.Z / 10) * 10).OrderBy(l => l.Key))
            Console.WriteLine($"kills at z {lane.Key}: {lane.Count()}");
    }

    public void Save(string file)
    {
        V3[] all = [.. tracks.Values.SelectMany(t => t.Way).Select(w => w.At)];
        // Without a single point there are no bounds to draw in, so no file is written.
        if (all.Length == 0)
            return;
        float x = all.Min(p => p.X) - 4, z = all.Min(p => p.Z) - 4;
        // Pixels to a metre, with 4 m of margin on each side. 200 m would allow 3200 / 200 = 16
        // and is held to 12; 400 m gives 8 and a side of 3200.
        float across = all.Max(p => p.X) + 4 - x, deep = all.Max(p => p.Z) + 4 - z, scale = MathF.Min(Finest, MostPoints / MathF.Max(across, deep));
        var picture = new Plan((int)(across * scale), (int)(deep * scale), x, z, scale);
        picture.Ground(all.Min(p => p.Y), all.Max(p => p.Y));
        foreach ((int id, Track track) in tracks)
        {
            // Spreads ids over shades from 0.55 to 1 so that mates can be told apart: id 3 gives
            // 111 % 100 = 11, and 0.55 + 11 / 220 = 0.6.
            float shade = 0.55f + id * 37 % 100 / 220f;
            var color = track.Camp == 1 ? new V3(0.25f * shade, 0.6f * shade, shade) : new V3(shade, 0.35f * shade, 0.2f * shade);
            for (int i = 1; i < track.Way.Count; i++)
            {
                // Points are joined only when they are 1 to 4 frames and less than 3 m apart;
                // otherwise a return after death would draw a line across the map.
                if (track.Way[i].Frame - track.Way[i - 1].Frame is > 0 and < 5 && SimMath.Distance(track.Way[i].At, track.Way[i - 1].At) < 3)
                    picture.Line(track.Way[i - 1].At, track.Way[i].At, color, 0.7f);
            }
        }
        foreach ((V3 from, V3 way) in shots)
            picture.Line(from, from + way * 2, new V3(1, 0.9f, 0.2f), 0.25f);
        foreach ((V3 at, float seconds, _, _, _) in stops)
            picture.Ring(at, 0.3f + seconds * 0.1f, new V3(1, 0.2f, 1));
        foreach ((V3 victim, V3 killer) in kills)
        {
            // If the killer was not found, both ends are the victim's place and only the cross can
            // be made out.
            picture.Line(killer, victim, V3.One, 0.35f);
            picture.Line(victim - new V3(0.4f, 0, 0.4f), victim + new V3(0.4f, 0, 0.4f), V3.One, 1);
            picture.Line(victim - new V3(0.4f, 0, -0.4f), victim + new V3(0.4f, 0, -0.4f), V3.One, 1);
        }
        File.WriteAllBytes(file, picture.Png());
    }

    /// <summary>
    /// An enemy is in sight when he is less than 45 degrees off the line of view and the ray to his
    /// upper chest, up to 200 long, returns that same player.
    /// </summary>
    static bool SeesEnemy(Player player)
    {
        V3 eye = player.cameraCtrl.Node.Position;
        foreach (Player other in ObjManager.Instance.GetCharOnList())
        {
            if (other.charData.camp == player.charData.camp || other.IsDeadState())
                continue;
            V3 way = other.getBodyTransform(HumanBone.UpperChest).Position - eye;
            if (SimMath.Angle(way, player.cameraCtrl.Node.Forward) < 45 && DamageHelper.RayGetCharacter_HitPoint(eye, way, 200, player, player.charData.camp) == other)
                return true;
        }
        return false;
    }

    void OnKilled(KillInfo kill)
    {
        // Places are read at the moment of the kill, before anybody moves on. An unknown victim is
        // ignored, and an unknown killer is given the victim's place.
        if (ObjManager.Instance.GetCharacterByPvpId(kill.victimPvpId) is { } victim)
            kills.Add((victim.trans.Position, ObjManager.Instance.GetCharacterByPvpId(kill.killerPvpId)?.trans.Position ?? victim.trans.Position));
    }
}
