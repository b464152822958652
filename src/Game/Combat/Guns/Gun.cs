using System.Collections.Frozen;

namespace LastCamp.Game.Combat;

/// <summary>
/// A firearm: it lies on the ground, in a box, hangs on a back or is held in a hand, and only there it fires. Every peer runs the same
/// shots out of the same buttons.
/// </summary>
[AutoRegistLua]
public sealed partial class Gun : Weapon
{
    const float SpecialWeaponSeenWithin = 40;

    // The runtime forgets an enum's names with every collection, and guns are named anew for every life.
    static readonly FrozenDictionary<GameEnum.GunNameLink, string> ModelNames =
        Enum.GetValues<GameEnum.GunNameLink>().ToFrozenDictionary(link => link, link => link.ToString());

    public Weapon_GunData gunD = null!;

    /// <summary>The attachments; they stay with the gun from pool to pool.</summary>
    public SlotSystem? SlotSystem;

    Emitter? audioComp;
    ClipPlayer? animation;

    public Gun() => charType = GameEnum.ObjType.Gun;

    public Weapon_GunData getGunData() => gunD;
    public GameEnum.Weapon_GunType getGunType() => gunD.Weapon_GunType;
    public override int getLinkId() => gunD?.Gundata?.WeaponLink ?? getItemId();
    public override string GetWeaponCount() => $"{gunD.CurrentMagzine}/{gunD.CurrentBackMagzine}";

    bool InHand => itemData != null && itemData.ItemOnHand;
    bool Watched => ownerPlayer?.isCamTarget() ?? false;

    public override void onGet()
    {
        base.onGet();
        activeSide = 1;
    }

    public override void initData()
    {
        base.initData();
        gunD = itemData.getGunData()!;
        SlotSystem ??= new SlotSystem(this);
        SlotSystem.InitDefault();
        gunD.CheckDefaultFull();
        // Whoever falls drops it in the middle of a fight.
        GetLinkJudgePart();
        GetEvent();
    }

    public void initEquipSlots(List<int>? equipSlotList) => SlotSystem?.ResetSlot(equipSlotList);

    /// <summary>Fits what its owner chose before the battle; a larger magazine comes full.</summary>
    public void FitLoadout(List<int>? attachments)
    {
        initEquipSlots(attachments);
        gunD.CheckDefaultFull();
    }

    public void initEquipByPvpIdSlots(List<int>? equipSlotPvpIdList, List<int>? equipSlotIdList) =>
        SlotSystem?.ResetSlotByPvpId(equipSlotPvpIdList, equipSlotIdList);

    public override void ReName()
    {
        base.ReName();
        nodeTrans.Name = ModelNames.GetValueOrDefault(gunD.GunLinkType) ?? gunD.GunLinkType.ToString();
    }

    public void FillMagzin() => gunD.FillMagzine();
    public void FillSingleMagazine(int count) => gunD.FillSingleMagazine(count);

    internal override (int First, int Second) Holds => (gunD.CurrentMagzine, gunD.CurrentBackMagzine);

    /// <summary>How far a bullet flies, and a hit counts.</summary>
    public float getMaxDic() => gunD.DamageDisRange is [.., var last] ? Field * last + FoundRange : 0;

    /// <summary>Where a band of distance ends.</summary>
    public int getDic_Index(int index) => (int)MathF.Ceiling(Field * gunD.DamageDisRange[index] + FoundRange);

    float Field => SlotSystem?.GetFireFieldInc() ?? 1;
    float FoundRange => ownerPlayer is { } owner ? owner.charData.GetGunProp(GameEnum.GunBuffPropType.FireRange, getGunType()) : 0;

