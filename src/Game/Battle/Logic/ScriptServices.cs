namespace LastCamp.Game.Battle;

/// <summary>What the scripts know of the player on this device: his loadout, his emotes, his skills. Without scripts the answers are empty.</summary>
static class ScriptServices
{
    public static bool Running => LuaManager.Instance?.lua is not null;

    /// <summary>The three extra passive skills of a character, then its extra active one.</summary>
    public static int[] SkillList(int charId) => Ints("CharacterService", "getSkillList", charId);

    public static int UsedWeapon() => Ask("WeaponService", "getUseWeaponId").Int;

    /// <summary>Puts the outfit, guns and attachments that the player owns in the place of the plain ones.</summary>
    public static void DressAndArm(PlayerBattleInfo info)
    {
        info.avatarId = Ask("CharacterService", "getCurAvatarId").Int;
        int[] owned = Ints("WeaponService", "getWeaponList");
        foreach (WeaponBatInfo gun in info.GunList)
        {
            foreach (int id in owned)
            {
                if (id / 1000 != gun.WeaponId / 1000)
                    continue;
                gun.WeaponId = id;
                break;
            }
            int[] slots = Ints("WeaponService", "getSlotIdList", gun.WeaponId);
            gun.EquipSlotList = [.. slots];
            gun.SlotList = [.. slots];
        }
    }

    public static void AddEmotesAndRavlen(PlayerBattleInfo info)
    {
        info.actionList = [.. Ints("WarehouseService", "getShowActionList")];
        info.ravlenSkills.AddRange(RavlenSkills());
    }

    /// <summary>The fighter's ultimate skill, and the stones of the player's plan.</summary>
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
