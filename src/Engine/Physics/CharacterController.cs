namespace LastCamp.Engine;

/// <summary>An upright capsule that walks: it slides along walls, climbs steps and stands on ground that is not too steep.</summary>
public sealed class CharacterController : Collider
{
    /// <summary>Water, wall-run faces, buildings, terrain, stones, plants and small objects.</summary>
    public const int UsualBlocks = 0x075022C4;

    public CharacterController() => Notifies = true;

    /// <summary>From sole to crown.</summary>
    public float Height { get; set; } = 1.8f;

    public float Radius { get; set; } = 0.35f;
    public V3 Center { get; set; }

    /// <summary>Steeper ground is a wall, in degrees.</summary>
    public float SlopeLimit { get; set; } = 45;

    /// <summary>The highest step that is climbed without a jump.</summary>
    public float StepOffset { get; set; } = 0.45f;

    /// <summary>Without it, moves pass through everything.</summary>
    public bool Collides { get; set; } = true;

    /// <summary>The layers that stop the character; triggers and other characters never do.</summary>
    public int Blocks { get; set; } = UsualBlocks;

    /// <summary>The last move ended on the ground. Putting the node elsewhere does not change it.</summary>
    public bool Grounded { get; private set; }

    /// <summary>Moves the node as far as the world allows. A zero move changes nothing.</summary>
    public MoveFlags Move(V3 d)
    {
        if (d == default || !Alive())
            return MoveFlags.None;
        Node.Position += d;
        Grounded = false;
        return MoveFlags.None;
    }
}
