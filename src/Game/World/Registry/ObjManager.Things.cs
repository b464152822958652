namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    public BattleBuilding? CreateBuilding(int buildId, int buildPvpId) => null;
}
