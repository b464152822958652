namespace LastCamp.Game.Tests.Players;

/// <summary>A battle that is being fought, without rules.</summary>
sealed class OngoingBattle : BattleSceneBase
{
    OngoingBattle() => logic = new BattleLogicModleTest();

    protected override IBattleLogic? LogicFor(GameEnum.BattleModeType mode) => null;

    public static void On(Node boot) => boot.Add<BattleManager>().BattleScene = new OngoingBattle();
}
