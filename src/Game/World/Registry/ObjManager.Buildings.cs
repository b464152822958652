/*
 * Turns a table row into a building in play: CreateBuilding takes an object of the fitting class
 * from BuildingPool, fills in its data, files it in BattleBuildingDic and shows it. An unknown
 * buildId is logged and gives null.
 */
namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    // Kinds of the table of buildings
    const int AirCrate = 50000, MapBox = 50010, BoxOfTheDead = 50030;

    /// <summary>Makes a building of the table; the id -1 takes the next one.</summary>
    public BattleBuilding? CreateBuilding(int buildId, int buildPvpId)
    {
        if (ExcelData.BattleBuilding.Find(buildId) is not { } row)
        {
            DebugLog.LogError("There is no building", buildId);
            return null;
        }
        BattleBuilding building = row.Type switch
        {
            AirCrate => BuildingPool.get<AirBox>(row.ModelUrl),
            MapBox => BuildingPool.get<ResourceBox>(row.ModelUrl),
            BoxOfTheDead => BuildingPool.get<DeadBox>(row.ModelUrl),
            _ => BuildingPool.get<BattleBuilding>(row.ModelUrl),
        };
        if (row.Type is AirCrate or MapBox)
            building.Elayer = ELayer.Bound;
        building.noViewBody = row.ModelUrl.Length == 0;
        building.checkGameObj();
        building.BattleBoxId = buildId;
        building.initData();
        // A given id is used as it is and replaces whatever was filed under it; only -1 needs a
        // GameSceneManager to draw from.
        int id = buildPvpId == -1 ? GameSceneManager.Instance!.getBuildPvpId() : buildPvpId;
        building.buildingData.BuildingPvpId = id;
        building.nodeTrans.Order = id;
        BattleBuildingDic[id] = building;
        // A DeadBox gets no view here, though it is filed, named and shown like the others.
        if (building is not DeadBox)
            building.initView("");
        building.ReName();
        building.ShowGameObj();
        return building;
    }
}
