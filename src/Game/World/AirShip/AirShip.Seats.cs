namespace LastCamp.Game.World;

public sealed partial class AirShip
{
    public int MaxSeat = 100;

    /// <summary>Who is aboard, and where.</summary>
    public readonly OrderedDictionary<int, int> playerSeats = [];

    public readonly List<int> freeSeatList = [];
    public int maxFreeSeatIndex;

    /// <summary>A seat that nobody has; -1 when the ship is full.</summary>
    public int TakeFreeSeatId()
    {
        if (freeSeatList.Count > 0)
        {
            int seat = freeSeatList[^1];
            freeSeatList.RemoveAt(freeSeatList.Count - 1);
            return seat;
        }
        return maxFreeSeatIndex < MaxSeat ? ++maxFreeSeatIndex : -1;
    }

    public int GetPlayerSeat(int pvpId) => playerSeats.GetValueOrDefault(pvpId, -1);

    public void BoradPlayer(int pvpId, int seatId)
    {
        if (!playerSeats.TryAdd(pvpId, seatId))
        {
            DebugLog.LogError("Already on the air ship:", pvpId);
            return;
        }
        TakeSeat(seatId);
        if (ObjManager.Instance.GetCharacterByPvpId(pvpId) is { } player)
        {
            player.nodeTrans.SetParent(Node);
            player.nodeTrans.LocalPosition = default;
            player.GetMovePart().SetRotation(moveDirection, true);
            player.ChangeState(GameEnum.CharState.Char_AirShip, null, false);
        }
        if (BattleData.Instance.GetPlayerByPvpId(pvpId) is { } info)
            info.CreatedFrameId = ObjManager.CurrRenderFrameId;
    }

    public void RemovePlayer(int pvpId)
    {
        if (!playerSeats.Remove(pvpId, out int seat))
        {
            DebugLog.LogError("Not on the air ship:", pvpId);
            return;
        }
        ReleaseSeat(seat);
        int camp = 0;
        if (ObjManager.Instance.GetCharacterByPvpId(pvpId) is { } player)
        {
            camp = player.charData.camp;
            player.nodeTrans.SetParent(null);
            player.ChangeState(GameEnum.CharState.Char_Idle, null, false);
            bool follows = player.Info is { FollowParachut: true, IsLeader: false } && ObjManager.Instance.HasAliveTeammate(pvpId, camp);
            player.ActAnyway(follows ? GameEnum.ActionLabel.ParachutingFollow : GameEnum.ActionLabel.Parachuting);
        }
        EventCenter.sendForLua(SystemEvent.ON_AIR_SHIP_PLAYER_REMOVED, pvpId, camp);
    }

    public void RemoveAllPlayers()
    {
        List<int> aboard = ListPool<int>.Get();
        aboard.AddRange(playerSeats.Keys);
        foreach (int pvpId in aboard)
            SyncServerGameFrame.Instance?.addAirShipRemovePlayer(pvpId);
        ListPool<int>.Release(aboard);
    }

    public void TakeSeat(int seatId)
    {
        if (seatId > MaxSeat)
        {
            DebugLog.LogError($"The air ship has no seat {seatId}, only {MaxSeat}");
            return;
        }
        if (seatId <= maxFreeSeatIndex)
        {
            freeSeatList.Remove(seatId);
            return;
        }
        for (int seat = maxFreeSeatIndex + 1; seat < seatId; seat++)
            freeSeatList.Add(seat);
        maxFreeSeatIndex = seatId;
    }

    public void ReleaseSeat(int seatId)
    {
        // Whoever found the ship full stands in it without a seat.
        if (seatId >= 1)
            freeSeatList.Add(seatId);
    }

    void DetachPassengers()
    {
        foreach (int pvpId in playerSeats.Keys)
        {
            if (ObjManager.Instance.GetCharacterByPvpId(pvpId) is { } player && player.nodeTrans.Parent == Node)
                player.nodeTrans.SetParent(null);
        }
        playerSeats.Clear();
    }
}
