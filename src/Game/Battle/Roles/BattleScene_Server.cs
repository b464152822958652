namespace LastCamp.Game.Battle;

/// <summary>The battle server's part: it decides everything and keeps the records for its reports.</summary>
public sealed class BattleScene_Server : BattleSceneBase
{
    protected override IBattleLogic? Fallback => new BattleLogicModleTest();

    public override void Init()
    {
        base.Init();
    }

    public override void Destroy()
    {
        GameSceneClear();
        ReleaseLogic();
    }
}
