namespace LastCamp.Game.FrameSync;

/// <summary>
/// Where the server has had everybody of late. A device shows the others as they were on the server, and its own player as he will be, so whether he can
/// have shot somebody depends on all places in which both have been.
/// </summary>
sealed class Whereabouts
{
    /// <summary>Frames: three seconds, as a shot may also have waited for a network that stood still.</summary>
    const int Kept = 45;

    /// <summary>Frames by which a shooter's device may show his victim late; on lines that delay by 300 ms it was 8. What is told late comes on top.</summary>
    const int Shown = 15;

    /// <summary>The shooter's device tells where he is, so the server can't have had him elsewhere for long.</summary>
    const int OfShooter = 15;

    /// <summary>Frames from one place to the next that is looked at; nobody gets round a corner and back between.</summary>
    const int ShooterStep = 5, VictimStep = 3;

    /// <summary>Metres aside and up. What a shooter looks and fires from, and what of a body shows first behind a corner.</summary>
    readonly V2[] eyes = [new(0, 1.7f), new(0.7f, 1.2f), new(-0.7f, 1.2f)], marks = [new(0, 1.6f), new(0.3f, 1), new(-0.3f, 1), new(0, 0.3f)];

    readonly Dictionary<int, V3[]> places = [], heads = []; // by player
    readonly Dictionary<int, (V3 Eye, V3 Ahead)[]> looks = []; // of people; the last is the present one
    int newest;

    public void Clear()
    {
        places.Clear();
        heads.Clear();
        looks.Clear();
    }

    /// <summary>Once in each frame.</summary>
    public void Note(List<Player> players)
    {
        newest++;
        for (int i = 0; i < players.Count; i++)
        {
            int id = players[i].charData.PvpId;
            Note(places, id, players[i].nodeTrans.Position);
            Note(heads, id, players[i].RuleBone(HumanBone.Head));
            if (players[i].charData.Is_AI)
                continue;
            (V3, V3)[] seen = LooksOf(players[i]);
            seen[newest % OfShooter] = seen[OfShooter];
        }
    }

    void Note(Dictionary<int, V3[]> all, int id, V3 place)
    {
        if (!all.TryGetValue(id, out V3[]? of))
        {
            all[id] = of = new V3[Kept];
            Array.Fill(of, place);
        }
        of[newest % Kept] = place;
    }

    /// <summary>How far below somebody's head a shooter has looked at least, as a share of its distance, but for the size of a head.</summary>
    public float BelowHead(Player shooter, Player victim)
    {
        const float Size = 0.3f;
        float least = float.PositiveInfinity;
        foreach (V3 head in heads.GetValueOrDefault(victim.charData.PvpId) ?? [victim.RuleBone(HumanBone.Head)])
        {
            foreach ((V3 eye, V3 ahead) in LooksOf(shooter))
            {
                V3 way = head - eye;
                float along = Math.Max(1, SimMath.Dot(way, ahead));
                least = Math.Min(least, (way.Y - ahead.Y * along - Size) / along);
            }
        }
        return least;
    }

    /// <summary>How far a place lies from where somebody has looked of late, as a share of its distance, but for some metres.</summary>
    public float Aside(Player shooter, V3 place)
    {
        const float Near = 3;
        float least = float.PositiveInfinity;
        foreach ((V3 Eye, V3 Ahead) look in LooksOf(shooter))
            least = Math.Min(least, Off(look));
        return least;

        float Off((V3 Eye, V3 Ahead) look)
        {
            V3 way = place - look.Eye;
            float along = Math.Max(0, SimMath.Dot(way, look.Ahead)), off = SimMath.Length(way - look.Ahead * along) - Near;
            return off <= 0 ? 0 : along <= 0 ? float.PositiveInfinity : off / along;
        }
    }

    /// <summary>Where somebody has looked of late, and looks by now. He may turn and hit within a frame, above all when his line stood still.</summary>
    (V3 Eye, V3 Ahead)[] LooksOf(Player player)
    {
        if (!looks.TryGetValue(player.charData.PvpId, out (V3, V3)[]? seen))
        {
            looks[player.charData.PvpId] = seen = new (V3, V3)[OfShooter + 1];
            Array.Fill(seen, LookOf(player));
        }
        seen[OfShooter] = LookOf(player);
        return seen;
    }

    static (V3 Eye, V3 Ahead) LookOf(Player player) => (player.cameraCtrl.Node.Position, player.cameraCtrl.Ahead);

    /// <summary>How far somebody has gone since he was nearest to a place.</summary>
    public V3 GoneSince(Player player, V3 place) => player.nodeTrans.Position - Nearest(player, place);

    /// <summary>Where somebody was of late, as near to a place as he came.</summary>
    public V3 Nearest(Player player, V3 place)
    {
        V3 nearest = player.nodeTrans.Position;
        foreach (V3 at in places.GetValueOrDefault(player.charData.PvpId) ?? [])
        {
            if (SimMath.DistanceSquared(at, place) < SimMath.DistanceSquared(nearest, place))
                nearest = at;
        }
        return nearest;
    }

    /// <summary>False only if walls of the map lay between two people wherever they were, or between one of them and what he has burst.</summary>
    public bool CanHaveShot(Player shooter, Player? victim, V3 burst)
    {
        V3[]? to = null;
        if (shooter.charData.CanPenetrate || !places.TryGetValue(shooter.charData.PvpId, out V3[]? from) || (victim is not null && !places.TryGetValue(victim.charData.PvpId, out to)))
            return true;
        int oldest = Math.Min(Kept - 1, Shown + SyncServerGameFrame.Instance!.OwnTime.Late(shooter.charData.PvpId));
        for (int ago = 0; ago < OfShooter; ago += ShooterStep)
        {
            V3 stood = ago == 0 ? shooter.nodeTrans.Position : from[(newest - ago + Kept) % Kept];
            for (int before = 0; before <= oldest; before += VictimStep)
            {
                // It bursts on what it meets, so right before that.
                if (HasLine(stood, to?[(newest - before + Kept) % Kept] ?? burst + SimMath.Normalize(stood - burst) - new V3(0, 1, 0)))
                    return true;
            }
        }
        return false;
    }

    bool HasLine(V3 from, V3 to)
    {
        V3 aside = SimMath.Normalize(SimMath.Cross(new V3(0, 1, 0), to - from));
        foreach (V2 eye in eyes)
        {
            foreach (V2 mark in marks)
            {
                if (!PhysicsHelper.Linecast(At(from, eye), At(to, mark), out Hit hit, LayerHelper.GetGrenadeBarrierLayerMask()) || !StopsAll(hit.Collider))
                    return true;
            }
        }
        return false;

        V3 At(V3 feet, V2 off) => feet + aside * off.X + new V3(0, off.Y, 0);
    }

    /// <summary>Leaves stop no bullet, and what moves was elsewhere on the shooter's device.</summary>
    static bool StopsAll(Collider wall) => wall.Surface != HitMatType.TreeLeaf && (wall.Node.Static || wall is TerrainCollider);
}
