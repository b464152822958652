namespace LastCamp.Game.Battle;

/// <summary>
/// A fingerprint of the running battle every ten seconds: who stands where with how much life and what in hand and bag, what lies around, and
/// how far the random streams are. Two peers, or two runs, that differ in one of them have left each other.
/// </summary>
public sealed class BattleHash
{
    const int Interval = 150;
    const ulong Prime = 1099511628211;

    readonly Action<float> pass;
    ulong hash;

    public BattleHash() => pass = OnPass;

    /// <summary>The fingerprints so far, by logic frame.</summary>
    public List<(int Frame, ulong Hash)> All { get; } = new(64);

    public void Start() => GameLooper.AddLogicUpdate(pass);
    public void Stop() => GameLooper.RemoveLogicUpdate(pass);

    void OnPass(float dt)
    {
        int frame = ObjManager.CurrRenderFrameId + 1;
        if (frame % Interval == 0)
            All.Add((frame, Now()));
    }

    /// <summary>The fingerprint of this moment.</summary>
    public ulong Now()
    {
        hash = 14695981039346656037;
        ObjManager objects = ObjManager.Instance;
        RandomSeed seed = RandomSeed.inst;
        for (int stream = GameEnum.RandomType.PoisonCircle; stream <= GameEnum.RandomType.BattleScenes; stream++)
            Add(seed.GetSeedIndex(stream));
        foreach (Player player in objects.GetCharOnList())
        {
            CharData data = player.charData;
            Add(data.PvpId);
            Add(player.nodeTrans.Position);
            Add(data.HPCur);
            Add(data.ShieldCur);
            Add(player.GetCurStateID());
            Add(seed.GetSeedIndex(data.PvpId));
            for (int pos = 1; pos <= 3; pos++)
                Add(player.weaponSystem.getWeaponByPos(pos));
            foreach (Item? item in player.GetBagPart().itemBag)
                Add(item);
        }
        foreach (Weapon weapon in objects.GetWeaponOnList())
            AddLoose(weapon);
        foreach (Item item in objects.GetItemOnList())
            AddLoose(item);
        foreach (BattleBuilding building in objects.GetBuildingOnList())
        {
            Add(building.getBuildingPvpId());
            Add(building.nodeTrans.Position);
        }
        return hash;
    }

    void AddLoose(Item item)
    {
        if (item.hasOwner())
            return;
        Add(item);
        Add(item.nodeTrans.Position);
    }

    void Add(Item? item)
    {
        Add(item is null ? 0 : item.getItemPvpId());
        Add(item is null ? 0 : item.getItemCount());
    }

    void Add(V3 v)
    {
        Add(BitConverter.SingleToInt32Bits(v.X));
        Add(BitConverter.SingleToInt32Bits(v.Y));
        Add(BitConverter.SingleToInt32Bits(v.Z));
    }

    void Add(int value) => hash = (hash ^ (uint)value) * Prime;
}
