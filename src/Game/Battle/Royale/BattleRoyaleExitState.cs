namespace LastCamp.Game.Battle;

/// <summary>The battle is over; whoever still stands in its world can be hurt again.</summary>
public sealed class BattleRoyaleExitState(StateMachine<BattleLogic_BattleRoyale> machine) : BattleRoyaleStateBase(machine, BattlePhase.Exited)
{
    public override void OnEnter(object? param)
    {
        Settings.noDamage = false;
        DebugLog.Log("Last Camp: the battle is left");
    }

    public override void Update() { }
}
