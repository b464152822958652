namespace LastCamp.Game.FrameSync;

// The way back: a client makes the battle anew from what the server has written down, and runs on from there.
static partial class SyncSnapshot
{
    const int RandomNumbers = 10_000;

    /// <summary>Sends the battle as it stands to somebody who has missed too much of it; false when it doesn't fit into a message.</summary>
    public static bool sendToClient(NetworkConnection conn)
    {
        SyncSnapshotInfo battle = Take();
        int size = battle.CalculateSize();
        if (size > Transporter.BUFFER_SIZE - 2 * Transporter.HEADER_SIZE)
        {
            DebugLog.LogError("A battle is too large to be sent as a whole:", size);
            return false;
        }
        DebugLog.Log("Sending the battle as it stands to link", conn.connectionId, battle.LastMarkDataFrame, size);
        ServerMgr.Instance?.SendToClient(conn, battle);
        return true;
    }

    /// <summary>Throws away what is here, and takes the battle over. The next frame is the one after it was written down.</summary>
    public static void ReceivedBigExitSnapshotInfo(SyncSnapshotInfo battle)
    {
        DebugLog.Log("The battle as it stands has arrived, of frame", battle.LastMarkDataFrame, ObjManager.CurrRenderFrameId);
        // The link lets in whoever has the same version, but two that were built from a changed source have that, too.
        if (!InnerState.IsUnderstood(battle.Inner))
        {
            GiveUp("The battle server has other rules than this program.", LinkEnd.OtherVersion);
            return;
        }
        try
        {
            ObjManager.Instance.RecycleAll(true);
            RandomSeed.inst.Init(battle.BeginSeed, RandomNumbers);
            SyncGameFrame.Instance?.Resume(battle.LastMarkDataFrame + 1);
            CreatAllFrame(battle);
        }
        catch (Exception e)
        {
            GiveUp($"The battle that the server has sent makes no sense. {e}", LinkEnd.Nonsense);
            return;
        }
        EventCenter.sendForNativeLua(SystemEvent.ON_SYNC_SNAP_SHOT_CREATE_ALL_FRAME);
    }

