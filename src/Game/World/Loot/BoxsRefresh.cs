namespace LastCamp.Game.World;

/// <summary>A part of the map with boxes to open.</summary>
public sealed class BoxsRefresh : RefreshArea
{
    const int FirstBox = 500100001, Qualities = 4;

    readonly List<int> itemsIds = [];

    /// <summary>Decides which places this battle uses, and how good each box is.</summary>
    public void InitCreatPoint()
    {
        pointList.Clear();
        itemsIds.Clear();
        CheckHotZone();
        ExcelHelper tables = ExcelHelper.instance;
        List<int> weights = BattleArea == GameEnum.BattleArea.High ? tables.HeightAreaBoxRefreshQuality : tables.NormalAreaBoxRefreshQuality;
        PickPoints(withAirPoints: false, null, _ => itemsIds.Add(getQualityBoxId(RandomSeed.inst.getRulesWeightIdx(weights, Stream))));
    }

    /// <summary>Makes all boxes of the area.</summary>
    public bool CreatByPoint()
    {
        for (int i = 0; i < pointList.Count; i++)
        {
            if (itemsIds[i] != 0)
                SyncServerGameFrame.Instance?.addCreatOneBuilding(GameSceneManager.Instance!.getBuildPvpId(), itemsIds[i], pointList[i].Position, pointList[i].Euler.Y);
        }
        return true;
    }

    /// <summary>The box of a quality; 0 for none.</summary>
    public static int getQualityBoxId(int quality) => quality is >= 0 and < Qualities ? FirstBox + quality : 0;
}
