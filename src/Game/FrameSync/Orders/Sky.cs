namespace LastCamp.Game.FrameSync;

readonly record struct AirShipCreate(MilliV3 Start, MilliV3 End, Milli Speed);
readonly record struct AirShipPlayerBoard(int Player, int Seat);
readonly record struct AirShipRemovePlayer(int Player);
readonly record struct AirShipDestroy;
readonly record struct AirDropInit;

public partial class SyncServerGameFrame
{
    public void addCreateAirShip(V3 startPos, V3 endPos, float speed) => Give(new AirShipCreate(startPos, endPos, speed));
    public void addAirShipPlayerBorad(int pvpId, int seatId) => Give(new AirShipPlayerBoard(pvpId, seatId));
    public void addAirShipRemovePlayer(int pvpId) => Give(new AirShipRemovePlayer(pvpId));
    public void addAirShipDestroy() => Give(new AirShipDestroy());
    public void AddAirDropBoxComeIn() => Give(new AirDropInit());
}

static partial class SyncCmd
{
    /// <summary>The air ship and the planes that drop crates.</summary>
    static Deed[] Sky() =>
    [
        On((AirShipCreate o) => EventCenter.sendForNative<V3, V3, float>(SystemEvent.CMD_AIR_SHIP_CREATE, o.Start, o.End, o.Speed), static _ => "The air ship comes"),
        On((AirShipPlayerBoard o) => EventCenter.sendForNative(SystemEvent.CMD_AIR_SHIP_PLAYER_BOARD, o.Player, o.Seat)),
        On((AirShipRemovePlayer o) => EventCenter.sendForNative(SystemEvent.CMD_SHIP_PLAYER_REMOVED, o.Player)),
        On((AirShipDestroy _) => EventCenter.sendForNative(SystemEvent.CMD_SHIP_DESTROY), static _ => "The air ship is gone"),
        On((AirDropInit _) => AirDropManager.Instance?.BeginAirDrop()),
    ];
}
