namespace LastCamp.Game.Bots;

/// <summary>Finds what somebody has left, or an air drop, nearby that the bot has not searched yet.</summary>
public sealed class NearChestBoxDicChk_AI : BotTask
{
    public float FovAngle = 180;
    public float Radius = 20;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        foreach (BattleBuilding building in ObjManager.Instance.GetBuildingOnList())
        {
            if (building is not ChestBox || bot.charData.AI_SearchedPointInsIdDic.ContainsKey(building.getBuildingPvpId())
                || MyMath.withinSight(building.trans.Position, bot.trans.Position, bot.trans.Forward, Radius, FovAngle) <= 0)
                continue;
            bot.charData.AFC_Pos = building.trans.Position;
            if (GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale)
                bot.charData.AI_SearchedPointInsIdDic[building.getBuildingPvpId()] = true;
            return TaskResult.Success;
        }
        return TaskResult.Failure;
    }

    protected override void OnTaskReset() { }
}
