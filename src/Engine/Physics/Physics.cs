namespace LastCamp.Engine;

/// <summary>
/// Asks what lies where. Triggers are met like solids; rays pass solids they start in and the backs of meshes.
/// Results come nearest first, equal ones by <see cref="Collider.Order"/>, and a full buffer keeps the nearest.
/// </summary>
public static class Physics
{
    /// <summary>Every layer but 2, which queries ignore.</summary>
    public const int Any = ~(1 << 2);

    static PhysicsWorld World => Peer.Current.Get<PhysicsWorld>();

    /// <summary>Every query sees all moves made before it.</summary>
    public static bool AutoSync => true;

    /// <summary>Never needed: queries bring up to date what they ask for.</summary>
    public static void Sync() { }

    /// <summary>The nearest collider on a ray.</summary>
    public static bool Ray(V3 o, V3 dir, out Hit h, float max = float.PositiveInfinity, int mask = Any) =>
        World.Ray(o, dir, max, mask, out h);

    /// <summary>All colliders on a ray; gives their number.</summary>
    public static int RayAll(V3 o, V3 dir, Hit[] into, float max = float.PositiveInfinity, int mask = Any) =>
        World.RayAll(o, dir, into, max, mask);

    /// <summary>The nearest collider that a moving ball meets. What it overlaps at the start doesn't count.</summary>
    public static bool Sphere(V3 o, float r, V3 dir, out Hit h, float max = float.PositiveInfinity, int mask = Any) =>
        World.Sphere(o, r, dir, max, mask, out h);

    /// <summary>All colliders that a moving ball meets; those overlapped at the start come with distance 0.</summary>
    public static int SphereAll(V3 o, float r, V3 dir, Hit[] into, float max = float.PositiveInfinity, int mask = Any) =>
        World.SphereAll(o, r, dir, into, max, mask);

    /// <summary>The nearest collider between two points.</summary>
    public static bool Line(V3 a, V3 b, out Hit h, int mask = Any) => Ray(a, b - a, out h, SimMath.Distance(a, b), mask);

    /// <summary>Does anything overlap the capsule whose core runs from a to b?</summary>
    public static bool Capsule(V3 a, V3 b, float r, int mask = Any) => World.Capsule(a, b, r, mask);

    /// <summary>All colliders that overlap a box, in order of <see cref="Collider.Order"/>; gives their number.</summary>
    public static int BoxAll(V3 center, V3 half, Q rot, Collider[] into, int mask = Any) =>
        World.BoxAll(center, half, rot, into, mask);

    /// <summary>Who is in which trigger, as <see cref="Announce"/> told it last. Another peer with the same map takes it over, and tells nothing twice.</summary>
    public static List<(int Trigger, Node Body)> Inside
    {
        get => Peer.Current.Get<TriggerWatch>().Inside;
        set => Peer.Current.Get<TriggerWatch>().Inside = value;
    }

    /// <summary>Tells trigger colliders who came in and who left since the last call; first those who left.</summary>
    public static void Announce()
    {
        World.AnnouncesItself = false;
        Peer.Current.Get<TriggerWatch>().Announce();
    }
}
