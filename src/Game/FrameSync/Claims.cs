namespace LastCamp.Game.FrameSync;

/// <summary>
/// What people have done on the server that can hit somebody: rounds, swings and the shots of skills. Whom they have hit is told by their devices, and
/// each such word must belong to one of these deeds, which it uses up. Otherwise one could kill without lifting a hand.
/// </summary>
sealed class Claims
{
    /// <summary>Logic frames; so long after somebody has pulled the trigger, or struck, his device may have done one more.</summary>
    const int Soon = 45;

    /// <summary>Logic frames after which nothing that somebody has fired, or swung, can hit any more; it was 15 at most. What is told late comes on top.</summary>
    const int LongestFlight = 30;

    /// <summary>The same of bullets, which fly for seven at most; the others are for bad lines.</summary>
    const int LongestOfBullets = 12;

    /// <summary>Logic frames; no swing follows another sooner.</summary>
    const int Swing = 7;

    /// <summary>Logic frames after which it is forgotten that the server never saw a deed: it believed no count of rounds, or had his hands busy.</summary>
    const int Forgotten = 450;

    /// <summary>Shots of a skill that a device may tell before the server sees them: one is on its way, and for another his hands are busy there.</summary>
    const int OfSkill = 2;

    /// <summary>Metres by which a device may have its player nearer to his victim than the server.</summary>
    const float Nearer = 3;

    /// <summary>Of its distance, by which somebody may look past his victim: his eye turns quickly, and is told once in some pictures.</summary>
    const float MostAside = 0.4f;

    /// <summary>Of a shot that the server hasn't seen it doesn't know how far it flies.</summary>
    static readonly Sum Unseen = new(0, 0, 60, false, 0);

    /// <summary>A device may tell of its player's first blow before he strikes on the server.</summary>
    static readonly Sum UnseenBlow = new(0, 1, 3, true, -Forgotten);

    readonly Dictionary<int, int> pulled = [], struckOut = [], missed = []; // by player, the frame
    readonly Dictionary<Deed, Sum> done = [];
    readonly Dictionary<Deed, Queue<(int Frame, int Hits)>> underWay = []; // what can still hit, and how many hits that makes with all before
    readonly Dictionary<(Deed, int Victim), (int Hits, int Frame)> told = [];
    readonly Dictionary<(int Player, string Label), int> swings = []; // the frame of the last one
    readonly Dictionary<(int Player, string Label, int Victim), int> struck = []; // and of the last one that hit him

    static int Now => ObjManager.CurrRenderFrameId;

    public void Clear()
    {
        pulled.Clear();
        struckOut.Clear();
        missed.Clear();
        done.Clear();
        underWay.Clear();
        told.Clear();
        swings.Clear();
        struck.Clear();
    }

    /// <summary>Somebody has pulled the trigger. On his device it may go off sooner than on the server, where he still takes the gun in hand.</summary>
    public void Pull(Player player)
    {
        CharData data = player.charData;
        pulled[data.PvpId] = Now;
        // Whoever has a gun in hand strikes nobody, unless he is about to put it away.
        if (player.weaponSystem.getActiveGun() is null || data is { Btn_CGwp: true } or { currentUpLayerAction: GameEnum.ActionLabel.ChangeWeapon })
            struckOut[data.PvpId] = Now;
    }

    /// <summary>
    /// Somebody has used a skill or taken a weapon on his device, but not on the server, which has his hands busy. So his device may tell what shots have hit
    /// that nobody else has seen. They count for nothing, but the device isn't wrong.
    /// </summary>
    public void Miss(Player player) => missed[player.charData.PvpId] = Now;

    /// <summary>Somebody has done on the server what can hit so often, up to so many metres away. Of all before that, only so many can still hit.</summary>
    /// <param name="hitsAll">It hits everybody there once.</param>
    public void Add(Player player, SynCmdType kind, int with, int hits, int late, float reach, bool hitsAll = false)
    {
        if (player.charData.Is_AI)
            return;
        if (kind == SynCmdType.BulletHit)
            Pull(player);
        var deed = new Deed(player.charData.PvpId, kind, with);
        Sum sum = done[deed] = new Sum(done.GetValueOrDefault(deed).Hits + hits, late, reach, hitsAll, Now);
        if (!underWay.TryGetValue(deed, out Queue<(int Frame, int Hits)>? flying))
            underWay[deed] = flying = [];
        flying.Enqueue((Now, sum.Hits));
        while (flying.Peek().Hits <= sum.Hits - late)
            flying.Dequeue();
    }

    /// <summary>So many hits of a deed can't be: the server alone has done it, and the device never.</summary>
    public void Waste(Player player, SynCmdType kind, int with, int hits)
    {
        (Deed, int) key = (new Deed(player.charData.PvpId, kind, with), 0);
        (int before, int last) = told.GetValueOrDefault(key);
        told[key] = (before + hits, last);
    }

    /// <summary>Somebody has struck on the server.</summary>
    public void Strike(Player player, string label, int skill, float reach)
    {
        if (player.charData.Is_AI)
            return;
        Add(player, SynCmdType.SkillHit, skill, 1, 1, reach, hitsAll: true);
        swings[(player.charData.PvpId, label)] = Now;
    }