    /// <summary>Nothing runs on with half a battle.</summary>
    static void GiveUp(string why, LinkEnd reason)
    {
        DebugLog.LogError(why);
        SyncClientGameFrame.Instance?.StopFrame();
        ClientMgr.Instance?.StopClient();
        EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_SERVER_DISCONNECT, 1, (int)reason);
    }

    /// <summary>Makes everything that a snapshot names. What others refer to comes first: boxes, what lies in them, guns, and who holds them.</summary>
    public static void CreatAllFrame(SyncSnapshotInfo battle)
    {
        BattleData data = BattleData.Instance;
        new RePlayLogicData { Record = battle.Logic }.ApplyData();
        new RePlayRoundData { Record = battle.Round }.ApplyData();
        ApplyAirDrop(battle);
        foreach (RePlayPlayerBattleDataInfo record in battle.PlayerBattleInfos)
        {
            if (data.GetPlayer(record.UID) is { } player)
                new RePlayPlayerBattleData { Record = record }.ApplyData(player);
        }
        foreach (TeamBattleInfo team in data.teams.Values)
            team.SortPlayerScore();
        foreach (CampBattleInfo camp in data.camps.Values)
            camp.SortPlayerScore();
        MakeThings(battle);
        List<(Player Player, RePlayCharDataInfo Record)> players = MakePlayers([.. battle.CharDataInfo.Players, .. battle.Fallen]);
        foreach (RePlayFlyingDataInfo record in battle.Flying)
            RePlayFlyingData.Make(record);

        PoisonCircleManager.Instance?.DestroyAllCircle();
        foreach (RePlayPoisonCircleDataInfo record in battle.PoisonCircles)
            new RePlayPoisonCircleData { Record = record }.ApplyData();
        foreach (RePlayCampDataInfo record in battle.CampInfos)
            new RePlayCampData { Record = record }.ApplyData();
        foreach (RePlayTeamDataInfo record in battle.TeamInfos)
            new RePlayTeamData { Record = record }.ApplyData();
        new RePlayAirShipData { Record = battle.Airship }.ApplyData();

        // Whatever was made has moved something, or drawn a number.
        foreach ((Player player, RePlayCharDataInfo record) in players)
            player.Settle(record);
        foreach ((Player player, _) in players)
            player.GetSkillPart().Reconnect();
        foreach (PlayerBattleInfo player in data.players.Values)
            ObjManager.Instance.PrepareData(player.PvpId);
        // Much of what was made has come to rest at once; what moves is known only now.
        ObjManager.Instance.EndPass();
        var things = new SharedThings();
        foreach (RePlayLinkDataInfo record in battle.Links)
            new RePlayLinkData { Record = record }.Tie(things);
        InnerState.Load(battle.Inner, things);
        foreach ((int stream, Func<SyncSnapshotInfo, int> read, _) in Streams)
        {
            if (read(battle) >= 0)
                RandomSeed.inst.SetSeedIndex(stream, read(battle));
        }
    }

    static void ApplyAirDrop(SyncSnapshotInfo battle)
    {
        if (AirDropManager.Instance is not { } drops)
            return;
        if (battle.AirDropBeginFrame > 0)
        {
            if (!drops.isStart())
                drops.BeginAirDrop();
            drops.BeginFrameID = battle.AirDropBeginFrame;
        }
        drops.currentAirIndex = battle.AirDropIndex;
    }

    static void MakeThings(SyncSnapshotInfo battle)
    {
        ObjManager objects = ObjManager.Instance;
        foreach (RePlayBuildingDataInfo record in battle.BuildingDataInfo.Builds)
        {
            if (objects.CreateBuilding(record.BuildingId, record.BuildingPvpId) is not { } building)
                continue;
            new RePlayBuildingData { Record = record }.SetData(building);
            building.checkInView();
        }
        foreach (RePlayItemDataInfo record in battle.ItemDataInfo.Items)
        {
            if (objects.CreatItemById(record.ItemId, null, record.ItemPvpId) is not { } item)
            {
                DebugLog.LogError("There is no item", record.ItemId);
                continue;
            }
            new RePlayItemData { Record = record }.SetData(item);
            item.checkInView();
        }
        foreach (RePlayWeaponDataInfo record in battle.WeaponDataInfo.Weapons)
        {
            if (objects.CreatWeaponById(record.ItemId, null, record.ItemPvpId) is { } weapon)
                new RePlayWeaponData { Record = record }.SetData(weapon);
        }
    }

    static List<(Player, RePlayCharDataInfo)> MakePlayers(IEnumerable<RePlayCharDataInfo> records)
    {
        List<(Player, RePlayCharDataInfo)> made = [];
        foreach (RePlayCharDataInfo record in records)
        {
            if (BattleData.Instance.GetPlayerByPvpId(record.PvpId) is null || SyncCmd.Spawn(record.PvpId, record.Camp, Kept.Read(record.CharPos), record.RotateY, Math.Max(record.Seed, 0)) is not { } player)
            {
                DebugLog.LogError("A fighter of the snapshot has no player:", record.PvpId);
                continue;
            }
            player.GetRavlenPart().InitPlayerRavlenSkill();
            EventCenter.sendForNativeLua(SystemEvent.CHARACTER_ON_CREATE, record.PvpId);
            new RePlayCharData { Record = record }.SetData(player.charData);
            player.RefreshOutline();
            made.Add((player, record));
        }
        // Who has fallen watches his side.
        if (CameraManager.Instance is { target: null } view && made.Find(static p => p.Item1.charData.camp == GameSceneManager.Instance!.MyCamp) is { Item1: { } mate })
            view.FocusPlayer(mate);
        return made;
    }
}
