namespace LastCamp.Game.FrameSync;

/// <summary>The stick, or a bot's path, asks for a move in a direction or to a point.</summary>
public sealed class CmdEvt_Joy_Move() : CmdEvt<CmdEvt_Joy_Move>(SynCmdType.Move, predicted: true, merged: true)
{
    public V3 pos;
    public bool isDash;
    public bool isPointMove;
    public float JoyAngle;
    public bool resetMoveByList;

    internal void Set(V3 pos, bool isDash, bool isPointMove, float joyAngle, bool resetMoveByList)
    {
        this.pos = pos;
        this.isDash = isDash;
        this.isPointMove = isPointMove;
        JoyAngle = joyAngle;
        this.resetMoveByList = resetMoveByList;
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

    protected override void Encode(BattleCmdMsg m)
    {
        m.Value1 = Milli(pos.X);
        m.Value2 = Milli(pos.Y);
        m.Value3 = Milli(pos.Z);
        m.Value4 = Flag(isDash);
        m.Value5 = Flag(isPointMove);
        m.Value6 = Milli(JoyAngle);
        m.SerValue4 = Flag(resetMoveByList);
    }
}
