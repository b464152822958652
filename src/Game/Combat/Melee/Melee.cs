namespace LastCamp.Game.Combat;

/// <summary>A weapon for close combat. Its attacks are actions; it brings their labels, the damage and the models, one for each hand if need be.</summary>
[AutoRegistLua]
public class Melee : Weapon
{
    /// <summary>The model in the other hand; it goes wherever the first one goes.</summary>
    ObjBase? subMelee;

    public Melee() => charType = GameEnum.ObjType.Melee;

    public Weapon_MeleeData meleeData { get; private set; } = null!;

    public override void initData()
    {
        base.initData();
        meleeData = itemData.getMeleeData()!;
    }

    public Weapon_MeleeData getMeleeData() => meleeData;
    public GameEnum.Weapon_MeleeType getMeleeType() => meleeData.Weapon_MeleeType;

    public override void ShowOrHideWeapon(bool active)
    {
        subMelee?.SetVisible(active);
        base.ShowOrHideWeapon(active);
    }

    internal override void Switch(bool on)
    {
        base.Switch(on);
        subMelee?.nodeTrans.Active = on;
    }

    public override void SetTransparent(float alpha)
    {
        base.SetTransparent(alpha);
        subMelee?.SetTransparent(alpha);
    }

    public override void EquipWeaponRightHand(Player player)
    {
        Carry(player, inHand: true);
        nodeTrans.HangOn(player.bonePos?.W_Hand_R);
        subMeleeChk();
        subMelee?.nodeTrans.HangOn(player.bonePos?.W_Hand_L);
        AnimHelper.SetWeaponType(player);
        resetInQuad();
        addToUpdateList();
        ClearOutline();
    }

    public override void EquipWeaponBackChest(Player player)
    {
        StopFire();
        Carry(player, inHand: false);
        subMeleeChk();
        nodeTrans.HangOn(subMelee is null ? player.bonePos?.W_Back_Melee_1 : player.bonePos?.W_Waist_Melee_1);
        subMelee?.nodeTrans.HangOn(player.bonePos?.W_Waist_Melee_2);
        AnimHelper.SetWeaponType(player);
        resetInQuad();
        delToUpdateList();
        ClearOutline();
    }

    public override void DropItem()
    {
        if (isRecycleState)
            return;
        EndSubMelee();
        base.DropItem();
    }

    public override void onRecycle()
    {
        EndSubMelee();
        base.onRecycle();
    }

    public override void onRelease()
    {
        EndSubMelee();
        meleeData = null!;
        base.onRelease();
    }

    /// <summary>Makes the second model of a dual weapon.</summary>
    public void subMeleeChk()
    {
        if (subMelee is not null || meleeData is not { subUrlPath.Length: > 0 } data)
            return;
        subMelee = ObjManager.Instance.CreatObjBase(data.subUrlPath, null, 0, GameEnum.ObjType.Obj, true, false);
        subMelee.SetTransparent(Alpha);
        subMelee.checkInView();
    }

    void EndSubMelee()
    {
        subMelee?.recycleSelf();
        subMelee = null;
    }
}
