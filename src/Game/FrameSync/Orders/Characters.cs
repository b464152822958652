/*
 * Brings fighters into the battle, gets them back on their feet and gives them buffs, by orders
 * that the server gives and SyncCmd carries out. A birth takes two orders, or three with revenge,
 * and they must run in this sequence: CreatChar makes the fighter through Spawn, CreatChar2 finds
 * him by his battle id and equips him, CreatChar3 rearms him. Whatever has to be equal for all,
 * such as item ids and the random cursor, is drawn by the server and travels in the orders, so a
 * handler must not draw it itself.
 */
namespace LastCamp.Game.FrameSync;

readonly record struct CreatChar(int Player, int Camp, MilliV3 At, Milli Yaw, int Cursor);
readonly record struct CreatChar2(int Player, int Blade, int Gun, Flag IsAI, Flag IsRevive, Flag IsRevenge);
/// <summary>
/// Gun, Armour, Helmet and Rounds are battle ids of single things; GunKind is the key of the model
/// in the gun table.
/// </summary>
readonly record struct CreatChar3(int Player, int Gun, int Armour, int Helmet, int GunKind, int Rounds);
readonly record struct RescueComplete(int Player, int Mate);
readonly record struct SyncCreatBuff(int Player, int Buff, int By, int ByItem);

public partial class SyncServerGameFrame
{
    /// <summary>
    /// The last resort of KnownGun. An unknown 201101037 is first tried as 201101000, and only if
    /// that is missing too does this one take its place; so does a WeaponId of 0 that the table
    /// doesn't have.
    /// </summary>
    const int UsualGun = 201101001;

    static GameSceneManager Map => GameSceneManager.Instance!;

    /// <summary>Brings a player onto his camp's next spawn point.</summary>
    public void addCreatCharCmd(int pvpId, int camp, bool isAI)
    {
        BornPoint born = Map.GetNextPos(camp);
        addCreatCharCmd(pvpId, camp, isAI, born.position, born.rotationY, isRevive: false, isRenvge: false, WeaponId: 0);
    }

    /// <summary>Brings a player into the battle. The battle ids of all that he wears are drawn here, so that every peer counts alike.</summary>
    /// <param name="isRevive">He comes back, and falls from the sky.</param>
    /// <param name="isRenvge">He comes back with a gun, rounds, a vest and a helmet.</param>
    /// <param name="WeaponId">That gun; 0 for the usual one.</param>
    public void addCreatCharCmd(int pvpId, int camp, bool isAI, V3 position, float rotY, bool isRevive, bool isRenvge, int WeaponId)
    {
        // The cursor drawn here is where the player's own random sequence begins in Spawn.
        Give(new CreatChar(pvpId, camp, position, rotY, RandomSeed.inst.GetRandomInt(GameEnum.RandomType.ServerBattleScenes)));
        Give(new CreatChar2(pvpId, Map.getItemPvpId(), Map.getItemPvpId(), isAI, isRevive, isRenvge));
        // The third order comes only with revenge, and after CreatChar2, whose handler knows from
        // IsRevenge that the jump is left to Rearm.
        if (isRenvge)
            Give(new CreatChar3(pvpId, Map.getItemPvpId(), Map.getItemPvpId(), Map.getItemPvpId(), KnownGun(WeaponId), Map.getItemPvpId()));
        // Noted by the side that gives the orders; the handlers below don't touch it.
        Map.ServerCharIsLife[pvpId] = true;
    }

    /// <summary>Not every model has the plain form that the record of the fallen names.</summary>
    static int KnownGun(int id) => ExcelData.GunWp.ContainsKey(id) ? id : ExcelData.GunWp.ContainsKey(id / 100 * 100) ? id / 100 * 100 : UsualGun;

    /// <summary>Gets a downed player back on his feet.</summary>
    public void AddPlayerRescueComplete(int playerPvpId, int teamPvpId) => Give(new RescueComplete(playerPvpId, teamPvpId));

    /// <summary>Gives somebody a buff that depends on where he stands, as each device shows its own player ahead of the others.</summary>
    public void addCreatBuff(int pvpId, int buffId, int casterPvpId, int casterItemID = 0) => Give(new SyncCreatBuff(pvpId, buffId, casterPvpId, casterItemID));
}

