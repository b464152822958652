namespace LastCamp.Game.Battle;

/// <summary>Before the battle begins, and after its rules were given back.</summary>
public sealed class BattleRoyaleNoneState(StateMachine<BattleLogic_BattleRoyale> machine) : BattleRoyaleStateBase(machine, BattlePhase.None)
{
    public override void OnEnter(object? param) => DebugLog.Log("Last Camp: not begun yet");
    public override void Update() { }
}
