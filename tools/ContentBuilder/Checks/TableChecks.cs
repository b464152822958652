namespace LastCamp.ContentBuilder;

/// <summary>
/// Everything an author can get wrong in the tables that the game would only show in a battle. The rows are read back through the
/// game's own tables.
/// </summary>
sealed partial class TableChecks(Dictionary<string, List<TableRow>> tables, Workbench bench)
{
    readonly Dictionary<(string Table, object Key), Place> places =
        tables.SelectMany(t => t.Value.Select(r => (Key: (t.Key, r.Key), r.At))).GroupBy(r => r.Key).ToDictionary(g => g.Key, g => g.First().At);

    internal void Run()
    {
        Links();
        Downloads();
        FixedIds();
        Companions();
        Guns();
        Loot();
        Runs();
        Zones();
        Buffs();
        SkillsAndTheirObjects();

        foreach (ExcelData.RewardExchangeItem row in ExcelData.RewardExchange.Values)
        {
            if (row.Code.Length > 0)
                Error("RewardExchange", row.Id, "a code written here reaches every player's machine: it belongs to the lobby server alone");
        }
    }

    void Links()
    {
        foreach ((string table, string column, string target) in TableLinks.All)
        {
            int at = TableSchema.Of(table).FindIndex(c => c.Name == column);
            foreach (TableRow row in tables[table])
            {
                foreach (object value in row.Values[at] is Array many ? many : new[] { row.Values[at] })
                {
                    if (value is not (0 or ""))
                        Link(target, value, row.At, column);
                }
            }
        }

        // Timelines name these by id.
        foreach (string table in (ReadOnlySpan<string>)["Effect", "GameSound", "SpecialObj"])
            tables[table].ForEach(row => bench.Offers($"Row/{table}/{row.Key}"));
    }

    void Link(string target, object value, Place at, string column)
    {
        if (target[0] == '@')
            bench.Needs("", target[1..] + value, at);
        else if (target is "Sound" or "Bank" or "Label")
            bench.Needs("", $"{target}/{value}", at);
        else if (!target.Split('/').Any(table => places.ContainsKey((table, value))))
            bench.Error(at, $"{column}: there is no {value} in {target}");
    }

    /// <summary>Rows that the code asks for by number.</summary>
    void FixedIds()
    {
        foreach ((string table, string keys) in (ReadOnlySpan<(string, string)>)
        [
            ("BattleConfig", "5 8 11 13 14 15 18 20 21 23 24 25 26 27 32 36 38 39 41 45 47 51 52 53 54 55 56 59 66 67"),
            ("GlobalBaseConfig", "5 21"),
            ("Character", "101010000"),
            ("CharArmor", "1"),
            ("GunWp", "201101000 201101001 201103000 201301000 201601000"),
            ("MeleeWp", "102010001 102990001"),
            ("SlotProperties", "205010003 205030001"),
            ("BattleItem", "300000001 300700001 301000001"),
            ("BattleBuilding", "500100001 500100002 500100003 500100004"),
            ("Buff", "108001000 108001001 108001002 108001009 108001010 108021100"),
            ("Effect", "1 6 7 8 14 35 36 37 49 54 55 56 57 58 2603 2604 2607 2611 2631 2646 2868 6000 6001 6002 6003 6004 6005 1008014 1008015 1008016 1008017 1008042 1109001 1111001"),
            ("GameSound", "11 12 13 14 15 16 17 19 39 40 43 44 48 54 55 70 79 117 118 119 120 125 204 205 301 302 303 304 305 311 312 313 314 321 322 323 324 325 326"),
            ("SpecialObj", "1"),
            ("Des", "2333 2334 2335"),
        ])
        {
            foreach (string key in keys.Split(' '))
            {
                if (!places.ContainsKey((table, int.Parse(key))))
                    bench.Error(new Place($"tables/{table}.csv", 1), $"the game needs a row {key}");
            }
        }
    }

    /// <summary>What a new row needs elsewhere, and would miss in a battle without a word.</summary>
    void Companions()
    {
        foreach (ExcelData.CharacterItem fighter in ExcelData.Character.Values)
        {
            if (ExcelData.CharacterVoice.Find(fighter.CharId) is null)
                Error("Character", fighter.CharId, "CharacterVoice has no row for this fighter, so he would fall without a cry");
        }
        tables["Grenade"].ForEach(row => bench.Needs("", $"UI/Sign/{row.Key}", row.At));
    }

    void Error(string table, object key, string text) => bench.Error(places[(table, key)], text);
}
