namespace LastCamp.Game.Objects;

public partial class Player
{
    /// <summary>Writes down everything that decides what the player does next.</summary>
    internal void Save(RePlayCharDataInfo to)
    {
        charData.Save(to);
        to.CharPos = Kept.Write(nodeTrans.Position, to.CharPos);
        to.RotateY = SimMath.ReadEuler(nodeTrans.Rotation).Y;
        to.Turn = Kept.Write(nodeTrans.Rotation, to.Turn);
        to.CurState = GetCurStateID();
        to.Seed = RandomSeed.inst.GetSeedIndex(charData.PvpId);
        to.CameraCtrlPos = Kept.Write(cameraCtrl.Node.Position, to.CameraCtrlPos);
        to.CameraCtrlLocalRotate = Kept.Write(cameraCtrl.Node.LocalRotation, to.CameraCtrlLocalRotate);
        to.TargetLookAt = Kept.Write(cameraCtrl.targetLookAt, to.TargetLookAt);
        Kept.Copy(charData.overrideActionDic, to.OverrideActionDicKey, to.OverrideActionDicValue);
        Kept.Copy(charData.MarkPlayers, to.MarkPlayersDicKey, to.MarkPlayersDicValue);
        SaveWeapons(to);

        SkillPart skills = GetSkillPart();
        to.CurrentBaseActionSKillId = skills.currentBaseAction?.skillActionId ?? 0;
        to.BaseActCancelPriorityLimit = skills.currentBaseAction?.cancelPriorityLimit ?? 0;
        to.UpActCancelPriorityLimit = skills.currentUpAction?.cancelPriorityLimit ?? 0;
        to.AddActCancelPriorityLimit = skills.currentAddAction?.cancelPriorityLimit ?? 0;
        to.ActionFrames.Clear();
        foreach (ActionBase? action in (ReadOnlySpan<ActionBase?>)[skills.currentBaseAction, skills.currentUpAction, skills.currentAddAction])
        {
            to.ActionFrames.Add(action?.currentFrame ?? 0);
            to.ActionFrames.Add(action?.totalFrame ?? 0);
        }
        skills.Save(to.SkillPartData ??= new RePlaySkillPartDataInfo());
        to.SkillPartData.HasUltimateSkill = skills.UltimateSkill is not null;
        GetMovePart().Save(to.MovePartData ??= new RePlayMovePartDataInfo());
        // The buffs will add their share again.
        to.MovePartData.MovePoint -= charData.movePointBonus;
        GetBagPart().Save(to.BagPartData ??= new RePlayBagPartDataInfo());
        to.LinkJudgePartData ??= new RePlayLinkJudgePartDataInfo();
        to.BuffdataList.Clear();
        GetBuffPart().initRePlayBuffData(to.BuffdataList);
        to.RavlenBuffs.Clear();
        GetRavlenPart().initRePlayBuffData(to.RavlenBuffs);
    }

    /// <summary>Brings a player who was just made to where a snapshot has him.</summary>
    internal void Load(RePlayCharDataInfo from)
    {
        if (GetCurStateID() != from.CurState)
            ChangeState(from.CurState, null, false);
        LoadWeapons(from);
        new RePlayBagPartData { Record = from.BagPartData }.SetData(GetBagPart(), from.PvpId);
        GetBuffPart().SetRePlayBuffData(from.BuffdataList);
        GetRavlenPart().SetRePlayBuffData(from.RavlenBuffs);
        // Actions read what they were told, and change it as they begin.
        Settle(from);
        SkillPart skills = GetSkillPart();
        skills.Resume(from.CurrentBaseAction, from.CurrentBaseActionSKillId, from.BaseActCancelPriorityLimit, from.ActionFrames[0], from.ActionFrames[1]);
        skills.Resume(from.CurrentAddLayerAction, 0, from.AddActCancelPriorityLimit, from.ActionFrames[4], from.ActionFrames[5]);
        skills.Resume(from.CurrentUpLayerAction, 0, from.UpActCancelPriorityLimit, from.ActionFrames[2], from.ActionFrames[3]);
        if (from.SkillPartData.HasUltimateSkill && skills.UltimateSkill is null)
            skills.CreatUltimateSKillById();
        ShowALLHidePart();
        Settle(from);
        HideAllAvatarPart();
    }

