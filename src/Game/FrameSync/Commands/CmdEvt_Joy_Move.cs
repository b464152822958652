namespace LastCamp.Game.FrameSync;

/// <summary>The stick, or a bot's path, asks for a move in a direction or to a point.</summary>
public sealed class CmdEvt_Joy_Move() : CmdEvt<CmdEvt_Joy_Move>(SynCmdType.Move, CharEvent.OnJoy_Move, predicted: true, merged: true)
{
    public V3 pos;
    public bool isDash;
    public bool isPointMove;
    public float JoyAngle;
    public bool resetMoveByList;

    internal CmdEvt_Joy_Move Set(V3 pos, bool isDash, bool isPointMove, float joyAngle, bool resetMoveByList)
    {
        this.pos = pos;
        this.isDash = isDash;
        this.isPointMove = isPointMove;
        JoyAngle = joyAngle;
        this.resetMoveByList = resetMoveByList;
        return this;
    }

    public override bool Do_CmdEvent()
    {
        Player player = character!;
        CharData data = player.charData;
        if (isPointMove)
        {
            data.targetPos = pos;
            V3 way = pos - player.trans.Position;
            way.Y = 0;
            data.dirPos = SimMath.Normalize(way);
        }
        else
        {
            data.dirPos = pos;
        }
        data.isDashing = isDash;
        data.JoyAngle = JoyAngle;
        if (data.ctrlType != GameEnum.CtrlType.AiCtrl && !isPointMove && data.targetPos != default)
        {
            data.targetPos = default;
            data.targetPosList.Clear();
        }
        return true;
    }

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref pos);
        v.Next(ref isDash);
        v.Next(ref isPointMove);
        v.Next(ref JoyAngle);
        v.Go(9);
        v.Next(ref resetMoveByList);
    }
}

public sealed partial class CmdPart
{
    public void On_Joy_Move(V3 pos, bool isDash, bool isPointMove, float JoyAngle, bool resetMoveByList) => Raise(Input<CmdEvt_Joy_Move>()?.Set(pos, isDash, isPointMove, JoyAngle, resetMoveByList));
    public void Do_Joy_Move(int clientFirstIdx, V3 pos, bool isDash, bool isPointMove, float JoyAngle, bool resetMoveByList) => Apply(Open<CmdEvt_Joy_Move>()?.Set(pos, isDash, isPointMove, JoyAngle, resetMoveByList), clientFirstIdx);
}
