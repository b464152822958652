using LastCamp.Game;
using LastCamp.Game.Battle;
using LastCamp.Game.GameData;

namespace LastCamp.Service.People;

/// <summary>What the game's tables allow a player to bring and to play. What a profile lacks, or may no longer have, is replaced.</summary>
static class Loadout
{
    const int PlanPlaces = 4, GunGroup = 6, GunPlace = PlanPlaces - 1;

    public static IEnumerable<int> Fighters => ExcelData.Character.Values.Where(static row => row.IsOpen == 1).Select(static row => row.CharId);

    /// <summary>Guns without a finish; a finish is linked to one of them.</summary>
    public static IEnumerable<int> Guns => ExcelData.GunWp.Values.Where(static row => row.WeaponLink == row.Id).Select(static row => row.Id);

    /// <summary>Guns that bots can handle.</summary>
    public static IEnumerable<int> BotGuns => SinglePlay.Guns().Where(static id => Plain(id) == id);

    /// <summary>The row of a mode in which camp plays against camp, or null.</summary>
    public static ExcelData.MatchItem? FindMode(int id) => ExcelData.Match.Find(id) is { MaxTeamCount: > 1, Map.Length: > 0 } row ? row : null;

    public static ExcelData.MatchItem Mode(int id) => ExcelData.Match[id];

    public static int FirstMode => ExcelData.Match.Values.Where(static row => FindMode(row.ModeId) is not null && row.ModeType == (int)GameEnum.BattleModeType.TeamMode).MinBy(static row => row.Sort)!.ModeId;

    public static int Fighter(Profile of) => IsFighter(of.Character) ? of.Character : Fighters.First();
    public static int Outfit(Profile of) => Outfit(of, Fighter(of));

    public static int Outfit(Profile of, int fighter) =>
        of.Outfits.TryGetValue(fighter, out int outfit) && ExcelData.Avatar.Find(outfit)?.CharID == fighter ? outfit : ExcelData.Character[fighter].AvatarID;

    public static int Gun(Profile of) => IsGun(of.Gun) ? of.Gun : Guns.First();

    public static bool IsFighter(int id) => ExcelData.Character.Find(id)?.IsOpen == 1;
    public static bool IsGun(int id) => ExcelData.GunWp.ContainsKey(id);
    public static bool IsEmote(int id) => ExcelData.CharacterAction.Find(id)?.IsOpen == 1;

    /// <summary>The gun that this one is, or is a finish of.</summary>
    public static int Plain(int gun) => ExcelData.GunWp[gun].WeaponLink;

    /// <summary>The fighter whom an outfit fits, or null.</summary>
    public static int? Wearer(int outfit) => ExcelData.Avatar.Find(outfit) is { } row && IsFighter(row.CharID) ? row.CharID : null;

    /// <summary>Whether all these can sit on a gun at the same time.</summary>
    public static bool Fits(int gun, IReadOnlyCollection<int> parts)
    {
        int plain = ExcelData.GunWp.Find(gun)?.WeaponLink ?? 0;
        if (ExcelData.WeaponSlot.Find(plain) is not { } slots)
            return false;
        int[] special = ExcelData.BrWeaponSlot.Find(plain)?.Specialparts ?? [];
        int[][] fitting = [slots.Muzzle, slots.Optic, slots.Stock, slots.Ammunition, slots.DefultSlot, special];
        return parts.All(part => fitting.Any(list => list.Contains(part)))
            && parts.DistinctBy(static part => ExcelData.SlotProperties[part].SlotType).Count() == parts.Count;
    }

    /// <summary>Stones of different groups, the last for the gun.</summary>
    public static bool IsPlan(IReadOnlyList<int> stones)
    {
        if (stones.Count != PlanPlaces || stones.Any(static id => ExcelData.RavlenSkill.Find(id) is not { IsOpen: true }))
            return false;
        int[] groups = [.. stones.Select(static id => ExcelData.RavlenSkill[id].GroupType)];
        return groups.Distinct().Count() == groups.Length && Array.IndexOf(groups, GunGroup) == GunPlace;
    }

    /// <summary>A player as a battle server gets him; in the battle he has all guns, his own in the hand.</summary>
    public static BattleUserInfo Describe(Player player)
    {
        Profile own = player.Profile;
        var user = new BattleUserInfo { UID = player.Uid, NickName = player.Name, ShowActionList = { own.Emotes } };
        Dress(user, own, Fighter(own));
        int held = Gun(own);
        Arm(user, Guns.Select(gun => Plain(held) == gun ? held : gun), held, own.Parts);
        // Before a battle royale he may still take another.
        user.CharacterInfoList.Add(Fighters.Select(fighter => new CharacterInfo { CharacterId = fighter, CharacterModelId = Outfit(own, fighter) }));
        return user;
    }

    /// <summary>Gives a participant this fighter, with the outfit and the ultimate that go with him.</summary>
    public static void Dress(BattleUserInfo user, Profile own, int fighter)
    {
        (user.CharacterId, user.CharacterModelId) = (fighter, Outfit(own, fighter));
        user.RavlenBuffList.Clear();
        if (IsPlan(own.Ravlen))
            user.RavlenBuffList.Add([ExcelData.Character[fighter].UltimateSkillId, .. own.Ravlen]);
    }

    public static void Arm(BattleUserInfo user, IEnumerable<int> guns, int held, IReadOnlyDictionary<int, int[]> parts)
    {
        user.ActiveWeapon = held;
        foreach (int gun in guns)
        {
            int plain = Plain(gun);
            int[] usual = [.. ExcelData.WeaponSlot[plain].DefultSlot.Where(static part => part != 0)];
            int[] chosen = parts.TryGetValue(plain, out int[]? own) && Fits(plain, own) ? own : usual;
            user.WeaponModel[gun] = new WeaponModel { WeaponId = gun, WeaponParts = { chosen } };
        }
    }
}
