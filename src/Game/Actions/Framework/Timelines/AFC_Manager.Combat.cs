namespace LastCamp.Game.Actions.Framework;

public static partial class AFC_Manager
{
    const int ChangeWeaponKey = GameEnum.KeyInput.CgWeapon;

    /// <summary>Commands that fire, protect, grant buffs, end things, and put weapons into hands.</summary>
    static AFC_Kind[] Combat() =>
    [
        new("Bullet", "int effectId, float maxDic, float speed, float hitRadius, int bodyHitEffectId, int metalHitEffectId, int sandHitEffectId, int snowHitEffectId, int stoneHitEffectId, int woodHitEffectId, int grassHitEffectId, int treeLeafHitEffectId, int iceHitEffectId, int waterHitEffectId, int glassHitEffectId, int specialHitSoundId", FireBullet),
        new("BulletArea", "int effectId, float speed, float hitRadius, string actionName", FireAreaBall),
        new("Buff", "", AddBuffs),
        new("BeGod", "bool isBeGod", c => BeGod(c, c.Bool("isBeGod")), undo: c => BeGod(c, false)),
        new("SuperArmLevel", "int superArmLevel", c => SuperArmour(c, c.Int("superArmLevel")), undo: c => SuperArmour(c, 0)),
        new("Dead", "float autoDeadTime", End, undo: c => c.Obj?.cancelAutoDestroy()),
        new("CreatItems", "", c => (c.Obj as BattleBuilding)?.CreatItem()),
        new("ChangeWeapon", "int WeaponPos, bool? ChangeWeaponNoAction", ChangeWeapon, undo: ChangeWeaponBack),
        new("EquipGrendadeSkill", "int grendadeId", EquipSkillGrenade, undo: c => c.Player?.weaponSystem?.UnEquipGrenade()),
        new("EquipWeaponBackChest", "bool EquipWeapon", c => TakeWeapon(c, c.Bool("EquipWeapon"), log: true), undo: c => TakeWeapon(c, !c.Bool("EquipWeapon"), log: false)),
        new("EquipWeaponSkill", "int weaponId", EquipSkillWeapon, undo: c => c.Player?.weaponSystem?.UnEquipSkillWeapon()),
        new("HideWeapon", "bool MainWeapon_1, bool MainWeapon_2, bool MainWeapon_3", c => ShowWeapons(c, c.Bool("MainWeapon_1"), c.Bool("MainWeapon_2"), c.Bool("MainWeapon_3")), undo: c => ShowWeapons(c, true, true, true)),
        new("Invisible", "bool isHideBody", c => HideBody(c, c.Bool("isHideBody")), undo: ShowBody),
    ];

    static ExcelData.SkillItem? SkillOf(AFC_Base_Cmd c) => c.action.skillActionId == 0 ? null : ExcelData.Skill.Find(c.action.skillActionId);

    /// <summary>The player's weapons; whoever has none is named in the log.</summary>
    static WeaponSystem? WeaponsOf(AFC_Base_Cmd c, string name)
    {
        WeaponSystem? weapons = c.Player?.weaponSystem;
        if (weapons is null)
            DebugLog.LogError($"The command \"{name}\" of an action has nobody to act on");
        return weapons;
    }

    /// <summary>Fires one bullet of a skill from the chosen point to where the player aims.</summary>
    static void FireBullet(AFC_Base_Cmd c)
    {
        if (c.Player is not { } player)
            return;
        float hitRadius = c.Float("hitRadius");
        GameEnum.ObjType type = hitRadius > 0 ? GameEnum.ObjType.BulletBall : GameEnum.ObjType.Bullet;
        if (ObjManager.Instance.CreatObjBaseByEffectId(c.Int("effectId"), null, type, false, false) is not Bullet bullet)
            return;
        if (bullet is BulletBall ball)
            ball.radius = ball.hitRadius = hitRadius;
        bullet.skillActionId = c.action.skillActionId;
        bullet.setOwner(player, c.Float("speed"));
        bullet.setMaxDic(c.Float("maxDic"));
        bullet.bodyHitEffectId = c.Int("bodyHitEffectId");
        bullet.metalHitEffectId = c.Int("metalHitEffectId");
        bullet.sandHitEffectId = c.Int("sandHitEffectId");
        bullet.snowHitEffectId = c.Int("snowHitEffectId");
        bullet.stoneHitEffectId = c.Int("stoneHitEffectId");
        bullet.woodHitEffectId = c.Int("woodHitEffectId");
        bullet.grassHitEffectId = c.Int("grassHitEffectId");
        bullet.treeLeafHitEffectId = c.Int("treeLeafHitEffectId");
        bullet.iceHitEffectId = c.Int("iceHitEffectId");
        bullet.waterHitEffectId = c.Int("waterHitEffectId");
        bullet.glassHitEffectId = c.Int("glassHitEffectId");
        bullet.nodeTrans.Position = player.charData.AFC_Pos;
        bullet.attackPvpID = player.charData.PvpId;
        bullet.specialHitSoundId = c.Int("specialHitSoundId");
        bullet.ShowGameObj();
        bullet.moveToFirePoint();
    }

    /// <summary>Sends out a ball that runs an action of its own, and hits with it.</summary>
    static void FireAreaBall(AFC_Base_Cmd c)
    {
        if (c.Player is not { } player
            || ObjManager.Instance.CreatObjBaseByEffectId(c.Int("effectId"), null, GameEnum.ObjType.BulletAreaBall, false, false) is not BulletAreaBall ball)
            return;
        ball.skillActionId = c.action.skillActionId;
        ball.nodeTrans.Position = player.charData.AFC_Pos;
        ball.attackPvpID = player.charData.PvpId;
        ball.hitRadius = c.Float("hitRadius");
        ball.setOwner(player, c.Float("speed"));
        V3 aim = player.cameraCtrl.Node.Forward;
        ball.objData.dirPos = aim;
        ball.GetMovePart().SetForward(aim);
        player.GetMovePart().SetTargetDir(aim);
        ball.ShowGameObj();
        ball.doActionSkillByLabel(c.Text("actionName"), 0, false, default, c.action.skillActionId);
    }