    /// <summary>
    /// How a blow hits that a device has told: as the swing that its player has made on the server, once. When the server has seen none, as he reels there, it
    /// hits as his first, which throws nobody down.
    /// </summary>
    public string SwingOf(Player player, string told, int victim)
    {
        int id = player.charData.PvpId;
        bool isMade = swings.TryGetValue((id, told), out int made) && Now - made <= Soon && struck.GetValueOrDefault((id, told, victim), -1) != made;
        if (isMade)
            struck[(id, told, victim)] = made;
        return isMade ? told : player.weaponSystem.getMelee()?.meleeData.NormalAttackActionLabel ?? GameEnum.ActionLabel.Attack_Sword_01;
    }

    /// <summary>Why somebody can't have hit so, or nothing; no words for it when his device merely differs. Without a victim, something of his has burst there.</summary>
    /// <param name="ahead">So many hits may be told before the server has seen their deed.</param>
    public string? Refuse(Player player, SynCmdType kind, int with, Player? victim, V3 point, int ahead, float? reach)
    {
        var deed = new Deed(player.charData.PvpId, kind, with);
        Sum sum = done.GetValueOrDefault(deed, kind == SynCmdType.SkillHit && with == 0 ? UnseenBlow : Unseen);
        Whereabouts were = SyncServerGameFrame.Instance!.Whereabouts;
        V3 there = victim is null ? point : were.Nearest(victim, point);
        if (victim?.charData.camp is not (null or 0) && victim.charData.camp == player.charData.camp)
            return "it is a mate";
        // Walls last, as nobody may ask for them more often than he shoots.
        return RefusePlace(player, kind, point, there, reach ?? sum.Reach) ?? RefuseCount(player, deed, sum, victim, ahead)
            ?? (sum.HitsAll || were.CanHaveShot(player, victim, there) ? null : "there are walls between");
    }

    /// <summary>Why somebody who was where he was, and looked where he looked, can't have hit there.</summary>
    static string? RefusePlace(Player player, SynCmdType kind, V3 point, V3 there, float reach)
    {
        SyncServerGameFrame server = SyncServerGameFrame.Instance!;
        float far = SimMath.Distance(server.Whereabouts.Nearest(player, there), there) - reach;
        if (!server.Refusals.Within("hit beyond reach", far, Nearer))
            return $"{far} m beyond its reach";
        return kind != SynCmdType.BulletHit || server.Refusals.Within("hit beside his look", server.Whereabouts.Aside(player, point), MostAside) ? null : "he looked elsewhere";
    }

    /// <summary>Uses up one of the hits that a deed can have, or tells why none is left.</summary>
    string? RefuseCount(Player player, Deed deed, Sum sum, Player? victim, int ahead)
    {
        (Deed, int) key = (deed, sum.HitsAll ? victim?.charData.PvpId ?? 0 : 0);
        (int before, int last) = told.GetValueOrDefault(key);
        int hits = Math.Max(Now - last > Forgotten ? Math.Min(before, sum.Hits) : before, Over(deed, sum)) + 1;
        int pull = (sum.HitsAll ? struckOut : pulled).GetValueOrDefault(deed.Player, -Soon - 1);
        // On the server a blow has thrown him off, or his hands are busy, while on his device he strikes.
        if (hits > sum.Hits && deed.With == 0 && sum.HitsAll && Now - Math.Max(sum.Frame, pull) <= Soon && Now - last >= Swing)
            done[deed] = sum = sum with { Hits = sum.Hits + 1 };
        int early = player.GetSkillPart().HasShot(deed.With) ? OfSkill : Now - pull <= Soon && (sum.HitsAll || deed.Kind == SynCmdType.BulletHit) ? ahead : 0;
        if (hits > sum.Hits + early)
        {
            string why = $"he has done {sum.Hits}, and tells of {hits}";
            if (Now - missed.GetValueOrDefault(deed.Player, -Forgotten - 1) > Forgotten)
                return why;
            SyncServerGameFrame.Instance!.Refusals.Correct(player, "hit", $"with {deed.With}: {why}");
            return "";
        }
        told[key] = (hits, Now);
        return null;
    }

    /// <summary>Hits that a deed can't have any more: what was fired long ago has hit or missed, and nobody keeps it for whom he meets next.</summary>
    int Over(Deed deed, Sum sum)
    {
        int over = sum.Hits - sum.Late;
        if (!underWay.TryGetValue(deed, out Queue<(int Frame, int Hits)>? flying))
            return over;
        int longest = deed.Kind == SynCmdType.BulletHit ? LongestOfBullets : LongestFlight, oldest = Now - longest - SyncServerGameFrame.Instance!.OwnTime.Late(deed.Player);
        foreach ((int frame, int hits) in flying)
            over = frame < oldest ? Math.Max(over, hits) : over;
        return over;
    }

    readonly record struct Deed(int Player, SynCmdType Kind, int With);

    readonly record struct Sum(int Hits, int Late, float Reach, bool HitsAll, int Frame);
}
