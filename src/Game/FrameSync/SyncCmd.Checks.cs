namespace LastCamp.Game.FrameSync;

// What the server knows better than a client. It writes its verdict, or its own numbers, into the command, and the clients take them from there.
static partial class SyncCmd
{
    const float Reach = 3;
    const int MostRoundsOff = 10;

    /// <summary>Whether a key has an effect; the same answer everywhere, as the clients read it from the command.</summary>
    static bool IsPossible(Player player, BattleCmdMsg m)
    {
        switch (m.Value1)
        {
            case GameEnum.KeyInput.PickUp:
                return Verdict(m, SyncChkItemDic, player);
            case GameEnum.KeyInput.OpenBattleBox:
                return Verdict(m, SyncChkBuildingDic, player);
            case GameEnum.KeyInput.UseItem:
                return Verdict(m, SyncChkUseItem, player);
            case GameEnum.KeyInput.Rescue:
                if (!Follows)
                    m.Value6 = SyncChkRescueEnable(player, m) ? 1 : 0;
                return m.Value6 != 0;
            case GameEnum.KeyInput.Reload:
                SyncChkGunSeed(player, m);
                return true;
            case GameEnum.KeyInput.Skill_1 or GameEnum.KeyInput.Skill_2:
                SyncChkSkill(player, m);
                return true;
            case GameEnum.KeyInput.SyncBullet:
                SyncBulletNum(player, m);
                return true;
            default:
                return true;
        }
    }

    static bool Verdict(BattleCmdMsg m, Func<Player, BattleCmdMsg, bool> check, Player player)
    {
        if (!Follows)
            m.SerValue1 = check(player, m) ? 1 : 0;
        return m.SerValue1 != 0;
    }

    static bool SyncChkItemDic(Player player, BattleCmdMsg m)
    {
        if (m.Value2 == 0 || ObjManager.Instance.GetItemByPvpId(m.Value2) is not { } item)
            return m.Value3 == 1;
        if (item.chkCanPickUp() && player.getBodyDic(item.nodeTrans.Position, 0, false) <= item.itemData.ColRadius + Reach)
            return true;
        DebugLog.LogError("SyncChkItemDic err", player.charData.PvpId, m.Value2, item.nodeTrans.Position, "ownerPlayerPvpId=", item.ownerPlayer?.charData.PvpId ?? 0);
        item.ServerSyncSend();
        return false;
    }

    static bool SyncChkBuildingDic(Player player, BattleCmdMsg m)
    {
        if (ObjManager.Instance.GetBuildingByPvpId(m.Value2) is not { } building)
            return false;
        if (building.chkCanOpen() && MyMath.withinSightNoY(player.trans.Position, building.trans.Position, building.trans.Forward, Reach, 180) >= 0)
            return true;
        building.ServerSyncSend();
        return false;
    }

    static bool SyncChkUseItem(Player player, BattleCmdMsg m)
    {
        BagPart bag = player.GetBagPart();
        if (((m.Value2 >= 1 ? bag.GetItemByPvpId(m.Value2) : null) ?? (m.Value3 >= 1 ? bag.GetItemById(m.Value3) : null)) is not BattleItem item)
        {
            DebugLog.LogError("获取Item失败", m.Value2, m.Value3);
            return false;
        }
        if (item.getItemCount() >= 1)
            return true;
        item.ServerSyncSend();
        return false;
    }

    static bool SyncChkRescueEnable(Player player, BattleCmdMsg m) =>
        Find(m.Value2) is { } mate && (mate != player || player.charData.canHelpMySelf) && mate.charData.camp == player.charData.camp
        && mate.GetCurStateID() == GameEnum.CharState.Char_NearDeath
        && player.charData.currentBaseAction is not (GameEnum.ActionLabel.Rescue or GameEnum.ActionLabel.RescueSelf) && mate.charData.currentBaseAction != GameEnum.ActionLabel.BeRescued
        && SimMath.Distance(player.nodeTrans.Position, mate.nodeTrans.Position) < mate.charData.GetRescueItem()?.RescueDistance;

    /// <summary>A reload is where the draws for spread, and both counts of rounds, meet again.</summary>
    static void SyncChkGunSeed(Player player, BattleCmdMsg m)
    {
        int stream = player.charData.PvpId;
        Weapon_GunData? gun = player.weaponSystem.getActiveGun()?.gunD;
        if (!Follows)
            (m.Value4, m.Value5, m.Value6) = (RandomSeed.inst.GetSeedIndex(stream), gun?.CurrentMagzine ?? 0, gun?.CurrentBackMagzine ?? 0);
        RandomSeed.inst.SetSeedIndex(stream, m.Value4);
        if (gun is not null)
            (gun.CurrentMagzine, gun.CurrentBackMagzine) = (m.Value5, m.Value6);
    }

    static void SyncChkSkill(Player player, BattleCmdMsg m)
    {
        CharData data = player.charData;
        if (!Follows)
            (m.Value4, m.Value5, m.Value6) = ((int)(SimMath.ReadEuler(player.nodeTrans.Rotation).Y * 1000), data.StaminaCur, data.AngerCur);
        player.GetMovePart().SetRotation(m.Value4 / 1000f, true);
        (data.StaminaCur, data.AngerCur) = (m.Value5, m.Value6);
    }

    static void SyncChkHPStaminaAnger(Player player, BattleCmdMsg m)
    {
        CharData data = player.charData;
        if (!Follows)
            (m.SerValue2, m.SerValue3, m.SerValue4) = (data.HPCur, data.StaminaCur, data.AngerCur);
        (data.HPCur, data.StaminaCur, data.AngerCur) = (m.SerValue2, m.SerValue3, m.SerValue4);
    }

    /// <summary>A person's device counts his rounds; the server believes it while the difference is small.</summary>
    static void SyncBulletNum(Player player, BattleCmdMsg m)
    {
        if (player.weaponSystem.getActiveGun()?.gunD is not { } gun)
            return;
        if (!Follows)
        {
            bool wrong = Math.Abs(gun.CurrentMagzine - m.Value2) > MostRoundsOff;
            (m.SerValue1, m.Value2) = (wrong ? 1 : 0, wrong ? gun.CurrentMagzine : m.Value2);
        }
        if (!player.charData.isMyPlayer || m.SerValue1 == 1)
            gun.CurrentMagzine = m.Value2;
    }
}
