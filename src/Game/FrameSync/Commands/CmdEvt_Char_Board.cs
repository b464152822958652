namespace LastCamp.Game.FrameSync;

/// <summary>The character has stepped on a jump board, a buff board or a portal. Only the values of its kind travel.</summary>
public sealed class CmdEvt_Char_Board() : CmdEvt<CmdEvt_Char_Board>(SynCmdType.SyncSpringJump, CharEvent.Char_Board, predicted: true)
{
    public GameEnum.BoardType boardType;
    public float UpPower;
    public float SidePower;
    public V3 direction;

    /// <summary>The buff, or the portal's number.</summary>
    public int BuffId;

    public int InstanceId;

    internal CmdEvt_Char_Board SetSpring(float upPower)
    {
        boardType = GameEnum.BoardType.Spring;
        UpPower = upPower;
        return this;
    }

    internal CmdEvt_Char_Board SetSide(float upPower, float sidePower, V3 direction)
    {
        boardType = GameEnum.BoardType.Side;
        UpPower = upPower;
        SidePower = sidePower;
        this.direction = direction;
        return this;
    }

    internal CmdEvt_Char_Board SetBuff(int buffId)
    {
        boardType = GameEnum.BoardType.Buff;
        BuffId = buffId;
        return this;
    }

    internal CmdEvt_Char_Board SetPortal(int id, int instanceId)
    {
        boardType = GameEnum.BoardType.Portal;
        BuffId = id;
        InstanceId = instanceId;
        return this;
    }

    /// <summary>Boards throw whoever steps on them, whatever he was doing. But nobody gets up by that, or leaves before the round begins.</summary>
    internal override bool Settle(BattleCmdMsg m)
    {
        if (character!.charData.isBeginNoCtrl || character.IsDeadState() || character.GetCurStateID() == GameEnum.CharState.Char_NearDeath)
            return false;
        if (m.SerValue1 != (int)GameEnum.BoardType.Portal && !IsDone(m.ClientFirstIdx))
            character.ChangeState(GameEnum.CharState.Char_Idle, null, false);
        return true;
    }

    internal override bool IsHonest(BattleCmdMsg m, int sender) => Footholds.HasBoard(m, default, float.PositiveInfinity);

    protected override void Fields(ref CmdValues v)
    {
        int type = (int)boardType;
        v.Go(6);
        v.Next(ref type);
        v.Go(0);
        boardType = (GameEnum.BoardType)type;
        if (boardType is GameEnum.BoardType.Spring or GameEnum.BoardType.Side)
            v.Next(ref UpPower);
        if (boardType == GameEnum.BoardType.Side)
        {
            v.Next(ref SidePower);
            v.Next(ref direction);
        }
        if (boardType is GameEnum.BoardType.Buff or GameEnum.BoardType.Portal)
            v.Next(ref BuffId);
        if (boardType == GameEnum.BoardType.Portal)
            v.Next(ref InstanceId);
    }
}

public sealed partial class CmdPart
{
    public void On_Char_SpringBoard(float upPower) => Raise(Open<CmdEvt_Char_Board>()?.SetSpring(upPower));
    public void Do_Char_SpringBoard(int clientFirstIdx, float upPower) => Apply(Open<CmdEvt_Char_Board>()?.SetSpring(upPower), clientFirstIdx);

    public void On_Char_SideBoard(float upPower, float sidePower, V3 dir) => Raise(Open<CmdEvt_Char_Board>()?.SetSide(upPower, sidePower, dir));
    public void Do_Char_SideBoard(int clientFirstIdx, float upPower, float sidePower, V3 dir) => Apply(Open<CmdEvt_Char_Board>()?.SetSide(upPower, sidePower, dir), clientFirstIdx);

    public void On_Char_BuffBoard(int buffId) => Raise(Open<CmdEvt_Char_Board>()?.SetBuff(buffId));
    public void Do_Char_BuffBoard(int clientFirstIdx, int buffId) => Apply(Open<CmdEvt_Char_Board>()?.SetBuff(buffId), clientFirstIdx);

    public void On_Char_Portal(int id, int instanceId) => Raise(Open<CmdEvt_Char_Board>()?.SetPortal(id, instanceId));
    public void Do_Char_Portal(int clientFirstIdx, int id, int instanceId) => Apply(Open<CmdEvt_Char_Board>()?.SetPortal(id, instanceId), clientFirstIdx);
}
