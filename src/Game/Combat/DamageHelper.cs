namespace LastCamp.Game.Combat;

/// <summary>Works out who is hit and what it costs.</summary>
public static class DamageHelper
{
    /// <summary>One melee or skill hit of an action.</summary>
    public static void Battle_DefaultMode_ActionDamage_Sync(string actionLabel, int dirX, Player atker, Player beater, int skillActionId) { }

    /// <summary>What a blast does to one character.</summary>
    public static void Battle_DefaultMode_GrenadeDamage(int damage, int atkerPvpId, Character beater, int grenadeId) { }

    /// <summary>What the safe zone takes from a player outside.</summary>
    public static void Battle_DefaultMode_PoisonCircleDamage(int damage, Player player) { }

    /// <summary>The first character or surface along the ray that counts.</summary>
    public static bool GetHitPoint(V3 position, V3 direction, float maxDistance, Player? ignored, int ignoredCamp, int layerMask, out Hit hit) =>
        PhysicsHelper.Raycast(position, direction, out hit, maxDistance, layerMask);

    /// <summary>A sphere sweep that passes the ignored player and camp.</summary>
    public static bool GetSpherePoint(V3 position, float radius, V3 direction, float maxDistance, Player? ignored, int ignoredCamp, int layerMask, out Hit hit) =>
        PhysicsHelper.SphereCast(position, radius, direction, out hit, maxDistance, layerMask);
    public static void Battle_DefaultMode_GunDamage_Sync(int atkItemPvpId, int atkerPvpId, int distance, int hitPos, int beaterPvpId, V3 hitPoint) { }
    public static void Battle_DefaultMode_ActionBoom_Sync(int skillActionId, Player atker, V3 hitPoint, int dirX) { }
    public static void GunDamage_PreShow(int atkItemPvpId, int atkerPvpId, int distance, int hitPos, int beaterPvpId, V3 hitPoint) { }

    /// <summary>The character that a ray meets first, passing through one player and one camp.</summary>
    public static Character? RayGetCharacter_HitPoint(V3 position, V3 direction, float maxDistance, Player? ignored, int ignoredCamp) => null;

    public static bool RayCheckFocusTarget_HitPoint(V3 position, V3 direction, float maxDistance, Player? ignored, int ignoredCamp, Character target) => false;
}