static partial class SyncCmd
{
    const int RevengeArmour = 300100001, RevengeHelmet = 300300001;

    static Deed[] Characters() =>
    [
        On((CreatChar o) => Spawn(o.Player, o.Camp, o.At, o.Yaw, o.Cursor)),
        On((CreatChar2 o) =>
        {
            // Without a fighter of that number, as when Spawn made none, the order does nothing.
            if (Find(o, o.Player) is { } fresh)
                Equip(fresh, o);
        }),
        On((CreatChar3 o) =>
        {
            // Only battle royale gives back the gun and armour; in other modes this order changes
            // nothing.
            if (Find(o, o.Player) is { } avenger && GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale)
                Rearm(avenger, o);
        }),
        On((RescueComplete o) => Find(o, o.Player)?.RescueComplete(o.Mate)),
        On((SyncCreatBuff o) => Find(o, o.Player)?.GetBuffPart().addBuff(o.Buff, o.By, o.ByItem)),
    ];

    /// <summary>Makes a player's fighter; none for an unknown one.</summary>
    internal static Player? Spawn(int pvpId, int camp, V3 at, float yaw, int cursor)
    {
        ObjManager objects = ObjManager.Instance;
        // A number belongs to one fighter at a time, so one who is left over is logged and
        // recycled before the new one is made.
        if (objects.GetCharacterByPvpId(pvpId) is { } old)
        {
            DebugLog.LogError("There is already a fighter with the number", pvpId);
            old.recycleSelfImm();
        }
        PlayerBattleInfo? info = Info(pvpId);
        // Without a record he still gets a body: the usual character, no extra skills and the
        // character's own avatar.
        if (info is not null)
        {
            info.isNeedHelpRevive = false;
            info.CreatedFrameId = Now;
        }
        if (objects.CreatPlayerByCharId(info?.CharacterID ?? Character.Usual, null, GameEnum.CtrlType.NetCtrl, pvpId, true,
            info?.extraActiveSkill ?? 0, info?.passiveSkill ?? 0, info?.extraPassiveSkill1 ?? 0, info?.extraPassiveSkill2 ?? 0) is not { } player)
            return null;
        player.charData.camp = camp;
        // What his device says until it hears of this life, it says of the last one.
        player.charData.corrections = Now;
        if (info is { avatarId: not 0 })
            player.initAvatarById(info.avatarId, info.avatarPartIdList);
        else
            player.initAvatarByCharId();
        player.nodeTrans.Position = at;
        player.GetMovePart().SetRotation(yaw, true);
        player.BeBronOnGrond();
        // Each peer sets the same cursor, so later draws from this player's sequence agree.
        RandomSeed.inst.SetSeedIndex(pvpId, cursor);

        player.charData.isMyPlayer = false;
        // The server, and a client for anybody else's fighter, stops here and leaves him under
        // NetCtrl. Only this device's own player goes on to get keys or stick, and the camera.
        if (GameSettings.IsServerPort || pvpId != GameSceneManager.Instance!.MypvpId)
            return player;
        player.ctrlType = GameSettings.Instance.isKeybordCtrl ? GameEnum.CtrlType.keyBordCtrl : GameEnum.CtrlType.JoyCtrl;
        ObjManager.setMyPlayer(player);
        player.preloadEffect();
        CameraManager.Instance?.FocusPlayer(player);
        return player;
    }

