namespace LastCamp.Game.Core;

/// <summary>
/// The front through which the game asks its physics. Where the engine does not follow moved colliders by itself,
/// they are brought up to date first whenever the query can meet one.
/// </summary>
public static class PhysicsHelper
{
    const float Endless = float.PositiveInfinity;

    /// <summary>The layers of things that move.</summary>
    public const int DynamicLayerMask =
        1 << (int)ELayer.Player | 1 << (int)ELayer.Enemy | 1 << (int)ELayer.Damageable | 1 << (int)ELayer.Item;

    public static bool CheckCapsule(V3 start, V3 end, float radius, int layerMask) =>
        Physics.Capsule(start, end, radius, Fresh(layerMask));

    public static bool Raycast(Ray ray, out Hit hit) => Physics.Ray(ray.Origin, ray.Direction, out hit, Endless, Fresh());
    public static bool Raycast(V3 origin, V3 direction, float maxDistance, int layerMask) => Physics.Ray(origin, direction, out _, maxDistance, Fresh(layerMask));
    public static bool Raycast(V3 origin, V3 direction, out Hit hit, float maxDistance, int layerMask) => Physics.Ray(origin, direction, out hit, maxDistance, Fresh(layerMask));
    public static bool Raycast(Ray ray, out Hit hit, float maxDistance, int layerMask) => Physics.Ray(ray.Origin, ray.Direction, out hit, maxDistance, Fresh(layerMask));

    /// <summary>Fills the array with what the ray meets and gives the number.</summary>
    public static int RaycastInto(Ray ray, Hit[] results, float maxDistance, int layerMask) => Physics.RayAll(ray.Origin, ray.Direction, results, maxDistance, Fresh(layerMask));
    public static int RaycastInto(V3 origin, V3 direction, Hit[] results, float maxDistance, int layerMask) => Physics.RayAll(origin, direction, results, maxDistance, Fresh(layerMask));

    /// <summary>Fills the array with what a moving ball meets and gives the number.</summary>
    public static int SphereCastInto(Ray ray, float radius, Hit[] results, float maxDistance = Endless) => Physics.SphereAll(ray.Origin, radius, ray.Direction, results, maxDistance, Fresh());
    public static int SphereCastInto(Ray ray, float radius, Hit[] results, float maxDistance, int layerMask) => Physics.SphereAll(ray.Origin, radius, ray.Direction, results, maxDistance, Fresh(layerMask));
    public static int SphereCastInto(V3 origin, float radius, V3 direction, Hit[] results, float maxDistance = Endless) => Physics.SphereAll(origin, radius, direction, results, maxDistance, Fresh());
    public static int SphereCastInto(V3 origin, float radius, V3 direction, Hit[] results, float maxDistance, int layerMask) => Physics.SphereAll(origin, radius, direction, results, maxDistance, Fresh(layerMask));

    public static bool SphereCast(Ray ray, float radius, float maxDistance = Endless) => Physics.Sphere(ray.Origin, radius, ray.Direction, out _, maxDistance, Fresh());
    public static bool SphereCast(Ray ray, float radius, float maxDistance, int layerMask) => Physics.Sphere(ray.Origin, radius, ray.Direction, out _, maxDistance, Fresh(layerMask));
    public static bool SphereCast(Ray ray, float radius, out Hit hit, float maxDistance = Endless) => Physics.Sphere(ray.Origin, radius, ray.Direction, out hit, maxDistance, Fresh());
    public static bool SphereCast(Ray ray, float radius, out Hit hit, float maxDistance, int layerMask) => Physics.Sphere(ray.Origin, radius, ray.Direction, out hit, maxDistance, Fresh(layerMask));
    public static bool SphereCast(V3 origin, float radius, V3 direction, out Hit hit, float maxDistance = Endless) => Physics.Sphere(origin, radius, direction, out hit, maxDistance, Fresh());
    public static bool SphereCast(V3 origin, float radius, V3 direction, out Hit hit, float maxDistance, int layerMask) => Physics.Sphere(origin, radius, direction, out hit, maxDistance, Fresh(layerMask));

    public static bool Linecast(V3 start, V3 end, out Hit hit, int layerMask) => Physics.Line(start, end, out hit, Fresh(layerMask));
    public static bool Linecast(V3 start, V3 end, out Hit hit) => Physics.Line(start, end, out hit, Fresh());
    public static bool Linecast(V3 start, V3 end) => Physics.Line(start, end, out _, Fresh());
    public static bool Linecast(V3 start, V3 end, int layerMask) => Physics.Line(start, end, out _, Fresh(layerMask));

    static int Fresh(int layerMask)
    {
        if (!Physics.AutoSync && (layerMask & DynamicLayerMask) != 0)
            Physics.Sync();
        return layerMask;
    }

    static int Fresh() => Fresh(Physics.Any);
}