    static void AddBuffs(AFC_Base_Cmd c)
    {
        if (c.Player is not { } player || SkillOf(c) is not { } skill)
            return;
        int me = player.charData.PvpId;
        if (skill.BuffId != 0)
            player.GetBuffPart().addBuff(skill.BuffId, me, 0);
        if (skill.BuffId2 != 0)
            player.GetBuffPart().addBuff(skill.BuffId2, me, 0);
    }

    static void BeGod(AFC_Base_Cmd c, bool on)
    {
        if (c.Player is { } player)
            player.charData.beGod = on;
    }

    static void SuperArmour(AFC_Base_Cmd c, int level)
    {
        if (c.Player is { } player)
            player.charData.curSuperArmLevel = level;
    }

    static void End(AFC_Base_Cmd c)
    {
        float wait = c.Float("autoDeadTime");
        if (wait > 0)
            c.Obj?.autoDestroy(wait);
        else
            c.Obj?.Dead();
    }

    /// <summary>Asks for the weapon change as a key does, so that it happens everywhere on the same frame.</summary>
    static void ChangeWeapon(AFC_Base_Cmd c)
    {
        if (WeaponsOf(c, "ChangeWeapon") is not { } weapons)
            return;
        Player player = c.Player!;
        player.charData.changWeaponNoAni = c.Bool("ChangeWeaponNoAction");
        int slot = c.Int("WeaponPos");
        if (slot == 0 && weapons.hasGun())
            player.GetCmdPart().On_KeyState(ChangeWeaponKey, player.getWeaponOnSelect(0), 0);
        else if (slot is 1 or 2 or 3 && weapons.hasWeaponByPos(slot))
            player.GetCmdPart().On_KeyState(ChangeWeaponKey, slot, 0);
    }

    static void ChangeWeaponBack(AFC_Base_Cmd c)
    {
        if (c.Player is not { weaponSystem: { } weapons } player)
            return;
        if (weapons.hasGun())
            player.GetCmdPart().On_KeyState(ChangeWeaponKey, player.getWeaponOnSelect(0), 0);
        player.charData.changWeaponNoAni = false;
    }

    /// <summary>The id that the skill's row names wins over the event's own.</summary>
    static int WeaponIdOf(AFC_Base_Cmd c, string parameter) => SkillOf(c)?.AFC_SkillID is { Length: > 0 } ids ? ids[0] : c.Int(parameter);

    static void EquipSkillGrenade(AFC_Base_Cmd c)
    {
        if (WeaponsOf(c, "EquipGrendadeSkill") is not { } weapons)
            return;
        int id = WeaponIdOf(c, "grendadeId");
        if (id == 0)
        {
            DebugLog.LogError("AFC_EquipGrendadeSkill_Cmd.execute() grendadeId = ", id);
            return;
        }
        if (ObjManager.Instance.CreateGrenadeSkill(id) is not { } grenade)
            return;
        c.Player!.GetSkillPart().currentSkillGrendadeId = id;
        weapons.EquipGrenade(grenade);
    }

    static void TakeWeapon(AFC_Base_Cmd c, bool intoHand, bool log)
    {
        WeaponSystem? weapons = log ? WeaponsOf(c, "EquipWeaponBackChest") : c.Player?.weaponSystem;
        if (intoHand)
            weapons?.EquipWeapon();
        else
            weapons?.UnEquipWeapon();
    }

    static void EquipSkillWeapon(AFC_Base_Cmd c)
    {
        if (WeaponsOf(c, "EquipGunSkill") is not { } weapons)
            return;
        int id = WeaponIdOf(c, "weaponId");
        if (id == 0)
        {
            DebugLog.LogError("AFC_EquipGunSkill_Cmd.execute() weaponId = ", id);
            return;
        }
        Player player = c.Player!;
        if (ObjManager.Instance.CreatWeaponById(id, player.charData.PvpId) is not { } weapon)
            return;
        weapon.isSkillWeapon = true;
        if (player.isCamTarget())
            weapon.checkInView();
        weapons.EquipSkillWeapon(weapon);
    }

    static void ShowWeapons(AFC_Base_Cmd c, bool first, bool second, bool third)
    {
        ShowWeapon(c.Player, 1, first);
        ShowWeapon(c.Player, 2, second);
        ShowWeapon(c.Player, 3, third);
    }

    static void ShowWeapon(Player? player, int slot, bool show)
    {
        if (player is not { weaponSystem: { } weapons } || player.IsDeadState() || !weapons.hasWeaponByPos(slot))
            return;
        if (show)
            weapons.ShowWeaponByPos(slot);
        else
            weapons.HideWeaponByPos(slot);
    }

    static void HideBody(AFC_Base_Cmd c, bool hide)
    {
        if (WeaponsOf(c, "Invisible") is null)
            return;
        Player player = c.Player!;
        player.charData.isHideBody = hide;
        if (hide)
            player.charData.inVisibleFrame = 0;
        player.RefreshHideBody();
    }

    static void ShowBody(AFC_Base_Cmd c)
    {
        if (c.Player is not { weaponSystem: not null } player)
            return;
        player.charData.isHideBody = false;
        player.RefreshHideBody();
    }
}
