namespace LastCamp.Game.Actions.Framework;

/// <summary>Calls back after so many logic frames, unless it is disposed of before.</summary>
public sealed class LinKer_TimeOutToAcion : Linker
{
    Action? callBack;
    int due;

    public LinKer_TimeOutToAcion initData(int frames, Action callBack)
    {
        this.callBack = callBack;
        due = ObjManager.CurrRenderFrameId + frames;
        return this;
    }

    public override bool doLink()
    {
        if (ObjManager.CurrRenderFrameId < due)
            return false;
        callBack?.Invoke();
        return true;
    }

    protected override void Unlink() => callBack = null;
}
