namespace LastCamp.Engine;

/// <summary>
/// Works out one move of a character. It gathers the surfaces near the whole move once, and then tries its ways over this short list.
/// All places are relative to where the capsule stood, which keeps the digits on large maps.
/// </summary>
sealed partial class CharacterMover
{
    /// <summary>The gap that the capsule keeps to everything.</summary>
    const float Skin = 0.01f;

    /// <summary>Metres up for each metre over the map.</summary>
    const float SteepestPace = 2;

    const int Slides = 6;
    const float AnyHeight = 1e9f;

    static V3 Up => new(0, 1, 0);

    // The capsule of the present move.
    V3 origin;
    float radius, core, reach, stepOffset, steepest;

    /// <summary>Gives how far the capsule gets, and what shortened its way.</summary>
    public MoveFlags Move(CharacterController who, in Solid body, V3 d, out V3 way)
    {
        MoveFlags flags = MoveFlags.None;
        origin = body.Place - HeldBack(who, body.Place);
        radius = body.Half.X;
        core = body.Half.Y;
        reach = radius + Skin;
        stepOffset = MathF.Max(0, who.StepOffset);
        steepest = SimMath.Cos(Math.Clamp(who.SlopeLimit, 0, 89) * SimMath.Radians);

        float up = MathF.Max(0, d.Y), down = MathF.Max(0, -d.Y);
        V3 sideways = new(d.X, 0, d.Z);
        float side = SimMath.Length(sideways);
        V3 at = Free(who, up, down, side);

        if (up > 0)
        {
            if (Cast(at, Up, up, out Contact ceiling))
                flags |= MoveFlags.Above;
            at.Y += ceiling.Distance;
        }
        if (side > 1e-6f)
        {
            V3 end = Slide(at, sideways, AnyHeight, out bool blocked);
            if (blocked && stepOffset > 0 && (who.Grounded || d.Y <= 0))
                StepUp(at, sideways, side, ref end, ref blocked);
            if (blocked)
                flags |= MoveFlags.Sides;
            at = end;
        }
        if (d.Y <= 0)
        {
            if (Drop(ref at, down, AnyHeight, out bool steep))
                flags |= MoveFlags.Below;
            else if (steep)
                flags |= MoveFlags.Sides;
        }
        way = origin - body.Place + at;
        return flags;
    }

    /// <summary>Does a ball get there above all steps, and down to the sole then? It is a little slimmer than people, who don't cut corners.</summary>
    public bool IsOpen(CharacterController who, V3 sole, V3 d)
    {
        const float Sunk = 0.05f, Slimmer = 0.2f;
        float down = who.StepOffset - Sunk;
        return Float(who, sole, d, Slimmer, down) == 1 && !Cast(d, -Up, down, out _);
    }

    /// <summary>
    /// A capsule that leans forward stands ahead of its node, and may so begin in a wall or behind it. It is taken back by this much,
    /// or it would be pushed out on the other side.
    /// </summary>
    V3 HeldBack(CharacterController who, V3 middle)
    {
        const float Slim = 0.15f;
        V3 sole = who.Node.Position, lean = (middle - sole) with { Y = 0 };
        return SimMath.LengthSquared(lean) < 1e-6f ? default : lean * (1 - Float(who, sole, lean, Slim, 0));
    }

    /// <summary>The share of a way that a ball gets along above all steps. What lies so far below it is gathered, too.</summary>
    float Float(CharacterController who, V3 sole, V3 d, float size, float below)
    {
        (radius, core, reach) = (size, 0, size + Skin);
        origin = sole + Up * (who.StepOffset + reach);
        Gather(who, Extent.OfRod(default, d, below));
        float length = SimMath.Length(d);
        return length > 1e-6f && Cast(default, d / length, length, out Contact wall) ? wall.Distance / length : 1;
    }

