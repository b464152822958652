namespace LastCamp.Game.Battle;

/// <summary>What the scripts know of the player on this device: his loadout, his emotes, his skills. Without scripts the answers are empty.</summary>
static class ScriptServices
{
    public static bool Running => LuaManager.Instance?.lua is not null;

    /// <summary>The three extra passive skills of a character, then its extra active one.</summary>
    public static int[] SkillList(int charId) => Ints("CharacterService", "getSkillList", charId);

    public static int CurrentAvatar() => Ask("CharacterService", "getCurAvatarId").Int;
    public static int[] WeaponList() => Ints("WeaponService", "getWeaponList");
    public static int[] SlotIdList(int weaponId) => Ints("WeaponService", "getSlotIdList", weaponId);
    public static int UsedWeapon() => Ask("WeaponService", "getUseWeaponId").Int;
    public static int[] ShowActionList() => Ints("WarehouseService", "getShowActionList");
    public static int[] RavlenSkills() => Ints("RavlenService", "getCurPlanSkills");

    static int[] Ints(string service, string function, LuaValue argument = default) => Ask(service, function, argument).Table?.ToInts() ?? [];

    static LuaValue Ask(string service, string function, LuaValue argument = default)
    {
        if (LuaManager.Instance?.lua?.GetTable(service) is not { } table || table.GetFunction(function) is not { } ask)
            return default;
        LuaValue[] answers = ask.Call(table, argument);
        return answers.Length > 0 ? answers[0] : default;
    }
}
