namespace LastCamp.ContentBuilder;

sealed partial class TableChecks
{
    void Guns()
    {
        foreach (ExcelData.GunWpItem gun in ExcelData.GunWp.Values)
        {
            if (gun.WeaponDmgRange.Length != gun.WeaponDamage.Length + 1)
                Error("GunWp", gun.Id, $"{gun.WeaponDamage.Length} damages need {gun.WeaponDamage.Length + 1} ranges, not {gun.WeaponDmgRange.Length}");
            if (gun.WeaponDmgRange.Zip(gun.WeaponDmgRange.Skip(1)).Any(r => r.First >= r.Second))
                Error("GunWp", gun.Id, "the ranges must rise");
            if (gun.WeaponMagazine.Length != 2)
                Error("GunWp", gun.Id, "WeaponMagazine holds the magazine and the reserve");
            if (gun.Id % 1000 == 0 && ExcelData.WeaponSlot.Find(gun.Id) is null)
                Error("GunWp", gun.Id, "WeaponSlot has no row for this gun");
            if (gun.WeaponType != gun.Id / 100000)
                Error("GunWp", gun.Id, $"the id belongs to the class {gun.Id / 100000}, not {gun.WeaponType}");
        }

        HashSet<int> fitting =
        [
            .. ExcelData.WeaponSlot.Values.SelectMany(g => (int[])[.. g.Muzzle, .. g.Optic, .. g.Stock, .. g.Underbarrel, .. g.Ammunition]),
            .. ExcelData.BrWeaponSlot.Values.SelectMany(g => (int[])[.. g.Muzzle, .. g.Optic, .. g.Stock, .. g.Ammunition, .. g.Specialparts]),
        ];
        foreach (ExcelData.SlotPropertiesItem slot in ExcelData.SlotProperties.Values)
        {
            if (!fitting.Contains(slot.Id))
                Error("SlotProperties", slot.Id, "it fits no gun: name it in WeaponSlot (team rounds) and BrWeaponSlot (battle royale)");
            if (slot.SlotType != slot.Id / 10000)
                Error("SlotProperties", slot.Id, $"the id belongs to the kind {slot.Id / 10000}, not {slot.SlotType}");
            if (slot.SlotType == (int)GameEnum.ItemType.Scope && SlotHelper.GetSlotUniqueType(slot.Id) == GameEnum.GunSlotType.Null)
                Error("SlotProperties", slot.Id, "no class of scopes has this id, which says how one aims through it: see SlotHelper");
        }
    }

    void Loot()
    {
        foreach (ExcelData.BattleItemRefreshItem row in ExcelData.BattleItemRefresh.Values)
        {
            if (row.TypeID != row.ItemID / 10000)
                Error("BattleItemRefresh", row.ItemID, $"the id belongs to the class {row.ItemID / 10000}, not {row.TypeID}");
            foreach (int weight in (ReadOnlySpan<int>)[row.NormalItemWeight, row.HeightItemWeight, row.AirDropWeight, row.BoxItemWeight1, row.BoxItemWeight2, row.BoxItemWeight3, row.BoxItemWeight4])
            {
                if (weight is < 0 or 10000)
                    Error("BattleItemRefresh", row.ItemID, weight < 0 ? "a weight can't be negative" : "the weight 10000 would always win");
            }
        }

        // Loot draws again when it finds the gun of the air drop: a list of that gun alone would never end.
        ExcelHelper lists = ExcelHelper.instance;
        foreach ((string name, List<ItemIWeight> list, bool guns) in (ReadOnlySpan<(string, List<ItemIWeight>, bool)>)
        [
            (nameof(lists.NormalItemWeight), lists.NormalItemWeight, false),
            (nameof(lists.HeightItemWeight), lists.HeightItemWeight, false),
            (nameof(lists.BoxItemWeight1), lists.BoxItemWeight1, false),
            (nameof(lists.BoxItemWeight2), lists.BoxItemWeight2, false),
            (nameof(lists.BoxItemWeight3), lists.BoxItemWeight3, false),
            (nameof(lists.BoxItemWeight4), lists.BoxItemWeight4, false),
            (nameof(lists.AirDropWeapon_Weight), lists.AirDropWeapon_Weight, true),
            (nameof(lists.AirDropMissile_Weight), lists.AirDropMissile_Weight, false),
            (nameof(lists.AirDropSlot_Weight), lists.AirDropSlot_Weight, false),
            (nameof(lists.AirDropBag_Weight), lists.AirDropBag_Weight, false),
            (nameof(lists.AirDropOther_Weight), lists.AirDropOther_Weight, false),
        ])
        {
            if (!list.Exists(e => e.weight > 0 && (guns || !e.isGun)))
                bench.Error(new Place("tables/BattleItemRefresh.csv", 1), $"{name} has nothing to draw{(guns ? "" : " but guns")}");
        }

        foreach (ExcelData.AirWeaponItem weapon in ExcelData.AirWeapon.Values)
        {
            if (weapon.IsUse && weapon.Id != weapon.WeaponLink)
                Error("AirWeapon", weapon.Id, "the id must be that of the gun: it is created by it");
        }
        if (lists.airDropWeaponList.Count == 0)
            bench.Error(new Place("tables/AirWeapon.csv", 1), "one gun at least must be in use");
    }

