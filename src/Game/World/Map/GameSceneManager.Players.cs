namespace LastCamp.Game.World;

public sealed partial class GameSceneManager
{
    const int DefaultCharacter = 101010000;
    const int RevengeGun = 201101001, RevengeArmour = 300100001, RevengeHelmet = 300300001;
    const int GunPos = 1, MeleePos = 3;

    /// <summary>Brings a player of single play onto his camp's next spawn point.</summary>
    public Player? CreateAtNextPos(PlayerBattleInfo player, bool isRevive)
    {
        BornPoint born = GetNextPos(player.Camp);
        int seed = RandomSeed.inst.GetRandomInt(GameEnum.RandomType.BattleScenes);
        return CreatePlayer(player.PvpId, player.Camp, born.position.X, born.position.Y, born.position.Z, born.rotationY, seed, player.IsAI, isRevive);
    }

    /// <summary>Makes the character of a player's record, armed and on its feet, and hands it to whoever controls it.</summary>
    public Player? CreatePlayer(int pvpId, int camp, float pos_x, float pos_y, float pos_z, float rotateY, int randomSeed, bool isAI, bool isRevive)
    {
        ObjManager objects = ObjManager.Instance;
        if (objects.GetCharacterByPvpId(pvpId) is { } old)
        {
            DebugLog.LogError("创建角色 失败 重复 msg.PvpId", pvpId);
            old.recycleSelfImm();
        }
        if (DebugLog.isOpenLog)
            DebugLog.Log("创建角色", pvpId);
        PlayerBattleInfo info = BattleData.Instance.GetPlayerByPvpId(pvpId) ?? AddUnknown(pvpId, camp);
        List<Item> kit = ListPool<Item>.Get();
        if (GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale)
        {
            if (info.IsRevenge)
                MakeRevengeKit(kit);
            info.IsRevenge = info.isNeedHelpRevive = false;
        }
        Player? player = objects.CreatPlayerByCharId(info.CharacterID, null, GameEnum.CtrlType.NetCtrl, pvpId, true,
            info.extraActiveSkill, info.passiveSkill, info.extraPassiveSkill1, info.extraPassiveSkill2);
        if (player is not null)
        {
            CharData data = player.charData;
            data.camp = camp;
            if (info.avatarId != 0)
                player.initAvatarById(info.avatarId, null);
            else
                player.initAvatarByCharId();
            RandomSeed seeds = RandomSeed.inst;
            seeds.SetSeedIndex(pvpId, seeds.GetRandomInt(GameEnum.RandomType.BattleScenes));
            player.nodeTrans.Position = new V3(pos_x, pos_y, pos_z);
            player.GetMovePart().SetRotation(rotateY, true);
            player.BeBronOnGrond();
            data.Is_AI = isAI;
            data.AI_Level = info.AILevel;
            seeds.SetSeedIndex(pvpId, randomSeed);
            if (!GameSettings.IsServerPort)
                GiveControl(player, isAI, isRevive);
            Arm(player, info.WeaponMain01);
            player.GetRavlenPart().InitPlayerRavlenSkill();
            for (int i = kit.Count - 1; i >= 0; i--)
                Take(player, kit[i]);
            data.dirPos = default;
            if (isRevive)
                JumpIn(player);
            else
                player.doActionSkillByLabel(GameEnum.ActionLabel.Stand, 0, false, default, 0);
            EventCenter.sendForNativeLua(SystemEvent.CHARACTER_ON_CREATE, pvpId);
        }
        ListPool<Item>.Release(kit);
        return player;
    }

    static PlayerBattleInfo AddUnknown(int pvpId, int camp)
    {
        PlayerBattleInfo info = BattleData.Instance.AddPlayer("uid_111111111111111111", camp, camp, "Nickname_" + pvpId, false, DefaultCharacter, 0, 0, 0, 0);
        info.WeaponMain01 = null;
        return info;
    }

    void MakeRevengeKit(List<Item> kit)
    {
        foreach (int id in (ReadOnlySpan<int>)[RevengeGun, RevengeArmour, RevengeHelmet])
        {
            if (ObjManager.Instance.CreatItemById(id, null, getItemPvpId()) is { } item)
                kit.Add(item);
        }
    }

    void GiveControl(Player player, bool isAI, bool isRevive)
    {
        if (player.charData.PvpId == MypvpId)
        {
            player.ctrlType = GameSettings.Instance.isKeybordCtrl ? GameEnum.CtrlType.keyBordCtrl : GameEnum.CtrlType.JoyCtrl;
            ObjManager.setMyPlayer(player);
            CameraManager.Instance?.FocusPlayer(player);
            return;
        }
        if (isAI)
        {
            player.ctrlType = GameEnum.CtrlType.AiCtrl;
            if (isRevive)
            {
                DebugLog.Log("设置AI状态. BattleRoyaleRebornJumping");
                player.charData.aIState = GameEnum.AIState.BattleRoyaleRebornJumping;
            }
        }
        player.charData.isMyPlayer = false;
    }

    void Arm(Player player, WeaponBatInfo? gun)
    {
        player.EquipSpecialWeapon(getItemPvpId());
        player.weaponSystem.UseWeaponPos(MeleePos);
        player.RefreshOutline();
        if (gun is not { WeaponId: > 0 })
            return;
        player.EquipGunWeapon(gun.WeaponId, getItemPvpId(), GunPos);
        if (gun.EquipSlotList.Count > 0)
            (player.weaponSystem.getWeaponByPos(GunPos) as Gun)?.FitLoadout(gun.EquipSlotList);
        player.weaponSystem.UseWeaponPos(GunPos);
    }

    static void Take(Player player, Item item)
    {
        item.nodeTrans.Position = player.nodeTrans.Position;
        item.nodeTrans.Rotation = Q.Identity;
        item.itemData.setItemCount(1);
        item.checkInView();
        item.OnGround();
        player.GetBagPart().takeItem(item, true);
    }

    /// <summary>Whoever comes back falls from the sky, as if he had just left the air ship.</summary>
    static void JumpIn(Player player)
    {
        player.charData.ActionInt2 = 1;
        player.charData.ActionFloat1 = 1;
        player.GetCmdPart().Do_KeyState(GameEnum.KeyInput.Parachuting, 0, 0, 0);
    }
}
