namespace LastCamp.Game.Battle;

/// <summary>A battle on a scene that a developer opened directly, with the mode that the settings name.</summary>
[AutoRegistLua]
public sealed class BattleScene : BattleScene_Single
{
    public bool isDebugModel;

    protected override IBattleLogic? LogicFor(GameEnum.BattleModeType mode) => mode switch
    {
        GameEnum.BattleModeType.TeamMode => new BattleLogicTraining(),
        GameEnum.BattleModeType.SpecialTraining or GameEnum.BattleModeType.TeachMode => null,
        _ => base.LogicFor(mode),
    };

    public override void Init()
    {
        PrepareMap();
        BattleData data = BattleData.Instance;
        data.ModeID = GameSettings.Instance.MatchModeId;
        foreach (ExcelData.MapItem map in ExcelData.Map.Values)
        {
            if (MapLoader.GetSceneName(map.Path) != Scenes.Current.Name)
                continue;
            data.SceneID = map.Id;
            break;
        }
        DebugLog.Log("The battle's rules:", GameSettings.Instance.modeType);
        logic = ChooseLogic();
        logic?.Init();
    }
}
