namespace LastCamp.Game.Combat;

/// <summary>An item that a player can hold in a hand or carry on the body, and attack with.</summary>
[AutoRegistLua]
public class Weapon : Item
{
    const float WeaponSeeDic = 80;

    /// <summary>The logic frame in which it came into a hand; -1 outside of one.</summary>
    public int EquipHandFrameId = -1;

    /// <summary>The gun slot it was added to; it decides where on the back it hangs.</summary>
    public int activeSide = 1;

    /// <summary>It glows for the character whose own kind of gun it is.</summary>
    public bool isSpecicalWeapon;

    public bool isAlphaWp;

    /// <summary>A skill has made it and takes it back.</summary>
    public bool isSkillWeapon;

    /// <summary>Whoever carries it is seen with it, however far away.</summary>
    public override float SeeDic => ownerPlayer?.SeeDic ?? base.SeeDic;

    public Weapon() => charType = GameEnum.ObjType.Weapon;

    public override void initData()
    {
        base.initData();
        isSkillWeapon = false;
        SeeDic = WeaponSeeDic;
    }

    public override void onViewLoadFin()
    {
        base.onViewLoadFin();
        ShowWithOwner();
    }

    /// <summary>It loads while its owner's body is put together, but does not hang in the air before that is seen.</summary>
    internal void ShowWithOwner() => ViewGameObj?.Active = ownerPlayer?.avatar is not { IsDressing: true };

    public virtual void AddSpecialWeaponEffectCheck(Player player) { }
    public virtual void ShowOrHideWeapon(bool active) => SetVisible(active);

    /// <summary>Takes it off the body for whoever looks from there, or puts it back.</summary>
    internal virtual void Switch(bool on) => nodeTrans.Active = on;

    public virtual void EquipWeaponRightHand(Player player)
    {
        Carry(player, inHand: true);
        nodeTrans.HangOn(player.weaponSystem.getBodyTransform(HumanBone.RightHand));
        SetUILayer(player.charData.m_IsUIchar);
        EquipHandFrameId = ObjManager.CurrRenderFrameId;
        resetInQuad();
    }

    public virtual void EquipWeaponBackChest(Player player)
    {
        ownerPlayer = player;
        ReportTimeInHand(SystemEvent.CHARACTER_ON_WEAPON_EQUIPE_BACK);
        Carry(player, inHand: false);
        nodeTrans.HangOn(player.weaponSystem.getBodyTransform(HumanBone.Chest));
        resetInQuad();
    }

    /// <summary>The model this weapon belongs to, whatever its variant.</summary>
    public virtual int getLinkId() => getItemId();

    /// <summary>The trigger is pressed.</summary>
    public virtual void Fire() { }

    /// <summary>The trigger is released.</summary>
    public virtual void StopFire() { }

    public virtual string GetWeaponCount() => getItemCount().ToString();
    public virtual void SetAim(bool isOn) { }
    public virtual string GetCrossHairName() => "";
    public virtual void OnInputMove(float delta_x, float delta_y) { }
    public virtual Node? GetSlotViewObj(GameEnum.ItemType type) => null;
    public virtual float GetScale() => 1;

    /// <summary>Wears the look that the owner has chosen for this model.</summary>
    public virtual void SetSkinByOwner()
    {
        if (!HasSkins || ownerPlayer?.Info is not { } info || ExcelData.GunWp.Find(getItemId()) is not { } own)
            return;
        foreach (WeaponBatInfo chosen in info.GunList)
        {
            if (ExcelData.GunWp.Find(chosen.WeaponId) is not { } row || row.WeaponLink != own.WeaponLink)
                continue;
            Wear(row.ModelUrl);
            return;
        }
    }

    public void SetSkinToOrigin()
    {
        if (HasSkins && ExcelData.GunWp.Find(getItemId()) is { } row && row.ModelUrl != poolname)
            Wear(row.ModelUrl);
    }

    static bool HasSkins => !GameSettings.IsServerPort && GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;

    void Wear(string model)
    {
        removeViewObj();
        initView(model);
    }

    public override void DropItem()
    {
        ReportTimeInHand(SystemEvent.CHARACTER_ON_WEAPON_BEFORE_DROP);
        SetSkinToOrigin();
        if (isAlphaWp)
        {
            SetTransparent(1);
            isAlphaWp = false;
        }
        if (isSkillWeapon)
            Dead();
        else
            base.DropItem();
    }

    public override void Dead()
    {
        if (isSkillWeapon)
            recycleSelfImm();
        else
            base.Dead();
    }

    public override void removeViewObj()
    {
        base.removeViewObj();
        ownerPlayer?.UpdateObjEffectRenderers();
    }

    public override void SetTransparent(float alpha)
    {
        if (alpha < 1)
            isAlphaWp = true;
        else if (alpha == 1)
            isAlphaWp = false;
        base.SetTransparent(alpha);
    }

    public override void onGet()
    {
        base.onGet();
        isAlphaWp = isSpecicalWeapon = false;
    }

    public override void onRecycle()
    {
        ShaderIsNoLOD = false;
        ShowOrHideWeapon(true);
        if (itemData != null && itemData.ItemPvpId != 0 && ObjManager.Instance.WeaponDic.GetValueOrDefault(itemData.ItemPvpId) == this)
            ObjManager.Instance.WeaponDic.Remove(itemData.ItemPvpId);
        isSkillWeapon = false;
        base.onRecycle();
    }

    /// <summary>Belongs to a player now, who has it in his hand or on his body.</summary>
    protected void Carry(Player player, bool inHand)
    {
        TryTikeFrame = 0;
        OnPickUp();
        ownerPlayer = player;
        itemData.Carry(inHand);
        if (ownerBox is null)
            return;
        LeaveBox();
        nodeTrans.Active = true;
    }

    void ReportTimeInHand(string eventName)
    {
        if (EquipHandFrameId > 0 && !isRecycleState && itemData.ItemOnHand && ownerPlayer is { } owner)
        {
            float seconds = (ObjManager.CurrRenderFrameId - EquipHandFrameId) / (float)GameSettings.Instance.FixFrameRate;
            EventCenter.sendForNative(eventName, owner.charData.PvpId, getItemId(), seconds);
        }
        EquipHandFrameId = -1;
    }
}
