namespace LastCamp.Game.Battle;

/// <summary>The records of the running battle.</summary>
public static class BattleData
{
    public static CampBattleInfo? GetCamp(int camp) => null;
    public static PlayerBattleInfo? GetPlayerByPvpId(int pvpId) => null;
    public static void AddRescueCount(int pvpId, int value) { }
    public static int SceneID => 0;
    public static void AddMoveDistance(int pvpId, V3 dic) { }
    public static void AddDamageCount(int pvpId, int value) { }
}
