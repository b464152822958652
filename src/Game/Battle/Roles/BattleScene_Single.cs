namespace LastCamp.Game.Battle;

/// <summary>A battle on this device alone, and a recorded one. It ends by itself when the rules say so.</summary>
public class BattleScene_Single : BattleSceneBase
{
    readonly Subscriptions heard = new();

    protected override IBattleLogic? Fallback => new BattleLogicTraining();

    protected override IBattleLogic? LogicFor(GameEnum.BattleModeType mode) => mode switch
    {
        GameEnum.BattleModeType.TestMode => new BattleLogicTest(),
        GameEnum.BattleModeType.TrainingMode => new BattleLogicTraining(),
        GameEnum.BattleModeType.TeachMode => new BattleLogic_Teach(),
        _ => base.LogicFor(mode),
    };

    public override void Start()
    {
        base.Start();
        heard.Add<int>(SystemEvent.BATTLELOGIC_ON_END, OnBattleEnd);
    }

    public override void Stop()
    {
        base.Stop();
        LeavePlayer();
        heard.End();
    }

    public void OnBattleEnd(int frameId) => BattleManager.Instance?.StopBattle();
}
