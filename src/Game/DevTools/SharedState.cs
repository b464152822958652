namespace LastCamp.Game.DevTools;

/// <summary>Everything that the peers of a battle should agree about in a logic frame, each thing as a record by its kind and number.</summary>
static class SharedState
{
    // What is only seen or heard, and what only the server draws, may differ.
    static ReadOnlySpan<int> SharedStreams => [GameEnum.RandomType.BattleScenes, GameEnum.RandomType.Ravlen, GameEnum.RandomType.AirDrop, GameEnum.RandomType.PoisonCircle];

    public static Dictionary<(string What, int Id), IMessage> Write()
    {
        var all = new Dictionary<(string What, int Id), IMessage> { [("phase", 0)] = new RePlayLogicDataInfo { Phase = (int)BattleManager.Instance!.BattlePhase } };
        ObjManager objects = ObjManager.Instance;
        BattleData data = BattleData.Instance;
        foreach (Player player in objects.GetCharOnList())
            all[("player", player.charData.PvpId)] = Of(player);
        foreach (Weapon weapon in objects.GetWeaponOnList())
            all[("weapon", weapon.getItemPvpId())] = Of(weapon);
        // What has no number belongs to a gun or to a skill.
        foreach (Item item in objects.GetItemOnList().Where(static i => i.getItemPvpId() != 0))
            all[("item", item.getItemPvpId())] = Of(item);
        foreach (BattleBuilding building in objects.GetBuildingOnList())
            all[("building", building.getBuildingPvpId())] = Of(building);
        foreach (CampBattleInfo camp in data.camps.Values)
            all[("camp", camp.Camp)] = new RePlayCampDataInfo { KillTimes = camp.KillTimes };
        foreach (PlayerBattleInfo info in data.players.Values)
            all[("score", info.PvpId)] = Of(info);
        for (int i = 0; i < PoisonCircleManager.Instance?.circles.Count; i++)
        {
            PoisonCircle zone = PoisonCircleManager.Instance.circles.GetAt(i).Value;
            all[("zone", zone.ID)] = Of(zone);
        }
        foreach (int stream in SharedStreams)
            all[("stream", stream)] = new BattleCmdMsg { Value1 = RandomSeed.inst.GetSeedIndex(stream) };
        return all;
    }

    static RePlayCharDataInfo Of(Player player)
    {
        var copy = new RePlayCharData();
        copy.initData(player.charData, player);
        RePlayCharDataInfo record = copy.Record;
        // Marks are there for those who see them.
        for (int i = record.BuffdataList.Count - 1; i >= 0; i--)
        {
            if (ExcelData.Buff.Find(record.BuffdataList[i].BuffDataId)?.Type1 == (int)GameEnum.BuffPropType.DeBuffPersp)
                record.BuffdataList.RemoveAt(i);
        }
        // What a bot has in mind is known only to the server.
        record.AFCPos = null;
        record.MovePartData = new RePlayMovePartDataInfo();
        player.GetMovePart().Save(record.MovePartData);
        record.CurState = player.GetCurStateID();
        record.CameraCtrlPos = At(player.cameraCtrl.Node);
        Q look = player.cameraCtrl.Node.LocalRotation;
        record.CameraCtrlLocalRotate = new ReQuaternion { X = look.X, Y = look.Y, Z = look.Z, W = look.W };
        record.UseActivePos = player.weaponSystem.UseActivePos;
        record.BagPartData = new RePlayBagPartDataInfo();
        foreach (Item? item in player.GetBagPart().itemBag)
            record.BagPartData.ItemBag.Add(item?.getItemPvpId() ?? 0);
        return record;
    }

    static RePlayWeaponDataInfo Of(Weapon weapon)
    {
        var gun = weapon as Gun;
        return new RePlayWeaponDataInfo
        {
            ItemId = weapon.getItemId(),
            CurrentMagzine = gun?.gunD.CurrentMagzine ?? 0,
            CurrentBackMagzine = gun?.gunD.CurrentBackMagzine ?? 0,
            IsOnGround = weapon.itemData.isOnGround,
            LocalPos = Lying(weapon),
        };
    }

    static RePlayItemDataInfo Of(Item item) => new()
    {
        ItemId = item.getItemId(),
        Count = item.getItemCount(),
        IsOnGround = item.itemData.isOnGround,
        LocalPos = Lying(item),
    };

    static RePlayBuildingDataInfo Of(BattleBuilding building) => new()
    {
        LocalPos = At(building.nodeTrans),
        IsOpen = building.buildingData.isOpen,
        IsCanOpen = building.buildingData.isCanOpen,
    };

    static RePlayPlayerBattleDataInfo Of(PlayerBattleInfo info)
    {
        var score = new RePlayPlayerBattleDataInfo();
        info.Save(score);
        // Only the server counts it down.
        score.ReviveTime = 0;
        // Those who left come last, also behind people whom a client knows before they enter.
        if (info.Status == PlayerBattleStatus.Exited)
            score.ScoreOrder = score.ScoreTeamOrder = score.ScoreCampOrder = 0;
        return score;
    }

    static RePlayPoisonCircleDataInfo Of(PoisonCircle zone) => new()
    {
        Status = (int)zone.Status,
        Index = zone.CurrentIndex,
        OutterCenterX = Bits(zone.OutterCenter.X),
        OutterCenterZ = Bits(zone.OutterCenter.Z),
        OutterRadius = Bits(zone.OutterRadius),
        InnerCenterX = Bits(zone.InnerCenter.X),
        InnerRadius = Bits(zone.InnerRadius),
    };

    /// <summary>Where a thing lies; none for one that is carried, because the server promises it to somebody a frame before he has it.</summary>
    static ReVector3? Lying(Item item) => item.hasOwner() && !item.itemData.isOnGround ? null : At(item.nodeTrans);

    static ReVector3 At(Node node) => Kept.Write(node.Position, null);
    static int Bits(float value) => BitConverter.SingleToInt32Bits(value);
}
