namespace LastCamp.Game.FrameSync;

/// <summary>The stick asks for a move in a direction, or a bot for one to a point. A way with corners is one command for each, in one list.</summary>
public sealed class CmdEvt_Joy_Move() : CmdEvt<CmdEvt_Joy_Move>(SynCmdType.Move, CharEvent.OnJoy_Move, predicted: true, merged: true)
{
    /// <summary>Squared; two keys at once point into the corner of a square. Nobody gets faster by it.</summary>
    const float LongestKeys = 2.01f;

    public V3 pos;
    public bool isDash;
    public bool isPointMove;
    public float JoyAngle;

    /// <summary>The first point of a way.</summary>
    public bool resetMoveByList;

    /// <summary>More points of the same way follow at once.</summary>
    public bool goesOn;

    internal CmdEvt_Joy_Move Set(V3 pos, bool isDash, bool isPointMove, float joyAngle, bool resetMoveByList, bool goesOn = false)
    {
        this.pos = pos;
        this.isDash = isDash;
        this.isPointMove = isPointMove;
        JoyAngle = joyAngle;
        this.resetMoveByList = resetMoveByList;
        this.goesOn = goesOn;
        return this;
    }

    internal override bool IsHonest(BattleCmdMsg m, int sender) => m.Value5 == 1 || SimMath.LengthSquared(new V3(m.Value1, m.Value2, m.Value3) / 1000) <= LongestKeys;

    public override bool Do_CmdEvent()
    {
        Player player = character!;
        CharData data = player.charData;
        // What a bot has filed just before it was stopped comes afterwards, and nobody would tell it to let go again.
        if (data is { Is_AI: true, isBeginNoCtrl: true })
            return false;
        if (!isPointMove || resetMoveByList)
        {
            data.targetPos = default;
            data.targetPosList.Clear();
        }
        if (isPointMove)
            data.targetPosList.Add(pos);
        if (goesOn)
            return false;
        data.isDashing = isDash;
        data.JoyAngle = JoyAngle;
        data.dirPos = pos;
        if (isPointMove)
        {
            data.targetPos = data.targetPosList[0];
            V3 way = data.targetPos - player.trans.Position;
            data.dirPos = SimMath.Normalize(way with { Y = 0 });
            data.JoyAngle = player.GetJoyControllerAngle(player.cameraCtrl.Node.Forward, way);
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
        v.Next(ref goesOn);
    }
}

public sealed partial class CmdPart
{
    /// <summary>One corner of a way.</summary>
    public void On_Joy_Way(V3 corner, bool isDash, bool isFirst, bool isLast) => Raise(Input<CmdEvt_Joy_Move>()?.Set(corner, isDash, true, 0, isFirst, !isLast));

    public void On_Joy_Move(V3 pos, bool isDash, bool isPointMove, float JoyAngle, bool resetMoveByList) => Raise(Input<CmdEvt_Joy_Move>()?.Set(pos, isDash, isPointMove, JoyAngle, resetMoveByList));
    public void Do_Joy_Move(int clientFirstIdx, V3 pos, bool isDash, bool isPointMove, float JoyAngle, bool resetMoveByList) => Apply(Open<CmdEvt_Joy_Move>()?.Set(pos, isDash, isPointMove, JoyAngle, resetMoveByList), clientFirstIdx);
}
