namespace LastCamp.Game.FrameSync;

/// <summary>A key that the own client applies before the server answers.</summary>
public sealed class CmdEvt_KeyStateClientFirst() : CmdEvt_KeyState(SynCmdType.KeyStateClientFirst, predicted: true);
