namespace LastCamp.Game.FrameSync;

/// <summary>
/// Writes a whole battle down as it stands between two logic frames. Two peers of one battle have the same;
/// <see cref="RecordDiff"/> names the first thing in which they differ.
/// </summary>
public static partial class SyncSnapshot
{
    public static SyncSnapshotInfo Take()
    {
        RandomSeed seed = RandomSeed.inst;
        BattleData data = BattleData.Instance;
        var battle = new SyncSnapshotInfo
        {
            LastMarkDataFrame = ObjManager.CurrRenderFrameId,
            BeginSeed = seed.getBeginSeed(),
            BattleScenesSeed = seed.GetSeedIndex(GameEnum.RandomType.BattleScenes),
            ShockSeed = seed.GetSeedIndex(GameEnum.RandomType.Shock),
            EffectSeed = seed.GetSeedIndex(GameEnum.RandomType.Effect),
            SoundSeed = seed.GetSeedIndex(GameEnum.RandomType.Sound),
            ServerBattleScenesSeed = seed.GetSeedIndex(GameEnum.RandomType.ServerBattleScenes),
            AISeed = seed.GetSeedIndex(GameEnum.RandomType.AI),
            RavlenSeed = seed.GetSeedIndex(GameEnum.RandomType.Ravlen),
            AirDropSeed = seed.GetSeedIndex(GameEnum.RandomType.AirDrop),
            PoisonCircleSeed = seed.GetSeedIndex(GameEnum.RandomType.PoisonCircle),
            AirDropIndex = AirDropManager.Instance?.currentAirIndex ?? 0,
            AirDropBeginFrame = AirDropManager.Instance?.BeginFrameID ?? 0,
            Round = Of(BattleManager.Instance?.BattleScene?.logic as BattleLogicBase),
            Logic = new RePlayLogicDataInfo(),
            Airship = Of(ParachutingManager.Instance?.Ship),
            CharDataInfo = new SyncCharDataInfo(),
            WeaponDataInfo = new SyncWeaponDataInfo(),
            ItemDataInfo = new SyncItemDataInfo(),
            BuildingDataInfo = new SyncBuildingDataInfo(),
        };
        (BattleManager.Instance?.BattleScene?.logic as BattleLogicBase)?.Save(battle.Logic);
        foreach (PlayerBattleInfo player in data.players.Values)
        {
            if (player.Status is not (PlayerBattleStatus.Exiting or PlayerBattleStatus.Exited))
                player.Save(Added(battle.PlayerBattleInfos));
        }
        foreach (CampBattleInfo camp in data.camps.Values)
            camp.Save(Added(battle.CampInfos));
        foreach (TeamBattleInfo team in data.teams.Values)
            team.Save(Added(battle.TeamInfos));
        if (PoisonCircleManager.Instance is { } zones)
        {
            foreach (PoisonCircle zone in zones.circles.Values)
                Save(zone, Added(battle.PoisonCircles));
        }
        TakeObjects(battle);
        return battle;
    }

    static void TakeObjects(SyncSnapshotInfo battle)
    {
        ObjManager objects = ObjManager.Instance;
        foreach (Player player in objects.GetCharOnList())
        {
            if (player.GetCurStateID() != GameEnum.CharState.Char_Dead)
                player.Save(Added(battle.CharDataInfo.Players));
        }
        foreach (Weapon weapon in objects.GetWeaponOnList())
        {
            if (IsThere(weapon))
                Save(weapon, Added(battle.WeaponDataInfo.Weapons));
        }
        foreach (Item item in objects.GetItemOnList())
        {
            if (IsThere(item))
                Save(item, Added(battle.ItemDataInfo.Items));
        }
        foreach (BattleBuilding building in objects.GetBuildingOnList())
        {
            if (IsThere(building))
                Save(building, Added(battle.BuildingDataInfo.Builds));
        }
        battle.ItemDataInfo.Total = battle.ItemDataInfo.Items.Count;
        battle.BuildingDataInfo.Total = battle.BuildingDataInfo.Builds.Count;
    }

    static bool IsThere(ObjBase thing) => !thing.isDead && !thing.isRecycleState;

    static T Added<T>(RepeatedField<T> records) where T : new()
    {
        var record = new T();
        records.Add(record);
        return record;
    }
}
