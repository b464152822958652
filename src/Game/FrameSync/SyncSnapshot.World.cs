namespace LastCamp.Game.FrameSync;

// What the records hold in another way than the battle does.
static partial class SyncSnapshot
{
    static RePlayRoundDataInfo Of(BattleLogicBase? logic)
    {
        var to = new RePlayRoundDataInfo();
        foreach (CampBattleInfo camp in BattleData.Instance.camps.Values)
            to.Scores[camp.Camp] = camp.KillTimes;
        if (logic?.CurrentRound is not { } round)
            return to;
        RoundOptions rules = round.Options;
        to.Exist = true;
        to.Status = (int)round.Status;
        to.RestTime = MathHelper.FloatToInt(round.Status switch
        {
            RoundStatus.Readying => round.ReadyTimeRest,
            RoundStatus.Started or RoundStatus.Overtime => round.TotalRoundTime - round.PassedTime,
            RoundStatus.Stopped => round.ExitTimeRest,
            _ => 0,
        });
        to.MaxExtraCount = rules.MaxExtraCount;
        to.ExtraTime = MathHelper.FloatToInt(rules.ExtraTime);
        to.VictoryType = (int)rules.VictoryType;
        to.VictoryParams = rules.VictoryParams;
        to.ResurrectTime = MathHelper.FloatToInt(rules.ResurrectionTime);
        to.InvicibleTime = MathHelper.FloatToInt(rules.InvincibleTime);
        to.ReadyTime = MathHelper.FloatToInt(rules.ReadyTime);
        to.VictoryCamp = round.VictoryCampId;
        to.OpenDeadReplay = rules.OpenDeadReplay;
        to.OpenLastDeadReplay = rules.OpenLastDeadReplay;
        return to;
    }

    static RePlayAirShipDataInfo Of(AirShip? ship)
    {
        var to = new RePlayAirShipDataInfo();
        if (ship is null)
            return to;
        to.Exist = true;
        ship.Save(to);
        to.MaxSeatIndex = ship.MaxSeat;
        (to.StartPositionX, to.StartPositionY, to.StartPositionZ) = Thousandths(ship.StartPosition);
        (to.EndPositionX, to.EndPositionY, to.EndPositionZ) = Thousandths(ship.EndPosition);
        foreach ((int pvpId, int seat) in ship.playerSeats)
            to.Players[pvpId] = seat;
        return to;
    }

    static void Save(PoisonCircle zone, RePlayPoisonCircleDataInfo to)
    {
        zone.Save(to);
        to.SceneID = BattleData.Instance.SceneID;
        to.Index = zone.CurrentIndex;
        (to.OutterCenterX, to.OutterCenterY, to.OutterCenterZ) = Thousandths(zone.OutterCenter);
        (to.InnerCenterX, to.InnerCenterY, to.InnerCenterZ) = Thousandths(zone.InnerCenter);
        (to.ShrinkStartX, to.ShrinkStartY, to.ShrinkStartZ) = Thousandths(zone.ShrinkStartCenter);
        foreach (SafeArea area in zone.safeAreas)
        {
            (int x, int y, int z) = Thousandths(area.center);
            to.SafeAreas.Add(new ReplaySafeAreaInfo { CenterX = x, CenterY = y, CenterZ = z, Radius = MathHelper.FloatToInt(area.radius) });
        }
    }

    static void Save(Weapon weapon, RePlayWeaponDataInfo to)
    {
        to.ItemId = weapon.getItemId();
        to.ItemPvpId = weapon.getItemPvpId();
        (to.LocalPos, to.RotateY) = Place(weapon);
        to.IsOnGround = weapon.itemData.isOnGround;
        if (weapon is not Gun gun)
            return;
        to.CurrentMagzine = gun.gunD.CurrentMagzine;
        to.CurrentBackMagzine = gun.gunD.CurrentBackMagzine;
        if (gun.SlotSystem is not { } fitted)
            return;
        if (GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale)
            to.EquipSlotPvpIdList.Add(fitted.getEquipSlotPvpIdList());
        to.EquipSlotIdList.Add(fitted.getEquipSlotList());
    }

    static void Save(Item item, RePlayItemDataInfo to)
    {
        to.ItemId = item.getItemId();
        to.ItemPvpId = item.getItemPvpId();
        (to.LocalPos, to.RotateY) = Place(item);
        to.Count = item.getItemCount();
        to.IsOnGround = item.itemData.isOnGround;
        to.OwnerBoxPvpId = item.ownerBox?.getPvpId() ?? 0;
    }

    static void Save(BattleBuilding building, RePlayBuildingDataInfo to)
    {
        to.BuildingId = building.BattleBoxId;
        to.BuildingPvpId = building.getBuildingPvpId();
        (to.LocalPos, to.RotateY) = Place(building);
        to.IsOpen = building.buildingData.isOpen;
        to.IsCanOpen = building.buildingData.isCanOpen;
    }

    static (ReVector3 At, float Yaw) Place(ObjBase thing) => (Kept.Write(thing.nodeTrans.Position, null), SimMath.ReadEuler(thing.nodeTrans.Rotation).Y);

    static (int X, int Y, int Z) Thousandths(V3 v)
    {
        MathHelper.VectorFToVectorI(v, out int x, out int y, out int z);
        return (x, y, z);
    }
}
