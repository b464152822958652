namespace LastCamp.Game.Render;

/// <summary>
/// Fifteen logic frames a second seldom fit the pictures of a screen: in one picture people walk a little too far, in the next not far enough.
/// While a picture is drawn, bodies and camera stand where an even walk would have them; afterwards they are put back to the bit.
/// </summary>
public sealed class SmoothMotion
{
    /// <summary>Whoever gets farther than this in one picture did not walk there.</summary>
    const float Leap = 3;

    /// <summary>Seconds over which the usual lag of the world behind the clock is learnt.</summary>
    const float Learning = 1.5f;

    const float Shortest = 0.0005f;

    readonly record struct Track(V3 Place, V3 Speed);

    readonly List<(Node Node, V3 Place)> moved = [];
    Dictionary<Player, Track> tracks = [], tracksBefore = [];
    float usual, before, off;

    /// <summary>Called once by programs with a window.</summary>
    public static void Install()
    {
        var motion = new SmoothMotion();
        Drawing drawing = Peer.Current.Get<Drawing>();
        // Before the animators, so that feet stand still where they are seen.
        Frame.Append(Phase.Update, motion.Measure);
        drawing.FrameBegins += motion.Shift;
        drawing.FrameEnds += motion.PutBack;
    }

    void Measure()
    {
        if (ObjManager.Instance is not { } objects || objects == null || Time.Delta <= 0)
            return;
        float behind = objects.Behind, walked = Time.Delta - (behind - before);
        before = behind;
        usual = SimMath.Lerp(usual, behind, Time.Delta / Learning);
        off = behind - usual;
        (tracks, tracksBefore) = (tracksBefore, tracks);
        tracks.Clear();
        foreach (Player player in objects.playerOnList)
        {
            // Whoever rides on something moves with it.
            if (player.isRecycleState || player.nodeTrans is not { Parent: null, Position: var place })
                continue;
            bool walks = tracksBefore.TryGetValue(player, out Track last) && SimMath.Distance(place, last.Place) < Leap;
            V3 speed = !walks ? default : walked > Shortest ? (place - last.Place) / walked : last.Speed;
            tracks[player] = new Track(place, speed);
            player.GetAniBasePart().GetAnimator()?.Shift = speed * off;
        }
    }

    void Shift()
    {
        foreach ((Player player, Track track) in tracks)
        {
            if (player.isRecycleState || track.Speed == default)
                continue;
            Move(player.ViewGameObj, track.Speed * off);
            // A rig may carry the eye, and with it the gun that one looks along.
            if (player.cameraCtrl)
                Move(player.cameraCtrl.Node, track.Speed * off);
        }
    }

    void Move(Node? node, V3 by)
    {
        if (!node)
            return;
        moved.Add((node!, node!.LocalPosition));
        node.Position += by;
    }

    void PutBack()
    {
        for (int i = moved.Count - 1; i >= 0; i--)
            moved[i].Node.LocalPosition = moved[i].Place;
        moved.Clear();
    }
}
