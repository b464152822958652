namespace LastCamp.Game.Objects;

public sealed partial class CharData
{
    public readonly List<int> SteryShopItem = []; // what the mystery shop offers this player
    public readonly List<int> SteryShopGun = [];
    public readonly List<int> SteryShopIsBuy = [];
    public int RavlenTemplateId;
    public int ExclusiveWeaponId; // model of the gun that suits this character best

    public bool gunfireEf; // these effects replace those of the gun
    public int efId_Gunfire_Tps;
    public int efId_Gunfire_Fps;
    public int efId_Gunfire_BulletFly;
    public int efId_Gunfire_HitBody;
    public int efId_Gunfire_HitOther;

    // Sums of the running buffs in 1/10000; a buff takes off what it put on
    public readonly OrderedDictionary<int, int> MarkPlayers = []; // battle ids of the characters this one has marked
    public int MeleeDamageRateBuff;
    public int BeatBackDamageRateBuff;
    public int HangShootTimeBuff; // milliseconds
    public bool CanUseHealItemBuff;
    public int PowerRecoverRateBuff;
    public int BleedChangedValue;
    public int HealAffectRateBuff;
    public int MarkDamageRateBuff;
    public int MarkArmorDamageRateBuff;
    public int RevengeDamageBuff;
    public int RavlenStoneAtkBuff;
    public bool canHelpMySelf;
    public float RescueMySelfTime; // seconds
    public int MoreIconBuff;
    public int CoinToATKBuff;
    public int Add_Rate_Gun;
    public int Add_Rate_FullMagzine;
    public int RavlenStoneAdd;
    public bool UnLockRavlenSkill;
    public int ArmorDamageReduceBuff;

    readonly Dictionary<GameEnum.Weapon_GunType, int>[] gunProps = [[], [], [], [], [], [], [], [], [], []];
    readonly Dictionary<int, int> itemExtraCapacityBuff = [];
    readonly Dictionary<int, int> actionCostTimeBuff = [];
    readonly HashSet<GameEnum.Weapon_GunType> gunSilencerBuff = [];
    readonly int[] damageSums = new int[10];

    /// <summary>The sums of one gun value by class of gun; none for an unknown value.</summary>
    public Dictionary<GameEnum.Weapon_GunType, int>? GetPropDic(GameEnum.GunBuffPropType prop) =>
        (uint)prop < (uint)gunProps.Length ? gunProps[(int)prop] : null;

    /// <summary>Adds to a gun value; without a class of gun, to all from assault rifle to shotgun.</summary>
    public void ChangeGunProp(GameEnum.GunBuffPropType prop, GameEnum.Weapon_GunType gunType, int value)
    {
        if (GetPropDic(prop) is not { } sums)
            return;
        if (gunType != GameEnum.Weapon_GunType.NONE)
        {
            Add(sums, gunType, value);
            return;
        }
        for (GameEnum.Weapon_GunType type = GameEnum.Weapon_GunType.AR; type <= GameEnum.Weapon_GunType.ShotGun; type++)
            Add(sums, type, value);
    }

    /// <summary>The factor on a gun value, or for the range what is added to it; 1 without buffs.</summary>
    public float GetGunProp(GameEnum.GunBuffPropType prop, GameEnum.Weapon_GunType gunType)
    {
        if (GetPropDic(prop) is not { } sums || !sums.TryGetValue(gunType, out int sum))
            return 1;
        return prop switch
        {
            GameEnum.GunBuffPropType.FireRange => sum,
            GameEnum.GunBuffPropType.AimSpeed or GameEnum.GunBuffPropType.ReloadSpeed
                or GameEnum.GunBuffPropType.RecoilYaw or GameEnum.GunBuffPropType.RecoilPitch => SimMath.Clamp01(1 - sum / 10000f),
            _ => 1 + sum / 10000f,
        };
    }

