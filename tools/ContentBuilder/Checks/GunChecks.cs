namespace LastCamp.ContentBuilder;

/// <summary>What the record of a gun and the table rows of its guns must agree on.</summary>
sealed class GunChecks(Workbench bench, string file)
{
    // Bullets advance in steps of one logic frame; the frame that reaches the range is never tested.
    const float LogicFrame = 0.06666f;

    internal void Run(WeaponGun_Serializable record)
    {
        var at = new Place(file, 1);
        if (record.recoilList.Length == 0)
            bench.Error(at, "the gun has no recoil");
        if (record.FireType == GameEnum.FireType.SEMI && record.Weapon_GunType is not (GameEnum.Weapon_GunType.SR or GameEnum.Weapon_GunType.ShotGun))
            bench.Error(at, "only sniper rifles and shotguns fire SEMI; BURST with one bullet does the same for others");

        foreach (TableRow gun in Rows("GunWp", "GunData", record.Name))
        {
            Range(record, gun);
            if (record.FireType != GameEnum.FireType.BURST)
                Switches(gun);
        }
    }

    void Range(WeaponGun_Serializable record, TableRow gun)
    {
        int range = Column<int[]>("GunWp", gun, "WeaponDmgRange").LastOrDefault();
        float step = record.BulletSpeed * LogicFrame, frames = MathF.Max(1, MathF.Round((range - 1) / step));
        int sound = (int)MathF.Ceiling(frames * step) + 1;
        if (Math.Abs(range - sound) > 1)
            bench.Error(gun.At, $"a bullet of this speed ends at {sound}, so the last range can't be {range}");
    }

    void Switches(TableRow gun)
    {
        foreach (TableRow fits in Rows("BrWeaponSlot", "Id", gun.Key))
        {
            foreach (int slot in new[] { "Muzzle", "Optic", "Stock", "Ammunition", "Specialparts" }.SelectMany(c => Column<int[]>("BrWeaponSlot", fits, c)))
            {
                if (Rows("SlotProperties", "Id", slot).Any(s => Column<bool>("SlotProperties", s, "SwitchAuto")))
                    bench.Error(fits.At, $"{slot} switches between burst and automatic fire: only guns that fire BURST take it");
            }
        }
    }

    IEnumerable<TableRow> Rows(string table, string column, object value) =>
        new TableReader(bench).Read(table).Where(row => Column<object>(table, row, column).Equals(value));

    static T Column<T>(string table, TableRow row, string column) => (T)row.Values[TableSchema.Of(table).FindIndex(c => c.Name == column)];
}