    public override void EquipWeaponRightHand(Player player)
    {
        Carry(player, inHand: true);
        resetFireGun();
        ResetProcedural();
        gunD.Player_FullMagzine = (int)MathF.Ceiling(player.charData.Add_Rate_FullMagzine / 10000f * gunD.FullMagzine);
        nodeTrans.HangOn(player.bonePos?.W_Hand_R ?? player.getBodyTransform(HumanBone.RightHand), GetScale());
        AnimHelper.SetWeaponType(player, this);
        gunD.SetHandIKTarget(false);
        SetUILayer(player.charData.m_IsUIchar);
        InitClientGunComp();
        addToUpdateList();
        if (Watched)
            EventCenter.sendForLua(SystemEvent.ON_ACTIVEWEAPON_CHANGED, this, (int)getGunType());
        resetInQuad();
        ClearOutline();
    }

    public override void EquipWeaponBackChest(Player player)
    {
        StopFire();
        TellCountOnBack(player);
        Carry(player, inHand: false);
        nodeTrans.HangOn((activeSide == 1 ? player.bonePos?.W_Back_Gun_1 : player.bonePos?.W_Back_Gun_2) ?? player.getBodyTransform(HumanBone.Chest), GetScale());
        AnimHelper.SetWeaponType(player, this);
        if (Watched)
            EventCenter.sendForLua(SystemEvent.ON_ACTIVEWEAPON_CHANGED);
        delToUpdateList();
        resetInQuad();
        ClearOutline();
    }

    public override void DropItem()
    {
        if (isRecycleState)
            return;
        Rest();
        base.DropItem();
    }

    public override void AddToBox(IBoxItemList building)
    {
        Rest();
        base.AddToBox(building);
    }

    void Rest()
    {
        gunD.Player_FullMagzine = 0;
        StopFire();
        ResetProcedural();
        StopScopeAimAnim();
    }

    /// <summary>Lets the exclusive weapon of a character glow when it lies near.</summary>
    public override void AddSpecialWeaponEffectCheck(Player player)
    {
        if (isSpecicalWeapon || itemData is not { isOnGround: true } || gunD.Gundata?.WeaponLink != player.charData.ExclusiveWeaponId
            || player.getBodyDic(nodeTrans.Position, 0, false) > SpecialWeaponSeenWithin)
            return;
        isSpecicalWeapon = true;
        player.GetLinkJudgePart().addLinker(BattlePool.get<Linker_EfSpecialGun>(nameof(Linker_EfSpecialGun)).initData(player, this));
    }

    public override void onViewLoadFin()
    {
        base.onViewLoadFin();
        gunD.OnEquip();
        ShowFittings();
        bool aims = ownerPlayer?.charData.isScopeAiming ?? false;
        if (!GameSettings.IsServerPort)
            SetVisible(!(aims && Watched && IsScreenScopeGun()));
        if (InHand)
            InitClientGunComp();
        SetAim(aims);
    }

    public override void removeViewObj()
    {
        UnInitClientGunComp();
        SetVisible(true);
        ShowArm(false);
        base.removeViewObj();
    }

    void InitClientGunComp()
    {
        if (GameSettings.IsServerPort)
            return;
        audioComp = nodeTrans.Get<Emitter>() ?? nodeTrans.Add<Emitter>();
        audioComp.Enabled = true;
        if (ViewGameObj is not { } model)
            return;
        animation = model.Get<ClipPlayer>() ?? model.Add<ClipPlayer>();
        animation.Enabled = true;
    }

    void UnInitClientGunComp()
    {
        if (audioComp != null)
            audioComp!.Enabled = false;
        if (animation != null)
            animation!.Enabled = false;
        audioComp = null;
        animation = null;
    }

    public override void onRecycle()
    {
        gunD.Player_FullMagzine = 0;
        ForgetShots();
        ResetProcedural();
        StopScopeAimAnim();
        StopAudio();
        UnInitClientGunComp();
        SlotSystem?.OnRecycle();
        base.onRecycle();
    }

    public override void onRelease()
    {
        StopScopeAimAnim();
        UnInitClientGunComp();
        SlotSystem?.OnRecycle();
        gunD = null!;
        base.onRelease();
    }
}
