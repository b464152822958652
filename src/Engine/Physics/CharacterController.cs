namespace LastCamp.Engine;

/// <summary>An upright capsule that walks: it slides along walls, climbs steps and stands on ground that is not too steep.</summary>
public sealed class CharacterController : Collider
{
    /// <summary>The layers of ladders, wall-run faces, buildings, terrain, stones, plants and small objects, and what shots or rays pass.</summary>
    const int UsualBlocks = 0x075022C4;

    public CharacterController() => Notifies = true;

    /// <summary>From sole to crown.</summary>
    public float Height
    {
        get;
        set => Reshape(ref field, value);
    } = 1.8f;

    public float Radius
    {
        get;
        set => Reshape(ref field, value);
    } = 0.35f;

    /// <summary>The middle of the capsule, seen from the node; it turns with the node's yaw only.</summary>
    public V3 Center
    {
        get;
        set => Reshape(ref field, value);
    }

    /// <summary>Steeper ground is a wall, in degrees.</summary>
    public float SlopeLimit = 45;

    /// <summary>The highest step that is climbed without a jump.</summary>
    public float StepOffset = 0.45f;

    /// <summary>Without it, moves pass through everything.</summary>
    public bool Collides = true;

    /// <summary>The layers that stop the character; triggers and other characters never do.</summary>
    public int Blocks = UsualBlocks;

    /// <summary>The last move ended on the ground. Putting the node elsewhere does not change it, deactivating it does.</summary>
    public bool Grounded { get; set; }

    /// <summary>Moves the node as far as the world allows. A zero move changes nothing.</summary>
    public MoveFlags Move(V3 d)
    {
        if (d == default || !Alive())
            return MoveFlags.None;
        if (!Collides)
        {
            Node.Position += d;
            Grounded = false;
            return MoveFlags.None;
        }

        Solid body = default;
        Fill(ref body);
        MoveFlags flags = Peer.Current.Get<CharacterMover>().Move(this, body, d, out V3 way);
        Grounded = (flags & MoveFlags.Below) != 0;
        Node.Position += way;
        return flags;
    }

    /// <summary>Nothing solid lies between here and a place, whatever pose the body is in, and the place isn't in the ground.</summary>
    public bool HasWayTo(V3 place) => !Collides || Peer.Current.Get<CharacterMover>().IsOpen(this, Node.Position, place - Node.Position);

    protected override void OnDeactivate()
    {
        Grounded = false;
        base.OnDeactivate();
    }

    private protected override void Fill(ref Solid s, V3 place, Q turn, V3 scale)
    {
        s.Kind = SolidKind.Rod;
        s.Turn(Q.Identity);
        s.Place = place + TurnByYaw(turn, Center * scale);
        float radius = MathF.Abs(Radius) * SimMath.Largest(scale);
        s.Half = new V3(radius, MathF.Max(0, MathF.Abs(Height * scale.Y) / 2 - radius), 0);
    }

    static V3 TurnByYaw(Q turn, V3 v)
    {
        if (v.X == 0 && v.Z == 0)
            return v;
        V3 forward = turn * new V3(0, 0, 1);
        if (MathF.Abs(forward.Y) > 0.999999f)
        {
            V3 right = turn * new V3(1, 0, 0);
            forward = new V3(-right.Z, 0, right.X);
        }
        forward = SimMath.Unit(new V3(forward.X, 0, forward.Z));
        return new V3(v.X * forward.Z + v.Z * forward.X, v.Y, v.Z * forward.Z - v.X * forward.X);
    }
}
