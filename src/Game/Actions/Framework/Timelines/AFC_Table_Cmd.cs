namespace LastCamp.Game.Actions.Framework;

/// <summary>A command that keeps nothing between its calls, so that its row in the table says all there is to it.</summary>
sealed class AFC_Table_Cmd(Action<AFC_Base_Cmd>? run, Action<AFC_Base_Cmd, int>? each, Action<AFC_Base_Cmd>? undo) : AFC_Base_Cmd
{
    public override void execute() => run?.Invoke(this);
    public override void Update(int curFrame) => each?.Invoke(this, curFrame);
    public override void onSwitchCmd() => undo?.Invoke(this);
}
