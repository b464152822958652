namespace LastCamp.Game.Objects;

public partial class Player
{
    /// <summary>Writes down everything that decides what the player does next.</summary>
    internal void Save(RePlayCharDataInfo to)
    {
        charData.Save(to);
        to.CharPos = Kept.Write(nodeTrans.Position, to.CharPos);
        to.RotateY = SimMath.ReadEuler(nodeTrans.Rotation).Y;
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
        skills.Save(to.SkillPartData ??= new RePlaySkillPartDataInfo());
        GetMovePart().Save(to.MovePartData ??= new RePlayMovePartDataInfo());
        // The buffs will add their share again.
        to.MovePartData.MovePoint -= charData.movePointBonus;
        GetBagPart().Save(to.BagPartData ??= new RePlayBagPartDataInfo());
        to.LinkJudgePartData ??= new RePlayLinkJudgePartDataInfo();
        to.BuffdataList.Clear();
        GetBuffPart().initRePlayBuffData(to.BuffdataList);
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
