namespace LastCamp.Game.Battle;

public abstract partial class BattleLogicBase
{
    const string DefaultModel = "NAvatar/Char/Char";

    /// <summary>Makes a player with his record, on a random spawn point of his camp. With <paramref name="useData"/> he gets what the scripts know of him.</summary>
    protected virtual Player? CreatePlayer(string uid, int camp, string nickName, bool isAI, int roleId, int pvpId, bool useData = false, string AiTreeName = "")
    {
        useData &= ScriptServices.Running;
        int[] skills = useData ? ScriptServices.SkillList(Settings.MyCharId) : [];
        if (skills.Length < 4)
            skills = [0, 0, 0, 0];
        PlayerBattleInfo info = Data.AddPlayer(uid, camp, camp, nickName, isAI, roleId, skills[0], skills[1], skills[2], skills[3]);
        info.PvpId = info.CameraTargetPvpId = pvpId;
        if (useData)
            ScriptServices.DressAndArm(info);

        info.AITree = AiTreeName;
        BornPoint born = GetRandomPos((BornType)camp);
        // The scene, or its script, says what he holds; the gun of his record is for the time after his first death.
        WeaponBatInfo? gun = info.WeaponMain01;
        info.WeaponMain01 = null;
        Orders?.addCreatCharCmd(pvpId, camp, isAI, born.position, born.rotationY, isRevive: false, isRenvge: false, WeaponId: 0);
        info.WeaponMain01 = gun;
        Player? player = Objects.GetCharacterByPvpId(pvpId);
        player?.weaponSystem.UseWeaponPos(WeaponSystem.GunPos);
        return player;
    }

    protected virtual void ClearAllPlayer() => SceneMarkers.DestroyPlayers();

    /// <summary>Makes the players that designers put into a test scene.</summary>
    protected virtual void CreateAllPlayer()
    {
        List<Node> markers = ListPool<Node>.Get();
        SceneMarkers.Tagged(TagHelper.Player, markers);
        if (markers.Count > 0 && markers[0].Get<BonePos>() is { } own)
            CreateOwnOn(markers[0], own.characterId);
        markers.Clear();
        SceneMarkers.Tagged(TagHelper.Enemy, markers);
        for (int i = 0; i < markers.Count; i++)
            CreateEnemyOn(markers[i], i + 1);
        ListPool<Node>.Release(markers);
        CreateAllPlayerByPlayerPoint();
    }

    protected virtual void CreateAllPlayerByPlayerPoint()
    {
        List<PlayerDisplay> markers = [];
        Component.All(markers);
        foreach (PlayerDisplay marker in markers)
        {
            int pvpId = Map.getCharPvpId();
            if (marker.isMyPlayer)
            {
                Map.MypvpId = pvpId;
                Map.MyCamp = marker.camp;
            }
            int charId = marker.isMyPlayer ? Settings.MyCharId : marker.CharacterId;
            if (charId != 0)
                CreateBy(marker, charId, pvpId);
            marker.Node.DestroyNow();
        }
    }

    void CreateBy(PlayerDisplay marker, int charId, int pvpId)
    {
        string name = marker.Node.Name;
        if (CreatePlayer(name, marker.camp, $"{name}_{pvpId}", marker.ctrlType == GameEnum.CtrlType.AiCtrl, charId, pvpId, marker.isMyPlayer, marker.getAiTree()) is not { } player)
            return;
        Place(player, marker.Node.Position, marker.Node.Euler.Y);
        if (marker.hasWeapon)
            player.EquipGunWeapon(marker.mainWeapon_1, Map.getItemPvpId(), 1);
        else
            player.GetCmdPart().On_KeyState(GameEnum.KeyInput.CgWeapon, WeaponSystem.MeleePos, 0);
        if (marker.ArmorQuality != GameEnum.ItemQuality.Null)
            player.GetBagPart().initFakeShield(marker.ArmorQuality);
    }

    static void CreateOwnOn(Node marker, int charId)
    {
        int pvpId = Map.MypvpId = Map.getCharPvpId();
        if (CreateOn(marker, charId, OwnControl, pvpId) is not { } player)
            return;
        ObjManager.setMyPlayer(player);
        player.preloadEffect();
        CameraManager.Instance?.FocusPlayer(player);
        player.EquipSpecialWeapon(Map.getItemPvpId());
        Map.MyCamp = player.charData.camp;
        player.RefreshOutline();
    }

    void CreateEnemyOn(Node marker, int number)
    {
        const int EnemyCamp = 2;
        string name = "TEST_AI_" + number;
        Player? player;
        if (marker.Get<BonePos>() is { characterId: not 0 } body)
        {
            player = CreatePlayer(name, EnemyCamp, name, true, body.characterId, Map.getCharPvpId());
            if (player is not null)
                Place(player, marker.Position, marker.Euler.Y);
            marker.DestroyNow();
        }
        else
        {
            player = CreateOn(marker, 0, GameEnum.CtrlType.AiCtrl, Map.getCharPvpId())!;
            player.charData.camp = EnemyCamp;
            player.charData.Name = name;
            player.nodeTrans.Name = "Emeny_" + number;
            player.EquipSpecialWeapon(Map.getItemPvpId());
        }
        player?.RefreshOutline();
    }

    static Player? CreateOn(Node marker, int charId, GameEnum.CtrlType control, int pvpId) => charId == 0
        ? Objects.CreatPlayer(DefaultModel, marker, control, pvpId, true)
        : Objects.CreatPlayerByCharId(charId, marker, control, pvpId, true);

    static GameEnum.CtrlType OwnControl => Settings.isKeybordCtrl ? GameEnum.CtrlType.keyBordCtrl : GameEnum.CtrlType.JoyCtrl;

    protected static void Place(Player player, V3 at, float yaw)
    {
        player.nodeTrans.Position = at;
        player.GetMovePart().SetRotation(yaw, true);
        player.BeBronOnGrond();
    }
}
