namespace LastCamp.Game.Objects;

/// <summary>The state of a building or box: which one it is, and whether it has been opened.</summary>
[AutoRegistLua]
public sealed class BuildingData : ObjData
{
    public int BuildingId;
    public int BuildingPvpId;
    public string BoxName = "";
    public GameEnum.ItemQuality itemQuality;
    public ExcelData.BattleBuildingItem? excelData;
    public bool isOpen;
    public bool isCanOpen = true;
    public float ColRadius = 1.3f;

    public BattleBuilding? building { get; private set; }

    public override void init(ObjBase obj)
    {
        building = obj as BattleBuilding;
        this.obj = obj;
        BuildingId = building?.BattleBoxId ?? 0;
        if (ExcelData.BattleBuilding.TryGetValue(BuildingId, out ExcelData.BattleBuildingItem? row))
        {
            excelData = row;
            itemQuality = (GameEnum.ItemQuality)row.Quality;
        }
        reSet();
    }

    public override void reSet()
    {
        isOpen = false;
        isCanOpen = true;
        base.reSet();
    }

    protected override void OnDispose()
    {
        building = null;
        base.OnDispose();
    }
}
