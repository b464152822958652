namespace LastCamp.Game.Controls;

/// <summary>
/// What the fallen see: their killer, from behind the place where they fell. Once something hides him there, the camera goes with him, on
/// whatever side has room.
/// </summary>
sealed class KillerView
{
    /// <summary>From the feet of the fallen: above his body, and away from the killer.</summary>
    const float Above = 2.2f, Behind = 3.4f;

    /// <summary>How far behind the killer the camera goes with him, and how near it lets a wall push it.</summary>
    const float Reach = 4, Nearest = 1.8f;

    /// <summary>Shares of the killer's height: what must not be hidden, and what the camera looks at.</summary>
    const float Chest = 0.8f, Belt = 0.55f;

    const float Radius = 0.25f, Rate = 5;

    /// <summary>Metres from the lower to the upper edge of the picture, at the killer's distance.</summary>
    const float Frame = 12;

    const float NarrowestFov = 30, UsualFov = 60;

    /// <summary>How far right of the middle the killer stands, clear of what is written about him: a share of the field of view.</summary>
    const float Aside = 0.3f;

    /// <summary>So far ahead leaves make room: he who falls under trees would see nothing else.</summary>
    const float Clearing = 8;

    static ReadOnlySpan<float> Swings => [0, 30, -30, 60, -60, 90, -90, 135, -135, 180];
    static ReadOnlySpan<float> Pitches => [12, 35];

    /// <summary>Where the camera stands, or from the killer's chest to where it goes with him.</summary>
    V3 place;

    /// <summary>Above the fallen, where the camera has room.</summary>
    V3 over;

    bool follows;

    internal void Begin(V3 fallen, Character killer)
    {
        over = fallen + new V3(0, Above, 0);
        V3 way = over - killer.nodeTrans.Position;
        V3 back = SimMath.Normalize(way with { Y = 0 }) * Behind;
        (place, follows) = (over + back * Free(over, back), false);
    }

    /// <summary>Moves and turns the camera a frame's way.</summary>
    internal void Show(Camera camera, Character killer)
    {
        Node eye = camera.Node;
        V3 feet = killer.nodeTrans.Position, up = new(0, killer.charData.BodyHeight, 0), chest = feet + up * Chest;
        bool cut = false;
        if (follows ? Free(chest, place) * Reach < Nearest : Free(chest, place - chest) < 1)
            (place, follows, cut) = (Roomiest(chest, eye.Position), true, true);
        V3 goal = follows ? chest + place * Free(chest, place) : place;

        float share = cut ? 1 : SimMath.Clamp01(Rate * Time.Delta);
        V3 from = follows ? chest : over, back = SimMath.Lerp(eye.Position, goal, share) - from;
        // It lags behind a runner, and there a slope may be in its way.
        eye.Position = from + back * Free(from, back);
        V3 way = feet + up * Belt - eye.Position, was = SimMath.ReadEuler(eye.Rotation), to = SimMath.ReadEuler(SimMath.Look(way));
        camera.Fov = SimMath.Lerp(camera.Fov, Math.Clamp(Frame / SimMath.Length(way) / SimMath.Radians, NarrowestFov, UsualFov), share);
        eye.Rotation = SimMath.Euler(SimMath.LerpAngle(was.X, to.X, share), SimMath.LerpAngle(was.Y, to.Y - Aside * camera.Fov, share), 0);
        camera.Clearing = Clearing;
    }

    /// <summary>The way from the chest to a place with room for the camera, on the side nearest to where it is.</summary>
    static V3 Roomiest(V3 chest, V3 eye)
    {
        float yaw = SimMath.ReadEuler(SimMath.Look(chest - eye)).Y, most = -1;
        V3 best = default;
        foreach (float swing in Swings)
        {
            foreach (float pitch in Pitches)
            {
                V3 way = SimMath.Euler(pitch, yaw + swing, 0) * new V3(0, 0, -Reach);
                float free = Free(chest, way);
                if (free == 1)
                    return way;
                if (free > most)
                    (best, most) = (way, free);
            }
        }
        return best;
    }

    /// <summary>The share of a way that the camera can go.</summary>
    internal static float Free(V3 from, V3 way)
    {
        float length = SimMath.Length(way), free = 1;
        int walls = LayerHelper.GetGroundLayerMask();
        if (PhysicsHelper.SphereCast(new Ray(from, way), Radius, out Hit wall, length, walls))
            free = wall.Distance / length;
        // A ball goes through the wall that it touches at the start.
        if (PhysicsHelper.Linecast(from, from + way, out wall, walls))
            free = MathF.Min(free, MathF.Max(0, wall.Distance - Radius) / length);
        return free;
    }
}
