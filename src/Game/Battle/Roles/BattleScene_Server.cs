namespace LastCamp.Game.Battle;

/// <summary>The battle server's part: it decides everything and keeps the records for its reports.</summary>
public sealed class BattleScene_Server : BattleSceneBase
{
    protected override IBattleLogic? Fallback => new BattleLogicModleTest();

    protected override IBattleLogic? LogicFor(GameEnum.BattleModeType mode) => mode switch
    {
        GameEnum.BattleModeType.TeamMode => new BattleLogic_TeamMode(),
        GameEnum.BattleModeType.SpecialTraining => new BattleLogic_SpecialTraining(),
        GameEnum.BattleModeType.BattleRoyale => new BattleLogic_BattleRoyale(),
        _ => null,
    };

    public override void Init()
    {
        DebugLog.Log("BattleScene", BattleData.Instance.ModeID, GameSettings.Instance.modeType);
        base.Init();
    }

    public override void Destroy()
    {
        GameSceneClear();
        ReleaseLogic();
    }
}
