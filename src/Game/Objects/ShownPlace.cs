namespace LastCamp.Game.Objects;

/// <summary>
/// Where the rules left a node in their last two frames. Pictures show it somewhere in between; before the rules go on, it is put back to the bit.
/// </summary>
sealed class ShownPlace(Node node, float leap = float.MaxValue)
{
    const int Never = int.MinValue;

    (V3 At, Q Turn) before, now, shown, drawn, seen;
    Node? parent;
    int frame = Never;

    internal Node Node => node;

    /// <summary>Pictures show the node here instead, for as long as this is set.</summary>
    internal (V3 At, Q Turn)? Pose { get; set; }

    /// <summary>Notes where a logic frame has left the node. Whoever got farther than a leap was put there, and is shown there at once.</summary>
    internal void Note(int frame)
    {
        (V3 At, Q Turn) place = (node.LocalPosition, node.LocalRotation);
        bool follows = this.frame == frame - 1 && parent == node.Parent && SimMath.DistanceSquared(place.At, now.At) < leap * leap;
        (before, now, parent, this.frame) = (follows ? now : place, place, node.Parent, frame);
    }

    /// <summary>What is drawn of a body with hurt boxes of its own. Whoever sits before the screen shoots at these.</summary>
    internal Node? Drawn { get; set; }

    /// <summary>The node sets out from here, now: its first picture does not wait until it has got somewhere.</summary>
    internal void SetOut(int frame) => (now, parent, this.frame) = ((node.LocalPosition, node.LocalRotation), node.Parent, frame - 1);

    internal void Forget()
    {
        frame = Never;
        Pose = null;
    }

    /// <summary>Puts the node a share of the way between the last logic frame and the one before; false when it rests, or went with its map.</summary>
    internal bool Show(float share, int last)
    {
        if (!node || (Pose is null && (share >= 1 || before == now)) || frame != last || parent != node.Parent)
            return false;
        shown = Pose ?? (SimMath.Lerp(before.At, now.At, share), SimMath.Slerp(before.Turn, now.Turn, share));
        node.SetLocal(shown.At, shown.Turn);
        return true;
    }

    /// <summary>Somebody else has placed the node for this picture.</summary>
    internal void Take() => shown = (node.LocalPosition, node.LocalRotation);

    /// <summary>Puts the node where the rules left it, unless somebody has moved it since; true when what is drawn of it stays behind.</summary>
    internal bool PutBack()
    {
        if (!node || parent != node.Parent || shown != (node.LocalPosition, node.LocalRotation))
            return false;
        if (!Drawn)
        {
            node.SetLocal(now.At, now.Turn);
            return false;
        }
        drawn = (Drawn.LocalPosition, Drawn.LocalRotation);
        seen = (Drawn.Position, Drawn.Rotation);
        node.SetLocal(now.At, now.Turn);
        return true;
    }

    /// <summary>What is drawn waits where it was seen last, wherever the rules take its node.</summary>
    internal void Stay()
    {
        if (Drawn)
            (Drawn.Position, Drawn.Rotation) = seen;
    }

    /// <summary>The drawn body returns to its node, before the next picture.</summary>
    internal void Rejoin()
    {
        if (Drawn)
            Drawn.SetLocal(drawn.At, drawn.Turn);
    }
}
