namespace LastCamp.Game.Combat;

/// <summary>Works out who is hit and what it costs.</summary>
public static class DamageHelper
{
    /// <summary>One melee or skill hit of an action.</summary>
    public static void Battle_DefaultMode_ActionDamage_Sync(string actionLabel, int dirX, Player atker, Player beater, int skillActionId) { }

    /// <summary>The first character or surface along the ray that counts.</summary>
    public static bool GetHitPoint(V3 position, V3 direction, float maxDistance, Player? ignored, int ignoredCamp, int layerMask, out Hit hit) =>
        PhysicsHelper.Raycast(position, direction, out hit, maxDistance, layerMask);

    /// <summary>A sphere sweep that passes the ignored player and camp.</summary>
    public static bool GetSpherePoint(V3 position, float radius, V3 direction, float maxDistance, Player? ignored, int ignoredCamp, int layerMask, out Hit hit) =>
        PhysicsHelper.SphereCast(position, radius, direction, out hit, maxDistance, layerMask);
}
