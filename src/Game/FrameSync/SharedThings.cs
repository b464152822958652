namespace LastCamp.Game.FrameSync;

/// <summary>
/// Everything in a battle that all its peers have, by names that they share: fighters, what they carry, what flies, what the map moves.
/// </summary>
sealed class SharedThings
{
    readonly Dictionary<object, long> names = new(ReferenceEqualityComparer.Instance);
    readonly OrderedDictionary<long, object> things = [];

    public SharedThings()
    {
        ObjManager objects = ObjManager.Instance;
        foreach (Player player in objects.GetCharOnList())
            Add(Kind.Player, player.charData.PvpId, player);
        // Whoever has fallen leaves his data for his next life.
        foreach ((int id, CharData life) in objects.charDataDic)
            Add(Kind.Data, id, life);
        foreach (Item item in objects.GetItemOnList())
            Add(Kind.Item, item.getItemPvpId(), item);
        foreach (Weapon weapon in objects.GetWeaponOnList())
            Add(Kind.Item, weapon.getItemPvpId(), weapon);
        foreach (BattleBuilding building in objects.GetBuildingOnList())
            Add(Kind.Building, building.getBuildingPvpId(), building);
        int next = 1;
        foreach (ObjBase flying in Flying)
            Add(Kind.Flying, next++, flying);
        next = 1;
        Carriers.Add(ParachutingManager.Instance?.Ship?.Node);
        foreach (IUpdate part in objects.MapParts)
        {
            Add(Kind.MapPart, next++, part);
            Carriers.Add(part is MoveCube { trans: { } platform } ? platform : ((Component)part).Node);
        }
        BattleData data = BattleData.Instance;
        foreach (PlayerBattleInfo player in data.players.Values)
            Add(Kind.Info, player.PvpId, player);
        foreach (CampBattleInfo camp in data.camps.Values)
            Add(Kind.Camp, camp.Camp, camp);
        foreach (TeamBattleInfo team in data.teams.Values)
            Add(Kind.Team, team.TeamId, team);
        Add(Kind.Logic, 3, data);
        if (BattleManager.Instance?.BattleScene?.logic is BattleLogicBase logic)
            Add(Kind.Logic, 1, logic);
        if (AirDropManager.Instance is { } drops)
            Add(Kind.Logic, 2, drops);
    }

    enum Kind
    {
        Player = 1,
        Data,
        Item,
        Building,
        Flying,
        MapPart,
        Info,
        Camp,
        Team,
        Logic,

        /// <summary>Added to the kind of a thing, for its node.</summary>
        Node = 100,
    }

    /// <summary>What comes and goes quickly, and is neither only seen, as shells and tracers are, nor still in a hand.</summary>
    public static IEnumerable<ObjBase> Flying =>
        ObjManager.Instance.ObjPool.getOnList().Where(static o => !o.isRecycleState && o is not (BulletFlyEf or Missile { InHand: true }) && o.GetType() != typeof(ObjBase));

    /// <summary>What takes people along, the air ship first: whoever is aboard has his place there, and not in the world.</summary>
    public List<Node?> Carriers { get; } = [];

    public IEnumerable<KeyValuePair<long, object>> All => things.Where(static t => t.Key >> 32 < (long)Kind.Node);

    public object? Find(long name) => things.GetValueOrDefault(name);
    public long NameOf(object? thing) => thing is null ? 0 : names.GetValueOrDefault(thing);
    public bool TryName(object thing, out long name) => names.TryGetValue(thing, out name);

    void Add(Kind kind, int id, object thing)
    {
        if (id == 0)
            return;
        Name(kind, id, thing);
        if (thing is ObjBase { nodeTrans: { } node })
            Name(kind + (int)Kind.Node, id, node);
        else if (thing is Component part)
            Name(kind + (int)Kind.Node, id, part.Node);
    }

    void Name(Kind kind, int id, object thing)
    {
        long name = ((long)kind << 32) | (uint)id;
        names[thing] = name;
        things[name] = thing;
    }
}
