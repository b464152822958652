/*
 * Runs one action from onExecute, chosen by Kind, and has no update or clear step of its own.
 * Cases that test Player do nothing for other holders. The longer actions have their own methods,
 * which mend armour, fill the magazine, mark enemies in sight or send a follower.
 */
namespace LastCamp.Game.Buffs;

/// <summary>The behaviours that do one thing each time their buff starts or is renewed, and leave it at that.</summary>
sealed class BuffOnce : BuffBehaviour
{
    const int FlashSound = 125;

    public override void onExecute()
    {
        if (Holder is not { } who)
            return;
        switch (Kind)
        {
            case GameEnum.BuffPropType.BuffClearAllSamePropBuff:
                who.GetBuffPart().ClearAllSamePropBuff(Value1[0], buff);
                break;
            case GameEnum.BuffPropType.BuffArmorUpgrade when Player is { bagPart: { } bag }:
                MendAndUpgrade(bag);
                break;
            case GameEnum.BuffPropType.BuffFillMagazine when Player is { } player:
                FillMagazine(player);
                break;
            // Value1[0] decides what Value2[0] means, and this guarded case must stay first. With
            // 1 it is anger points, capped at the maximum; otherwise the next case takes it as a
            // cooldown change in 1/10000, so 2000 passes 0.2.
            case GameEnum.BuffPropType.BuffCdProp when Value1[0] == 1:
                Data.AngerCur = Math.Min(Data.AngerCur + Value2[0], Data.AngerMax);
                break;
            case GameEnum.BuffPropType.BuffCdProp:
                who.GetSkillPart().ChangeSkillCD(Value2[0] / 10000f);
                break;
            case GameEnum.BuffPropType.BuffShowEnemyOutline when Player is { } player:
                ShowEnemies(player);
                break;
            case GameEnum.BuffPropType.BuffGrenadePoison when Player is { } player:
                // The damage grows with the stack: a value of 15 at a count of 3 asks for 45.
                DamageHelper.Battle_DefaultMode_GrenadeDamage(Value1[0] * Count, buff.casterPvpId, player, buff.casterItemID);
                break;
            case GameEnum.BuffPropType.BuffFollowObj:
                SendFollower(who);
                break;
            case GameEnum.BuffPropType.BuffFlash:
                if (who.isCamTarget())
                    SoundManager.Play(FlashSound);
                break;
            case GameEnum.BuffPropType.BuffRebornMaster:
                if (BattleData.Instance.GetPlayerByPvpId(Me) is { } record)
                    record.ReviveTimeBuff = Grown(Value1[0], At(Value2, 0)) / 10000f;
                break;
        }
    }

    /// <summary>Mends the worn armour; points that it can't hold are saved until they make the next better one.</summary>
    void MendAndUpgrade(BagPart bag)
    {
        if (bag.curArmor is not { } worn)
            return;
        CharData d = Data;
        // Mend reports what the armour took: of 50 points with room for 20, 30 are over.
        int over = Value1[0] - d.Mend(Value1[0]);
        if (over < 1)
            return;
        // Saved before the checks below, so that points too few for an upgrade count towards a
        // later one.
        d.ShieldStore += over;
        int id = worn.getItemId();
        // The next better armour is the row whose id is one higher. The upgrade stops at quality
        // Value2[0], at a missing next row, or while the store is below the difference in ArmorHp.
        if ((int)worn.itemData.itemQuality >= Value2[0] || !ExcelData.BattleItem.TryGetValue(id + 1, out ExcelData.BattleItemItem? next)
            || d.ShieldStore < next.ArmorHp - (ExcelData.BattleItem.Find(id)?.ArmorHp ?? 0))
            return;
        // Only the step is paid for: with 60 stored, going from 100 to 150 leaves 10.
        d.ShieldStore -= next.ArmorHp - d.ShieldMax;
        d.SetShield(next.ArmorHp, next.ArmorHp);
        worn.SyncUpgrade(id + 1);
    }

    void FillMagazine(Player player)
    {
        if (player.weaponSystem.getActiveGun()?.gunD is not { } gun)
            return;
        if (Data.currentUpLayerAction == GameEnum.ActionLabel.Reloading)
            player.ActAnyway(GameEnum.ActionLabel.UpIdle);
        // The share is in 1/10000 of a full magazine; an empty Value1 means all of it.
        int full = gun.GetRealFullMagazine(), share = Value1.Length > 0 ? Value1[0] : 10000;
        // The added rounds are rounded up: a share of 3000 of 25 is 7.5, so 8 are added, and a gun
        // with 20 rounds stops at 25.
        gun.CurrentMagzine = Math.Clamp(gun.CurrentMagzine + (int)MathF.Ceiling(full * (share / 10000f)), 1, full);
    }

    /// <summary>Marks the enemies that the holder's camera could see, for its side only.</summary>
    void ShowEnemies(Player player)
    {
        // What a replay may show later is seen by a side that nobody knows yet.
        if (!IsOnWatchedSide(player) && SyncClientGameFrame.Instance is not FollowingFrames { Shown: false })
            return;
        Node eye = player.cameraCtrl.Node;
        List<Player> players = Registry.playerOnList;
        for (int i = 0; i < players.Count; i++)
        {
            Player other = players[i];
            if (other != player && other.charData.camp != Data.camp
                && MyMath.withinSight(other.nodeTrans.Position, eye.Position, eye.Forward, Value1[0], Value1[1]) > 0)
                Grant(other, Value2[0], Me);
        }
    }

    void SendFollower(Character who)
    {
        // The follower is created in the last test, so nothing is made on a server port, without a
        // caster or when the camera's team is not the caster's.
        if (GameSettings.IsServerPort || Registry.GetCharacterByPvpId(buff.casterPvpId) is not { } caster
            || CameraManager.Instance?.isTargetPlayerTeam(caster.charData.camp) != true
            || Registry.CreateSpecialObjById(Value1[0], null, 0, false, false) is not Follower follower)
            return;
        follower.SetFollowTarget(caster.nodeTrans.Position, who);
        follower.ShowGameObj();
    }
}