    /// <summary>
    /// Runs on a fighter fresh from Spawn. Blade and Gun are the battle ids for his two weapons.
    /// </summary>
    static void Equip(Player player, CreatChar2 o)
    {
        CharData data = player.charData;
        PlayerBattleInfo? info = player.Info;
        data.Is_AI = o.IsAI;
        // Must be set before EquipSpecialWeapon, which is handed only the battle id and not the
        // kind.
        if (info?.GetSpecialWeaponId() is > 0 and var own)
            data.SpecialWeaponId = own;
        player.EquipSpecialWeapon(o.Blade);
        player.weaponSystem.UseWeaponPos(WeaponSystem.MeleePos);
        // The blade is already in hand, and stays there if he has no main gun or the mode is
        // battle royale; otherwise the gun takes over.
        if (info?.WeaponMain01 is { WeaponId: > 0 } gun && GameSettings.Instance.modeType != GameEnum.BattleModeType.BattleRoyale)
        {
            player.EquipGunWeapon(gun.WeaponId, o.Gun, WeaponSystem.GunPos);
            if (gun.EquipSlotList.Count > 0)
                (player.weaponSystem.getWeaponByPos(WeaponSystem.GunPos) as Gun)?.FitLoadout(gun.EquipSlotList);
            player.weaponSystem.UseWeaponPos(WeaponSystem.GunPos);
        }
        player.GetBagPart().ResetSafeItems();
        player.GetBagPart().ResetRavlenSkill();
        player.GetRavlenPart().InitPlayerRavlenSkill();
        player.RefreshOutline();
        data.dirPos = default;
        if (o.IsAI)
        {
            data.AI_Level = info?.AILevel ?? 1;
            if (info?.AITree is { Length: > 0 } tree)
                data.AITreeName = tree;
            // A peer that follows leaves the bot under NetCtrl; only one that doesn't lets the AI
            // steer him.
            if (!Follows)
                player.ctrlType = GameEnum.CtrlType.AiCtrl;
            if (o.IsRevive)
                data.aIState = GameEnum.AIState.BattleRoyaleRebornJumping;
        }
        // Three cases: a first birth just stands, a plain return jumps at once, and a return with
        // revenge does neither here, since Rearm lets him jump once his things are in the bag.
        if (!o.IsRevive)
            player.ActAnyway(GameEnum.ActionLabel.Stand);
        else if (!o.IsRevenge)
            JumpIn(player);
        EventCenter.sendForNativeLua(SystemEvent.CHARACTER_ON_CREATE, data.PvpId);
    }

    /// <summary>
    /// Carries out CreatChar3 on a fighter that Equip has already been through. The kinds of vest
    /// and helmet are fixed, the gun's comes with the order, and the rounds follow from the gun's
    /// BulletID.
    /// </summary>
    static void Rearm(Player player, CreatChar3 o)
    {
        ObjManager objects = ObjManager.Instance;
        Item? armour = objects.CreatItemById(RevengeArmour, null, o.Armour), helmet = objects.CreatItemById(RevengeHelmet, null, o.Helmet);
        // A gun missing from the table gives no rounds, and Take passes over the null.
        Item? rounds = ExcelData.GunWp.Find(o.GunKind) is { } gun ? objects.CreatItemById(gun.BulletID, null, o.Rounds) : null;
        player.EquipGunWeapon(o.GunKind, o.Gun, WeaponSystem.GunPos);
        (player.weaponSystem.getWeaponByPos(WeaponSystem.GunPos) as Gun)?.SetSkinByOwner();
        player.weaponSystem.UseWeaponPos(WeaponSystem.GunPos);
        Take(player, armour);
        Take(player, helmet);
        // The count is set to the table's Column before the rounds go into the bag, so they are
        // taken as one stack of that size.
        if (rounds is not null && ExcelData.BattleItem.Find(rounds.getItemId()) is { } stack)
            rounds.itemData.setItemCount(stack.Column);
        Take(player, rounds);
        JumpIn(player);
        // The revenge is used up, so the mark on his record is cleared.
        player.Info?.IsRevenge = false;
    }

    /// <summary>Puts something new into a player's bag.</summary>
    static void Take(Player player, Item? item)
    {
        if (item is null)
            return;
        // The thing is laid down where the player stands before the bag takes it, as it has no
        // place of its own yet.
        item.nodeTrans.Position = player.nodeTrans.Position;
        item.nodeTrans.Rotation = Q.Identity;
        item.checkInView();
        item.OnGround();
        player.GetBagPart().takeItem(item, false);
    }

    /// <summary>Whoever comes back falls from the sky, as if he had just left the air ship.</summary>
    static void JumpIn(Player player)
    {
        player.charData.FallsBelowShip = true;
        player.charData.BlinkSeconds = 1;
        // Goes in as the parachute key, so the jump takes the same way as a pressed one; the two
        // values above are set before it.
        player.GetCmdPart().Do_KeyState(GameEnum.KeyInput.Parachuting, 0, 0, 0);
    }
}
