namespace LastCamp.Game.FrameSync;

public partial class SyncServerGameFrame
{
    public void addCreateAirShip(V3 startPos, V3 endPos, float speed)
    {
        BattleCmdMsg m = New(SynCmdType.AirShipCreate);
        var values = new CmdValues(m, reads: false);
        SyncCmd.CourseFields(ref values, ref startPos, ref endPos, ref speed);
        Give(m);
    }

    public void addAirShipPlayerBorad(int pvpId, int seatId) => Give(SynCmdType.AirShipPlayerBoard, pvpId, seatId);
    public void addAirShipRemovePlayer(int pvpId) => Give(SynCmdType.AirShipRemovePlayer, pvpId);
    public void addAirShipDestroy() => Give(SynCmdType.AirShipDestroy);
    public void AddAirDropBoxComeIn() => Give(SynCmdType.AirDropInit);
}

static partial class SyncCmd
{
    /// <summary>The air ship and the planes that drop crates.</summary>
    static bool Sky(BattleCmdMsg m)
    {
        switch (m.CmdType)
        {
            case SynCmdType.AirShipCreate:
                V3 start = default, end = default;
                float speed = 0;
                var values = new CmdValues(m, reads: true);
                CourseFields(ref values, ref start, ref end, ref speed);
                EventCenter.sendForNative(SystemEvent.CMD_AIR_SHIP_CREATE, start, end, speed);
                return true;
            case SynCmdType.AirShipPlayerBoard:
                EventCenter.sendForNative(SystemEvent.CMD_AIR_SHIP_PLAYER_BOARD, m.Value1, m.Value2);
                return true;
            case SynCmdType.AirShipRemovePlayer:
                EventCenter.sendForNative(SystemEvent.CMD_SHIP_PLAYER_REMOVED, m.Value1);
                return true;
            case SynCmdType.AirShipDestroy:
                EventCenter.sendForNative(SystemEvent.CMD_SHIP_DESTROY);
                return true;
            case SynCmdType.AirDropInit:
                AirDropManager.Instance?.BeginAirDrop();
                return true;
            default:
                return false;
        }
    }

    internal static void CourseFields(ref CmdValues v, ref V3 start, ref V3 end, ref float speed)
    {
        v.Nearest(ref start);
        v.Nearest(ref end);
        v.Nearest(ref speed);
    }
}
