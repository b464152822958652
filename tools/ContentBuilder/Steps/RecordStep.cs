namespace LastCamp.ContentBuilder;

/// <summary>
/// Merges authored records with the bases they start from, and reads each once as the game will. A file whose name begins with "_"
/// only serves as a base.
/// </summary>
sealed class RecordStep : ContentStep
{
    static (string Folder, Type Type)[] Kinds =>
    [
        ("assets/Data/GunData/", typeof(WeaponGun_Serializable)),
        ("assets/Data/MeleeData/", typeof(WeaponMelee_Serializable)),
        ("assets/Data/HitData/", typeof(HitBox_Serializable)),
        ("assets/Data/BeatenData/", typeof(BeatenBox_Serializable)),
        ("assets/AI/", typeof(BotTree)),
        ("resources/Quality/", typeof(GameQualitySettings)),
    ];

    /// <summary>Whether the folder of a file tells its class.</summary>
    internal static bool Knows(string file) => Kinds.Any(k => file.StartsWith(k.Folder, StringComparison.Ordinal));

    internal override IEnumerable<string> Units(SourceTree tree) =>
        Kinds.SelectMany(k => tree.Below(k.Folder, ".json")).Where(f => !Path.GetFileName(f).StartsWith('_'));

    internal override void Build(string unit, Workbench bench)
    {
        Type type = Kinds.First(k => unit.StartsWith(k.Folder, StringComparison.Ordinal)).Type;
        if (bench.Json(unit) is not { } own)
            return;
        if (own.Members is null)
        {
            bench.Error(new Place(unit, own.Line), "a record is an object");
            return;
        }

        SourceValue merged = SourceMerge.Resolve(own, name => bench.Beside(unit, name));
        merged = GunRecoil.Expand(Named(merged, type, Path.GetFileNameWithoutExtension(unit)), bench);
        var record = (Record)Activator.CreateInstance(type)!;
        new ValueCompiler(null).Fill(record, merged);
        record.OnLoaded();
        if (record is WeaponGun_Serializable gun)
            new GunChecks(bench, unit).Run(gun);
        bench.Asset(unit, ".json", SourceWriter.Write(merged), type.Name);
    }

    /// <summary>The game looks records up by a name of their own, which is that of the file unless the author says otherwise.</summary>
    static SourceValue Named(SourceValue record, Type type, string name)
    {
        string key = type.GetField("actionName") is null ? "Name" : "actionName";
        if (type.GetField(key) is null || record[key] is not null)
            return record;
        return new SourceValue(new List<KeyValuePair<string, SourceValue>>(record.Members!) { new(key, new SourceValue(name, record.File, record.Line)) }, record.File, record.Line);
    }
}
