namespace LastCamp.Game.Controls;

/// <summary>Shakes cameras and characters.</summary>
public static class ShockEffectSystem
{
    public static int shock(IWorldObject target, float power, float angle, float time, int frequency, float decay, bool randomAngle, bool backToStartPos, bool sync) => 0;
    public static int shockById(int shockExcelId, V3 position, Character? player) => 0;
    public static void SyncLateUpdate() { }
    public static bool stopShock(int id) => false;
}
