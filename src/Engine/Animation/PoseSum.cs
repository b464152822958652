/*
 * Blends clips by weighted addition, without dividing by the total weight. Begin zeroes the sums,
 * then one Add for each clip piles its share on top, and the result is read from the fields. Turns
 * are summed by component, so they are not of unit length; the share fields tell how much weight
 * each bone and the soles received.
 */
using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

/// <summary>The weighted sum of several clips: turns and places of bones, and both soles.</summary>
sealed class PoseSum
{
    internal Q[] Turns = [];
    internal V3[] Places = [];

    /// <summary>How much of each bone the clips decide, 0 to 1; places of their own have few.</summary>
    internal float[] Shares = [], PlaceShares = [];

    internal readonly Sole[] Soles = new Sole[2];
    internal float SoleShare;
    internal V3 Pace;

    internal void Begin(int bones)
    {
        // The arrays only grow, so they may be longer than bones; clearing them whole leaves
        // nothing of an earlier sum.
        if (Turns.Length < bones)
        {
            Turns = new Q[bones];
            Places = new V3[bones];
            Shares = new float[bones];
            PlaceShares = new float[bones];
        }
        Array.Clear(Turns);
        Array.Clear(Places);
        Array.Clear(Shares);
        Array.Clear(PlaceShares);
        Array.Clear(Soles);
        SoleShare = 0;
        Pace = default;
    }

    /// <summary>
    /// For each track, map holds the index of its bone in the sums, or a number below 0 to skip the
    /// track.
    /// </summary>
    internal void Add(Clip clip, int[] map, float time, float weight, float speed)
    {
        ClipTrack[] tracks = clip.Tracks;
        int index = 0, next = 0, count = -1;
        float part = 0;
        for (int t = 0; t < tracks.Length; t++)
        {
            int bone = map[t];
            if (bone < 0)
                continue;
            ClipTrack track = tracks[t];
            if (track.Turns.Length > 0)
            {
                // Successive turn tracks with equally many keys share one lookup; -1 matches no
                // length, so the first one looks up.
                if (count != track.Turns.Length)
                {
                    count = track.Turns.Length;
                    (index, part) = Clip.Find(time, count);
                    next = ClipTrack.Next(index, count);
                }
                // With weight 0.8 and part 0.25, the key at index adds 0.6 and the next one 0.2.
                AddTurn(ref Turns[bone], track.Turns[index], weight * (1 - part));
                AddTurn(ref Turns[bone], track.Turns[next], weight * part);
                Shares[bone] += weight;
            }
            if (track.Places.Length > 0)
            {
                (int i, float p) = Clip.Find(time, track.Places.Length);
                V3 a = track.Places[i], b = track.Places[ClipTrack.Next(i, track.Places.Length)];
                Places[bone] += (a + (b - a) * p) * weight;
                PlaceShares[bone] += weight;
            }
        }
        // Without exactly two soles a clip adds nothing to SoleShare or Pace either.
        if (clip.Soles.Length != 2)
            return;
        for (int s = 0; s < 2; s++)
        {
            Sole[] track = clip.Soles[s];
            (int i, float p) = Clip.Find(time, track.Length);
            ref Sole a = ref track[i], b = ref track[ClipTrack.Next(i, track.Length)], sum = ref Soles[s];
            sum.Place += (a.Place + (b.Place - a.Place) * p) * weight;
            sum.Yaw += (a.Yaw + (b.Yaw - a.Yaw) * p) * weight;
            sum.Pitch += (a.Pitch + (b.Pitch - a.Pitch) * p) * weight;
            sum.Hold += (a.Hold + (b.Hold - a.Hold) * p) * weight;
        }
        SoleShare += weight;
        Pace += clip.Pace * (weight * speed);
    }

    /// <summary>Adds on the near side of what is there, as turns have two signs.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static void AddTurn(ref Q sum, Q turn, float weight)
    {
        // A negative dot product flips the weight, or equal rotations of opposite sign would
        // cancel out. Against a zeroed sum it is 0, so the first turn keeps its sign.
        float w = sum.X * turn.X + sum.Y * turn.Y + sum.Z * turn.Z + sum.W * turn.W < 0 ? -weight : weight;
        sum = new Q(sum.X + turn.X * w, sum.Y + turn.Y * w, sum.Z + turn.Z * w, sum.W + turn.W * w);
    }
}
