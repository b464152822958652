namespace LastCamp.Game.FrameSync;

/// <summary>The aim button.</summary>
public sealed class CmdEvt_Aimming() : CmdEvt<CmdEvt_Aimming>(SynCmdType.Aimming, predicted: true)
{
    public bool isDown;
    public int clientFrame;

    public override bool Do_CmdEvent()
    {
        CharData data = character!.charData;
        if (data.isBeginNoCtrl)
            return false;
        data.Btn_Aim = isDown;
        return !data.hideAimBtn;
    }

    protected override void Encode(BattleCmdMsg m)
    {
        m.Value1 = Flag(isDown);
        m.Value3 = clientFrame;
    }
}