    /// <summary>Takes over all plain values.</summary>
    internal void Settle(RePlayCharDataInfo from)
    {
        RandomSeed.inst.SetSeedIndex(from.PvpId, Math.Max(from.Seed, 0));
        MovePart move = GetMovePart();
        charData.Load(from);
        Kept.Copy(from.OverrideActionDicKey, from.OverrideActionDicValue, charData.overrideActionDic);
        Kept.Copy(from.MarkPlayersDicKey, from.MarkPlayersDicValue, charData.MarkPlayers);
        GetSkillPart().Load(from.SkillPartData);
        move.Load(from.MovePartData);
        move.movePoint += charData.movePointBonus;
        nodeTrans.Position = Kept.Read(from.CharPos);
        nodeTrans.Rotation = Kept.Read(from.Turn);
        cameraCtrl.SetHV(from.CameraAngleH, from.CameraAngleV);
        cameraCtrl.Node.Position = Kept.Read(from.CameraCtrlPos);
        cameraCtrl.Node.LocalRotation = Kept.Read(from.CameraCtrlLocalRotate);
        cameraCtrl.targetLookAt = Kept.Read(from.TargetLookAt);
    }

    void LoadWeapons(RePlayCharDataInfo from)
    {
        if (from.MainWeapon3PvpId != 0)
        {
            charData.SpecialWeaponId = from.MainWeapon3Id;
            EquipSpecialWeapon(from.MainWeapon3PvpId);
        }
        if (from.MainWeapon2PvpId != 0)
            EquipGunWeapon(from.MainWeapon2Id, from.MainWeapon2PvpId, 2);
        if (from.MainWeapon1PvpId != 0)
            EquipGunWeapon(from.MainWeapon1Id, from.MainWeapon1PvpId, 1);
        weaponSystem.UseWeaponPos(from.UseActivePos);
        if (from.ActiveGrenadePvpId != 0)
            weaponSystem.EquipGrenadeByPvpId(from.ActiveGrenadePvpId);
        else if (from.SkillPartData.CurrentSkillGrendadeId != 0)
            weaponSystem.EquipGrenade(Registry.CreateGrenadeSkill(from.SkillPartData.CurrentSkillGrendadeId));
        else
            weaponSystem.EquipSkillWeaponByPvpId(from.SkillWeaponPvpId);
        if (from.UnEquipWeapon)
            weaponSystem.UnEquipWeapon();
        foreach ((int pos, bool hidden) in (ReadOnlySpan<(int, bool)>)[(1, from.HideWeapon1), (2, from.HideWeapon2), (3, from.HideWeapon3)])
        {
            if (hidden)
                weaponSystem.HideWeaponByPos(pos);
        }
    }

    void SaveWeapons(RePlayCharDataInfo to)
    {
        to.MainWeapon1PvpId = weaponSystem.weaponMain_1?.getItemPvpId() ?? 0;
        to.MainWeapon1Id = weaponSystem.weaponMain_1?.getItemId() ?? 0;
        to.MainWeapon2PvpId = weaponSystem.weaponMain_2?.getItemPvpId() ?? 0;
        to.MainWeapon2Id = weaponSystem.weaponMain_2?.getItemId() ?? 0;
        to.MainWeapon3PvpId = weaponSystem.weaponMain_3?.getItemPvpId() ?? 0;
        to.MainWeapon3Id = weaponSystem.weaponMain_3 is null ? 0 : charData.SpecialWeaponId;
        to.UseActivePos = weaponSystem.UseActivePos;
        to.ActiveGrenadePvpId = weaponSystem.ActiveGrenade?.getItemPvpId() ?? 0;
        to.SkillWeaponPvpId = weaponSystem.skillWeapon?.getItemPvpId() ?? 0;
    }
}
