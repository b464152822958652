namespace LastCamp.Game.FrameSync;

/// <summary>A copy of a box or of something else that can be opened.</summary>
public sealed class RePlayBuildingData : Kept<RePlayBuildingDataInfo>
{
    public void initData(BattleBuilding building)
    {
        Record.BuildingId = building.BattleBoxId;
        Record.BuildingPvpId = building.getBuildingPvpId();
        Record.IsOpen = building.buildingData.isOpen;
        Record.IsCanOpen = building.buildingData.isCanOpen;
        (Record.LocalPos, Record.RotateY, Record.Turn) = Kept.Place(building);
    }

    public void SetData(BattleBuilding building)
    {
        building.nodeTrans.Position = Kept.Read(Record.LocalPos);
        building.nodeTrans.Rotation = Kept.Read(Record.Turn);
        building.buildingData.isOpen = Record.IsOpen;
        building.buildingData.isCanOpen = Record.IsCanOpen;
        if (Record.IsOpen)
            building.doOpenAction();
    }
}
