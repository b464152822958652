namespace LastCamp.Game.FrameSync;

/// <summary>A key that the own client applies before the server answers.</summary>
public sealed class CmdEvt_KeyStateClientFirst() : CmdEvt_KeyState(SynCmdType.KeyStateClientFirst, predicted: true)
{
    /// <summary>The server's verdict. There is none yet where the key was pressed.</summary>
    const int Refused = 1;

    /// <summary>It has happened already where it was raised. But nobody throws a hook that he hasn't got.</summary>
    internal override bool Settle(BattleCmdMsg m)
    {
        if ((m.Value1, m.Value2) is not (GameEnum.KeyInput.Grappling, 0))
            return true;
        if (Decides)
            m.SerValue1 = character!.HasHook ? 0 : Refused;
        if (m.SerValue1 != Refused)
            return true;
        // On his device the skill that throws it may be ready a little sooner.
        if (Decides)
            Refusals.Correct(character!, "hook", "he has none");
        character!.LoseHook();
        return false;
    }
}

public sealed partial class CmdPart
{
    public void On_KeyStateClientFirst(int keyType, int value1, int value2) => Raise(Input<CmdEvt_KeyStateClientFirst>()?.Set(keyType, value1, value2));
    public void Do_KeyStateClientFirst(int clientFirstIdx, int keyType, int value1, int value2) => Apply(Open<CmdEvt_KeyStateClientFirst>()?.Set(keyType, value1, value2), clientFirstIdx);
}
