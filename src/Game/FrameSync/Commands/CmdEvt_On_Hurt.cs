namespace LastCamp.Game.FrameSync;

/// <summary>The character was hit hard enough to react; raised and heard on each peer by itself.</summary>
public sealed class CmdEvt_On_Hurt() : CmdEvt<CmdEvt_On_Hurt>(default)
{
    public override BattleCmdMsg? creatCmd() => null;
}
