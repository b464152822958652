namespace LastCamp.Game.FrameSync;

/// <summary>The aim button.</summary>
public sealed class CmdEvt_Aimming() : CmdEvt<CmdEvt_Aimming>(SynCmdType.Aimming, CharEvent.On_Aimming, predicted: true)
{
    public bool isDown;
    public int clientFrame;

    internal CmdEvt_Aimming Set(bool isDown, int clientFrame)
    {
        this.isDown = isDown;
        this.clientFrame = clientFrame;
        return this;
    }

    public override bool Do_CmdEvent()
    {
        CharData data = character!.charData;
        if (data.isBeginNoCtrl)
            return false;
        data.Btn_Aim = isDown;
        return !data.hideAimBtn;
    }

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref isDown);
        v.Go(2);
        v.Next(ref clientFrame);
    }
}

public sealed partial class CmdPart
{
    public void On_Aimming(int isDown) => Raise(Input<CmdEvt_Aimming>()?.Set(isDown == 1, ObjManager.CurrRenderFrameId));
    public void Do_Aimming(int clientFirstIdx, int isDown, int clientFrame) => Apply(Open<CmdEvt_Aimming>()?.Set(isDown == 1, clientFrame), clientFirstIdx);
}
