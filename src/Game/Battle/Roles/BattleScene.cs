namespace LastCamp.Game.Battle;

/// <summary>A battle on a scene that a developer opened directly.</summary>
[AutoRegistLua]
public sealed class BattleScene : BattleSceneBase
{
    public bool isDebugModel;

    protected override IBattleLogic? LogicFor(GameEnum.BattleModeType mode) => mode switch
    {
        GameEnum.BattleModeType.TestMode => new BattleLogicTest(),
        GameEnum.BattleModeType.TeamMode or GameEnum.BattleModeType.TrainingMode => new BattleLogicTraining(),
        GameEnum.BattleModeType.BattleRoyale => new BattleLogic_BattleRoyale(),
        _ => null,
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
        DebugLog.Log("BattleScene", GameSettings.Instance.modeType);
        logic = ChooseLogic();
        logic?.Init();
    }

    public override void Start()
    {
        base.Start();
        EventCenter.eventDispatcher.addListener<int>(SystemEvent.BATTLELOGIC_ON_END, OnBattleEnd);
    }

    public override void Stop()
    {
        base.Stop();
        LeavePlayer();
        EventCenter.eventDispatcher.removeListener<int>(SystemEvent.BATTLELOGIC_ON_END, OnBattleEnd);
    }

    public void OnBattleEnd(int frameId) => BattleManager.Instance?.StopBattle();
}
