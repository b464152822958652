namespace LastCamp.Game.FrameSync;

/// <summary>
/// Writes a whole battle down as it stands between two logic frames. Two peers of one battle have the same;
/// <see cref="RecordDiff"/> names the first thing in which they differ. Who comes when too much has happened to run it all begins there.
/// </summary>
[AutoRegistLua]
public static partial class SyncSnapshot
{
    /// <summary>In the order of the record's fields.</summary>
    static (int Stream, Func<SyncSnapshotInfo, int> Read, Action<SyncSnapshotInfo, int> Write)[] Streams =>
    [
        (GameEnum.RandomType.BattleScenes, static i => i.BattleScenesSeed, static (i, at) => i.BattleScenesSeed = at),
        (GameEnum.RandomType.Shock, static i => i.ShockSeed, static (i, at) => i.ShockSeed = at),
        (GameEnum.RandomType.Effect, static i => i.EffectSeed, static (i, at) => i.EffectSeed = at),
        (GameEnum.RandomType.Sound, static i => i.SoundSeed, static (i, at) => i.SoundSeed = at),
        (GameEnum.RandomType.ServerBattleScenes, static i => i.ServerBattleScenesSeed, static (i, at) => i.ServerBattleScenesSeed = at),
        (GameEnum.RandomType.AI, static i => i.AISeed, static (i, at) => i.AISeed = at),
        (GameEnum.RandomType.Ravlen, static i => i.RavlenSeed, static (i, at) => i.RavlenSeed = at),
        (GameEnum.RandomType.AirDrop, static i => i.AirDropSeed, static (i, at) => i.AirDropSeed = at),
        (GameEnum.RandomType.PoisonCircle, static i => i.PoisonCircleSeed, static (i, at) => i.PoisonCircleSeed = at),
        (GameEnum.RandomType.Shop, static i => i.ShopSeed, static (i, at) => i.ShopSeed = at),
    ];

    static BattleLogicBase? Logic => BattleManager.Instance?.BattleScene?.logic as BattleLogicBase;

    public static SyncSnapshotInfo Take()
    {
        BattleData data = BattleData.Instance;
        ObjManager objects = ObjManager.Instance;
        var battle = new SyncSnapshotInfo
        {
            LastMarkDataFrame = ObjManager.CurrRenderFrameId - 1,
            BeginSeed = RandomSeed.inst.getBeginSeed(),
            AirDropIndex = AirDropManager.Instance?.currentAirIndex ?? 0,
            AirDropBeginFrame = AirDropManager.Instance?.BeginFrameID ?? 0,
            Round = Copy<RePlayRoundData, RePlayRoundDataInfo>(static copy => copy.initData(Logic?.CurrentRound)),
            Logic = Copy<RePlayLogicData, RePlayLogicDataInfo>(static copy => copy.initData(Logic)),
            Airship = Copy<RePlayAirShipData, RePlayAirShipDataInfo>(static copy => copy.initData()),
            CharDataInfo = new SyncCharDataInfo(),
            WeaponDataInfo = new SyncWeaponDataInfo(),
            ItemDataInfo = new SyncItemDataInfo(),
            BuildingDataInfo = new SyncBuildingDataInfo(),
        };
        foreach ((int stream, _, Action<SyncSnapshotInfo, int> write) in Streams)
            write(battle, RandomSeed.inst.GetSeedIndex(stream));
        foreach (PlayerBattleInfo player in data.players.Values)
        {
            if (player.Status is not (PlayerBattleStatus.Exiting or PlayerBattleStatus.Exited))
                battle.PlayerBattleInfos.Add(Copy<RePlayPlayerBattleData, RePlayPlayerBattleDataInfo>(copy => copy.initData(player)));
        }
        foreach (CampBattleInfo camp in data.camps.Values)
            battle.CampInfos.Add(Copy<RePlayCampData, RePlayCampDataInfo>(copy => copy.initData(camp)));
        foreach (TeamBattleInfo team in data.teams.Values)
            battle.TeamInfos.Add(Copy<RePlayTeamData, RePlayTeamDataInfo>(copy => copy.initData(team)));
        for (int i = 0; PoisonCircleManager.Instance is { } zones && i < zones.circles.Count; i++)
        {
            PoisonCircle zone = zones.circles.GetAt(i).Value;
            battle.PoisonCircles.Add(Copy<RePlayPoisonCircleData, RePlayPoisonCircleDataInfo>(copy => copy.initData(zone)));
        }

        foreach (Player player in objects.GetCharOnList().Where(static p => !p.isRecycleState))
        {
            RepeatedField<RePlayCharDataInfo> all = player.GetCurStateID() == GameEnum.CharState.Char_Dead ? battle.Fallen : battle.CharDataInfo.Players;
            all.Add(Copy<RePlayCharData, RePlayCharDataInfo>(copy => copy.initData(player.charData, player)));
        }
        foreach (ObjBase flying in SharedThings.Flying)
            battle.Flying.Add(Copy<RePlayFlyingData, RePlayFlyingDataInfo>(copy => copy.initData(flying)));
        foreach (Weapon weapon in objects.GetWeaponOnList().Where(IsThere))
            battle.WeaponDataInfo.Weapons.Add(Copy<RePlayWeaponData, RePlayWeaponDataInfo>(copy => copy.initData(weapon)));
        // What has no number belongs to a gun or to a skill, which brings it along.
        foreach (Item item in objects.GetItemOnList().Where(static item => IsThere(item) && item.getItemPvpId() != 0))
            battle.ItemDataInfo.Items.Add(Copy<RePlayItemData, RePlayItemDataInfo>(copy => copy.initData(item)));
        foreach (BattleBuilding building in objects.GetBuildingOnList().Where(IsThere))
            battle.BuildingDataInfo.Builds.Add(Copy<RePlayBuildingData, RePlayBuildingDataInfo>(copy => copy.initData(building)));
        var things = new SharedThings();
        foreach (ILinkJudgePart driver in InnerState.Lists.SelectMany(static list => list.OfType<ILinkJudgePart>()))
        {
            foreach (ISharedLinker linker in driver.GetLinkJudgePart().Linkers.OfType<ISharedLinker>())
                battle.Links.Add(Copy<RePlayLinkData, RePlayLinkDataInfo>(copy => copy.initData(driver, linker, things)));
        }
        battle.ItemDataInfo.Total = battle.ItemDataInfo.Items.Count;
        battle.BuildingDataInfo.Total = battle.BuildingDataInfo.Builds.Count;
        battle.Inner = InnerState.Save(things);
        return battle;
    }

    static bool IsThere(ObjBase thing) => !thing.isDead && !thing.isRecycleState;

    static TRecord Copy<TCopy, TRecord>(Action<TCopy> fill) where TCopy : Kept<TRecord>, new() where TRecord : class, IMessage<TRecord>, new()
    {
        var copy = new TCopy();
        fill(copy);
        return copy.Record;
    }
}