    void Runs()
    {
        foreach (string table in (ReadOnlySpan<string>)["Fall_Rescue", "ResurrectionTime", "Download"])
        {
            List<TableRow> rows = tables[table];
            for (int i = 0; i < rows.Count; i++)
            {
                if (!rows[i].Key.Equals(i + 1))
                {
                    bench.Error(rows[i].At, $"the keys must run 1, 2, 3 without gaps; here {i + 1} is expected");
                    break;
                }
            }
        }
        if (ExcelData.Download.Count < 10)
            bench.Error(new Place("tables/Download.csv", 1), "the game asks for packages 1 to 10");
    }

    void Zones()
    {
        foreach (ExcelData.MapItem map in ExcelData.Map.Values)
        {
            ZoneStages("BattleRoyale", ExcelData.BattleRoyale.Values.Where(z => z.SceneID == map.Id).Select(z => (z.Id, z.CircleRadius, z.FindPointRadius)));
            ZoneStages("SpecialTraining", ExcelData.SpecialTraining.Values.Where(z => z.SceneID == map.Id).Select(z => (z.Id, z.CircleRadius, z.FindPointRadius)));
            if (map.Radius < map.CourseRadius)
                Error("Map", map.Id, "Radius must be at least CourseRadius: the air ship's course lies inside");
        }

        foreach (ExcelData.HotZoneItem zone in ExcelData.HotZone.Values)
        {
            if (!ExcelData.AIJumpZone.Values.Any(place => place.SceneID == zone.SceneID && place.Name == zone.Name && Holds(zone, place.SignId)))
                Error("HotZone", zone.Id, $"{zone.Name} isn't there in AIJumpZone: bots, and the names on the map, would miss the best loot");
        }

        int open = ExcelHelper.instance.AllCharacterList.Count;
        foreach (ExcelData.MatchItem mode in ExcelData.Match.Values)
        {
            if (mode.MaxCount > open)
                Error("Match", mode.ModeId, $"a team of {mode.MaxCount} needs as many open characters; there are {open}");
        }
    }

    static bool Holds(ExcelData.HotZoneItem zone, float[] place) =>
        MathHelper.HorizontalDistance(new V3(zone.SignId[0], 0, zone.SignId[2]), new V3(place[0], 0, place[2])) < zone.AreaRadius;

    void ZoneStages(string table, IEnumerable<(int Id, int Radius, int Next)> stages)
    {
        (int Id, int Radius, int Next)[] all = [.. stages];
        if (all.Length == 1)
            Error(table, all[0].Id, "a zone needs two stages at least");
        for (int i = 1; i < all.Length; i++)
        {
            if (all[i].Radius >= all[i - 1].Radius)
                Error(table, all[i].Id, "the radius must fall from stage to stage");
            if (all[i].Next <= 0)
                Error(table, all[i].Id, "FindPointRadius must be above 0 from the second stage on");
        }
    }
}