    /// <summary>Gathers what is near the whole move, and leaves walls and ground that the capsule is stuck in.</summary>
    V3 Free(CharacterController who, float up, float down, float side)
    {
        LiftOntoGround(who.Blocks);
        V3 at = default;
        float around = side + 0.04f;
        Extent middles = new(new V3(-around, -around - down, -around), new V3(around, around + up + stepOffset, around));
        for (int i = 0; i < 4; i++)
        {
            Gather(who, middles);
            if (!Unstick(ref at) || SimMath.LengthSquared(at) < 0.0016f)
                break;
            // Pushed so far that other surfaces may be near.
            origin += at;
            at = default;
        }
        return at;
    }

    /// <summary>Along walls, up and down walkable slopes; stops where two walls meet.</summary>
    V3 Slide(V3 at, V3 rest, float highest, out bool blocked)
    {
        V3 wall = default, ground = default;
        bool hasWall = false, hasGround = false;
        blocked = false;
        for (int i = 0; i < Slides; i++)
        {
            float length = SimMath.Length(rest);
            if (length < 1e-5f)
                return at;
            V3 d = rest / length;
            if (!Cast(at, d, length, out Contact hit))
                return at + rest;
            at += d * hit.Distance;
            rest = d * (length - hit.Distance);

            V3 n = hit.Normal;
            if (n.Y >= steepest && hit.Point.Y <= highest)
            {
                ground = n;
                hasGround = true;
                if (!hasWall)
                {
                    rest = AlongSlope(rest, n);
                    continue;
                }
            }
            else
            {
                blocked = true;
                V3 flat = SimMath.Unit(new V3(n.X, 0, n.Z));
                if (hasWall && SimMath.Dot(flat, wall) < 0.999f && SimMath.Dot(rest, flat) < 0
                    && SimMath.Dot(SimMath.OnPlane(rest, flat), wall) < -1e-5f)
                {
                    return at;
                }
                wall = hasGround ? n : flat;
                hasWall = true;
            }

            if (hasGround)
            {
                V3 crease = SimMath.Unit(SimMath.Cross(ground, wall));
                rest = crease * SimMath.Dot(rest, crease);
            }
            else
            {
                rest = SimMath.OnPlane(new V3(rest.X, 0, rest.Z), wall);
            }
        }
        return at;
    }

    /// <summary>Walking on a slope keeps its pace over the map; whoever may climb what is nearly a wall takes his time.</summary>
    static V3 AlongSlope(V3 rest, V3 normal)
    {
        float rise = -(normal.X * rest.X + normal.Z * rest.Z) / normal.Y, highest = SteepestPace * SimMath.Length(rest with { Y = 0 });
        return rise > highest ? new V3(rest.X, rise, rest.Z) * (highest / rise) : rest with { Y = rise };
    }

    /// <summary>Over a step: up, along and down. Taken when it leads farther and ends on ground no higher than a step.</summary>
    void StepUp(V3 from, V3 sideways, float side, ref V3 end, ref bool blocked)
    {
        Cast(from, Up, stepOffset, out Contact ceiling);
        float rise = ceiling.Distance;
        if (rise <= 0.02f)
            return;
        float highest = from.Y - core - radius + stepOffset + 2 * Skin;
        V3 at = Slide(from + Up * rise, sideways, highest, out bool stillBlocked);
        if (!Drop(ref at, rise + 0.02f, highest, out _))
            return;
        if (SimMath.Dot(at - from, sideways) > SimMath.Dot(end - from, sideways) + 1e-4f * side)
        {
            end = at;
            blocked = stillBlocked;
        }
    }

    /// <summary>Down to walkable ground, along anything too steep or too high.</summary>
    bool Drop(ref V3 at, float length, float highest, out bool steep)
    {
        V3 rest = Up * -length;
        float from = at.Y;
        steep = false;
        for (int i = 0; i < 4; i++)
        {
            float left = SimMath.Length(rest);
            if (left < 1e-5f)
                break;
            V3 d = rest / left;
            if (!Cast(at, d, left, out Contact hit))
            {
                at += rest;
                return false;
            }
            at += d * hit.Distance;
            if (hit.Point.Y <= highest && IsWalkable(hit))
                return true;
            steep = true;
            rest = SimMath.OnPlane(d * (left - hit.Distance), hit.Normal);
        }
        // Wedged between steep faces: that is ground too, or nobody would get out again.
        return highest == AnyHeight && from - at.Y < 0.1f * length;
    }
}
