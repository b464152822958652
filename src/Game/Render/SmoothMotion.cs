namespace LastCamp.Game.Render;

/// <summary>
/// Fifteen logic frames a second seldom fit the pictures of a screen: in one picture people walk a little too far, in the next not far enough.
/// While a picture is drawn, everybody and the camera stand where an even walk would have them; afterwards they are put back to the bit.
/// </summary>
public sealed class SmoothMotion
{
    /// <summary>Whoever gets farther than this in one picture did not walk there.</summary>
    const float Jump = 3;

    const float Shortest = 0.0005f, Follow = 0.04f;

    struct Track
    {
        internal V3 Last, Speed, Saved;
        internal Node? Moved;
        internal int SeenIn;
    }

    readonly Dictionary<Node, int> places = [];
    readonly List<Node> gone = [];
    Track[] tracks = new Track[64];
    int used, frame;
    float usual, before, walked, off;

    /// <summary>Called once by programs with a window.</summary>
    public static void Install()
    {
        var motion = new SmoothMotion();
        Drawing drawing = Peer.Current.Get<Drawing>();
        drawing.FrameBegins += motion.Shift;
        drawing.FrameEnds += motion.PutBack;
    }

    void Shift()
    {
        if (ObjManager.Instance is not { } objects || objects == null || Time.Delta <= 0)
            return;
        frame++;
        float behind = objects.Behind;
        walked = Time.Delta - (behind - before);
        before = behind;
        usual += (behind - usual) * (frame < 30 ? 0.3f : Follow);
        off = behind - usual;
        foreach (Player player in objects.playerOnList)
        {
            // Whoever rides on something moves with it.
            if (!player.isRecycleState && player.nodeTrans is { Parent: null } node)
                Shift(node);
        }
        if (CameraManager.Instance?.mainCameraTrans is { } eye)
            Shift(eye);
        if (frame % 512 == 0)
            Forget();
    }

    void Shift(Node node)
    {
        if (!places.TryGetValue(node, out int place))
        {
            place = places[node] = used++;
            if (place == tracks.Length)
                Array.Resize(ref tracks, place * 2);
        }
        ref Track t = ref tracks[place];
        V3 now = node.Position, way = now - t.Last;
        bool walks = t.SeenIn == frame - 1 && SimMath.Length(way) < Jump;
        if (!walks)
            t.Speed = default;
        else if (walked > Shortest)
            t.Speed = way / walked;
        (t.Last, t.SeenIn, t.Moved) = (now, frame, null);
        if (t.Speed == default)
            return;
        t.Moved = node;
        t.Saved = node.LocalPosition;
        node.Position = now + t.Speed * off;
    }

    void PutBack()
    {
        for (int i = 0; i < used; i++)
        {
            ref Track t = ref tracks[i];
            if (t.Moved is { } node && node != null)
                node.LocalPosition = t.Saved;
            t.Moved = null;
        }
    }

    void Forget()
    {
        foreach ((Node node, int place) in places)
        {
            if (node == null || frame - tracks[place].SeenIn > 512)
                gone.Add(node!);
        }
        if (gone.Count == 0)
            return;
        // All find their places anew; one picture without correction goes unnoticed.
        gone.Clear();
        places.Clear();
        Array.Clear(tracks);
        used = 0;
    }
}
