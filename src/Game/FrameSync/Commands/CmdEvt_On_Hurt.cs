namespace LastCamp.Game.FrameSync;

/// <summary>The character was hit hard enough to react; raised and heard on each peer by itself.</summary>
public sealed class CmdEvt_On_Hurt() : CmdEvt<CmdEvt_On_Hurt>((SynCmdType)(-1), CharEvent.On_Hurt)
{
    public override BattleCmdMsg? creatCmd() => null;

    internal override bool IsHonest(BattleCmdMsg m, int sender) => false;
}

public sealed partial class CmdPart
{
    /// <summary>Lets the character's state react to a hit at once; this never travels.</summary>
    public void Do_On_Hurt() => Apply(Open<CmdEvt_On_Hurt>());
}
