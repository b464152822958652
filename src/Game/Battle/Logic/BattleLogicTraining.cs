namespace LastCamp.Game.Battle;

/// <summary>
/// The training ground: a map with the weapons and opponents that its designers placed. The dead come back where they fell, and taken
/// weapons grow back.
/// </summary>
[AutoRegistLua]
public sealed class BattleLogicTraining : BattleLogicBase
{
    const float RespawnSeconds = 5, RefillSeconds = 1;

    protected override void OnInit() => Settings.modeType = GameEnum.BattleModeType.TrainingMode;

    protected override void OnAddListener()
    {
        if (!isCtrlPort)
            return;
        heard.Add<int, int, V3, Q, string, int, bool>(SystemEvent.CHARACTER_BE_DEAD, onCharBeDead);
        heard.Add<int, V3, Q>(SystemEvent.CHARACTER_ON_PICKUP_WEAPON, onCharPickUpItem);
        heard.Add<int, object>(SystemEvent.CHARACTER_ON_USEREQUIP_WEAPONSLOT, OnSendUserEquip);
    }

    protected override void OnStart()
    {
        DebugLog.Log("A trial battle");
        initSeed();
        Map.initPathFinder();
        CreateAllWeaponInScene(true);
        CreateAllPlayer();
        if (ScriptServices.Running)
            TakeLoadout();
        if (!isServer)
            SoundManager.PlayBackGroundSound();
        BeginAtOnce();
    }

    protected override void OnStop()
    {
        if (!isServer)
            SoundManager.ClearAllBanks();
    }

    protected override void OnBattleEnd() => TimerManager.Instance.ClearAllTimer();

    static void onCharBeDead(int pvpId, int camp, V3 position, Q rotation, string name, int charId, bool isAi) => TimerManager.Instance.Once(RespawnSeconds, () =>
    {
        if (Data.GetPlayerByPvpId(pvpId) is null)
            Data.AddPlayer(name, camp, camp, name, isAi, charId, 0, 0, 0, 0).PvpId = pvpId;
        // Whoever died high in the air may still be falling.
        Objects.GetCharacterByPvpId(pvpId)?.recycleSelfImm();
        Orders?.addCreatCharCmd(pvpId, camp, isAi, position, SimMath.ReadEuler(rotation).Y, isRevive: false, isRenvge: false, WeaponId: 0);
    });

    static void onCharPickUpItem(int weaponId, V3 position, Q rotation) =>
        TimerManager.Instance.Once(RefillSeconds, () => PutOut(weaponId, position, rotation));

    /// <summary>The player chose another gun in the training menu.</summary>
    public void OnSendUserEquip(int intValue, object objValue)
    {
        if (objValue is not LuaTable)
        {
            DebugLog.LogError("The equipment of a player must come as a table", objValue);
            return;
        }
        if (Data.GetPlayerByPvpId(Map.MypvpId) is not { } info || ObjManager.MyPlayer is not { } player)
            return;
        info.WeaponMain01 = info.GetWeaponByItemId(intValue);
        player.EquipGunWeapon(info.GetWeaponMain01(), Map.getItemPvpId(), WeaponSystem.GunPos);
        if (info.WeaponMain01 is { } chosen)
            (player.weaponSystem.getWeaponByPos(WeaponSystem.GunPos) as Gun)?.FitLoadout(chosen.EquipSlotList);
        EventCenter.sendForLua(SystemEvent.ON_CHANGE_WEAPON_SLOT, true);
    }

    /// <summary>Gives the player what he chose in the menus.</summary>
    static void TakeLoadout()
    {
        int pvpId = Map.MypvpId;
        Player? player = Objects.GetCharacterByPvpId(pvpId);
        int gun = ScriptServices.UsedWeapon();
        if (gun > 0 && player is not null)
        {
            player.EquipGunWeapon(gun, Map.getItemPvpId(), WeaponSystem.GunPos);
            // The chosen sight takes the place of the one that the gun comes with.
            (player.weaponSystem.getWeaponByPos(WeaponSystem.GunPos) as Gun)?.FitLoadout(player.Info?.GetWeaponByItemId(gun)?.SlotList);
        }
        if (Data.GetPlayerByPvpId(pvpId) is not { } info)
            return;
        ScriptServices.AddEmotesAndRavlen(info);
        player?.GetRavlenPart().InitPlayerRavlenSkill();
    }
}
