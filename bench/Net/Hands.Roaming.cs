using LastCamp.Game.Bots;
using LastCamp.Game.Core;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

// Somebody who fights nobody: he runs straight on for long, climbs up and down, and jumps, slides and throws himself about with all that he has.
sealed partial class Hands
{
    /// <summary>Seconds of a run straight on, and for how long he plays about with a ladder, a lift or a board.</summary>
    const double Run = 15, Playtime = 12;

    /// <summary>Seconds for which he holds a key at most. A hook flies when it is let go, so at times he looks up meanwhile.</summary>
    const float Longest = 0.8f;

    static readonly Key[] Moves = [Key.Space, Key.Space, Key.Space, Key.LeftCtrl, Key.LeftCtrl, Key.LeftShift, Key.Q, Key.Z, Key.J, Key.D3, Key.F];

    V3 ahead;
    Key held;
    double letsGo;
    bool turnsBack, looksUp;

    void Roam(Player own, double now, float seconds)
    {
        V3 at = own.nodeTrans.Position, eye = own.cameraCtrl.Node.Position;
        if (now >= errandEnds)
        {
            errand = errand is null ? errands.Next(own) : null;
            (errandEnds, isThere, ahead) = (now + (errand is null ? Run : Patience), false, LongestWay(eye));
        }
        if (errand is { } place)
            ahead = Towards(place, at, now);
        if (now >= nextKey)
        {
            held = Moves[dice.Next() % (uint)Moves.Length];
            letsGo = now + dice.Range(0.05f, Longest);
            nextKey = letsGo + dice.Range(0.05f, 1.5f);
            (turnsBack, looksUp) = (isThere && dice.Next() % 4 == 0, dice.Next() % 3 == 0);
        }
        if (now < letsGo)
            input.Keys.Add(held);
        input.Keys.Add(turnsBack ? Key.S : Key.W);
        Turn(own.cameraCtrl, ahead + new V3(0, now < letsGo && looksUp ? SimMath.Length(ahead) : 0, 0), seconds);
    }

    V3 Towards(Errand place, V3 at, double now)
    {
        if (!isThere && SimMath.Distance(place.At, at) < Near)
            (isThere, errandEnds) = (true, now + Playtime);
        if (now >= nextThought)
        {
            nextThought = now + dice.Range(0.4f, 0.8f);
            way.Clear();
            if (isThere)
                way.Add(place.Beyond);
            else
                NavMeshSceneInstance.FindWay(way, at, place.At, false, 1, true, 3, forceAddFinalPoint: true);
        }
        while (way.Count > 0 && SimMath.Distance(way[0] with { Y = at.Y }, at) < 0.7f)
            way.RemoveAt(0);
        return way.Count > 0 ? (way[0] - at) with { Y = 0 } : ahead;
    }

    /// <summary>Where the view is free the farthest, now and then the second best.</summary>
    V3 LongestWay(V3 eye)
    {
        const float Farthest = 200;
        return Enumerable.Range(0, 16).Select(static i => SimMath.Euler(0, i * 22.5f, 0) * new V3(0, 0, 1))
            .OrderByDescending(way => Physics.Ray(eye, way, out Hit wall, Farthest, LayerHelper.GetGroundLayerMask()) ? SimMath.Distance(eye, wall.Point) : Farthest)
            .ElementAt((int)(dice.Next() % 3));
    }
}