    /// <summary>How much more exact the guns are, for display.</summary>
    public float GetUIShowGunAccuracy()
    {
        int all = 0;
        for (GameEnum.GunBuffPropType prop = GameEnum.GunBuffPropType.HipAccuracy; prop <= GameEnum.GunBuffPropType.HangAccuracy; prop++)
        {
            int most = 0;
            foreach (int sum in gunProps[(int)prop].Values)
                most = Math.Max(most, sum);
            all += most;
        }
        return all / 10000f;
    }

    /// <summary>Gun damage added, in 1/10000.</summary>
    public int GetGunAddRate(GameEnum.Weapon_GunType gunType)
    {
        int rate = BeatBackDamageRateBuff + Add_Rate_Gun;
        if (character is Player player)
            rate += player.GetBagPart().GetRavlenStoneDamageRate() + player.GetBagPart().GetCoinToATKRate();
        return rate;
    }

    public float GetBleedRate() => 1 + BleedChangedValue / 10000f;
    public float GetHealAffectRate() => 1 + HealAffectRateBuff / 10000f;

    /// <summary>More damage against those this character has marked.</summary>
    public float GetMarkDamageRate(Player target)
    {
        if ((MarkDamageRateBuff == 0 && MarkArmorDamageRateBuff == 0) || !MarkPlayers.ContainsKey(target.charData.PvpId))
            return 1;
        return (1 + MarkDamageRateBuff / 10000f) * (1 + MarkArmorDamageRateBuff / 10000f);
    }

    /// <summary>More damage against those who have hurt this character.</summary>
    public float GetRevengeDamageRate(Player target) =>
        HurtDic.ContainsKey(target.charData.PvpId) ? 1 + RevengeDamageBuff / 10000f : 1;

    public void SetActionCostTime(int actionId, int value) => Add(actionCostTimeBuff, actionId, value);

    /// <summary>The factor on the time an action takes.</summary>
    public float GetActionCostTimeRate(int actionId) => 1 - actionCostTimeBuff.GetValueOrDefault(actionId) / 10000f;

    public void SetDamageReduce(GameEnum.DamageSumType type, int value)
    {
        if ((uint)type >= (uint)damageSums.Length)
            return;
        damageSums[(int)type] += value;
        if (type == GameEnum.DamageSumType.Add_Rate_Gun)
            Add_Rate_Gun = damageSums[(int)type];
    }

    /// <summary>The factor on damage taken; for the extra skill damage, its sum.</summary>
    public float GetDamageReduceRate(GameEnum.DamageSumType type) =>
        type == GameEnum.DamageSumType.Exctra_SKill ? DamageSum(type) : 1 - DamageSum(type) / 10000f;

    /// <summary>The factor on damage dealt; for the extra skill damage, its sum.</summary>
    public float GetDamageAddRate(GameEnum.DamageSumType type) =>
        type == GameEnum.DamageSumType.Exctra_SKill ? DamageSum(type) : 1 + DamageSum(type) / 10000f;

    public void SetGunSilencer(GameEnum.Weapon_GunType gunType, bool isAdd)
    {
        if (isAdd)
            gunSilencerBuff.Add(gunType);
        else
            gunSilencerBuff.Remove(gunType);
    }

    public bool GetGunSilencer(GameEnum.Weapon_GunType gunType) => gunSilencerBuff.Contains(gunType);

    /// <summary>Changes how many of an item fit into one place of the bag.</summary>
    public void SetItemExtraCapacity(int itemId, int num) => Add(itemExtraCapacityBuff, itemId, num);

    public int GetItemExtraCapacity(int itemId) => itemExtraCapacityBuff.GetValueOrDefault(itemId);

    int DamageSum(GameEnum.DamageSumType type) => (uint)type < (uint)damageSums.Length ? damageSums[(int)type] : 0;

    static void Add<T>(Dictionary<T, int> sums, T key, int value) where T : notnull => sums[key] = sums.GetValueOrDefault(key) + value;
}
