namespace LastCamp.Game.FrameSync;

/// <summary>A copy of the air ship's flight, with who is aboard; or of a sky without one.</summary>
public sealed class RePlayAirShipData : Kept<RePlayAirShipDataInfo>
{
    static AirShip? Ship => ParachutingManager.Instance?.Ship;

    public void initData()
    {
        if (Ship is not { } ship)
            return;
        ship.Save(Record);
        Record.Exist = true;
        Record.MaxSeatIndex = ship.MaxSeat;
        (Record.StartPositionX, Record.StartPositionY, Record.StartPositionZ) = Kept.Thousandths(ship.StartPosition);
        (Record.EndPositionX, Record.EndPositionY, Record.EndPositionZ) = Kept.Thousandths(ship.EndPosition);
        (Record.Start, Record.End, Record.Pace, Record.Flown) = (Kept.Write(ship.StartPosition, null), Kept.Write(ship.EndPosition, null), ship.Speed, ship.MovedTime);
        foreach ((int pvpId, int seat) in ship.playerSeats)
            Record.Players[pvpId] = seat;
    }

    public void ApplyData()
    {
        if (ParachutingManager.Instance is not { } sky)
            return;
        sky.DestroyAirShip();
        if (!Record.Exist)
            return;
        sky.CreateAirShip(Kept.Read(Record.Start), Kept.Read(Record.End), Record.Pace);
        sky.Ship!.FlyOn(Record.Flown);
        foreach ((int pvpId, int seat) in Record.Players)
            sky.PlayerBoard(pvpId, seat);
    }
}
