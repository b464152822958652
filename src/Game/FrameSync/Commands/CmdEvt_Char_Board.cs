namespace LastCamp.Game.FrameSync;

/// <summary>The character has stepped on a jump board, a buff board or a portal. Only the values of its kind travel.</summary>
public sealed class CmdEvt_Char_Board() : CmdEvt<CmdEvt_Char_Board>(SynCmdType.SyncSpringJump, predicted: true)
{
    public GameEnum.BoardType boardType;
    public float UpPower;
    public float SidePower;
    public V3 direction;

    /// <summary>The buff, or the portal's number.</summary>
    public int BuffId;

    public int InstanceId;

    internal void SetSpring(float upPower)
    {
        boardType = GameEnum.BoardType.Spring;
        UpPower = upPower;
    }

    internal void SetSide(float upPower, float sidePower, V3 direction)
    {
        boardType = GameEnum.BoardType.Side;
        UpPower = upPower;
        SidePower = sidePower;
        this.direction = direction;
    }

    internal void SetBuff(int buffId)
    {
        boardType = GameEnum.BoardType.Buff;
        BuffId = buffId;
    }

    internal void SetPortal(int id, int instanceId)
    {
        boardType = GameEnum.BoardType.Portal;
        BuffId = id;
        InstanceId = instanceId;
    }

    protected override void Encode(BattleCmdMsg m)
    {
        m.SerValue1 = (int)boardType;
        switch (boardType)
        {
            case GameEnum.BoardType.Spring:
                m.Value1 = Milli(UpPower);
                break;
            case GameEnum.BoardType.Side:
                m.Value1 = Milli(UpPower);
                m.Value2 = Milli(SidePower);
                m.Value3 = Milli(direction.X);
                m.Value4 = Milli(direction.Y);
                m.Value5 = Milli(direction.Z);
                break;
            case GameEnum.BoardType.Buff:
                m.Value1 = BuffId;
                break;
            case GameEnum.BoardType.Portal:
                m.Value1 = BuffId;
                m.Value2 = InstanceId;
                break;
        }
    }
}
