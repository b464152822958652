namespace LastCamp.Game.Combat;

/// <summary>An attachment: an item that changes how a gun handles once it is fitted.</summary>
public class Slot : Item
{
    const float LyingHeight = 0.3f;
    const float AutomaticPitch = 0.5f;

    /// <summary>The class of a scope; none for other attachments.</summary>
    public GameEnum.GunSlotType SlotType;

    public ExcelData.SlotPropertiesItem? SlotData;

    /// <summary>The weapon it is fitted to.</summary>
    public Weapon? OwnerWeapon;

    // Only what fitting changed is changed back.
    bool madeAutomatic;
    GameEnum.FireType firedBefore;

    public Slot() => charType = GameEnum.ObjType.Slot;

    /// <summary>It exists on its gun only: a default or a part of the player's loadout.</summary>
    public bool IsBuiltIn => itemData == null || itemData.ItemPvpId == 0;

    public override void initData()
    {
        base.initData();
        SlotType = SlotHelper.GetSlotUniqueType(ItemId);
        SlotData = ExcelData.SlotProperties.Find(ItemId);
        itemData.ItemCount = 1;
        itemData.ItemHeight = LyingHeight;
        if (SlotData is not { } row)
            return;
        itemData.ItemName = row.Name;
        itemData.onGroundEffectId = row.OnGroundEffectId;
    }

    public override void ReName()
    {
        _name = SlotHelper.DefaultPath(ItemId);
        nodeTrans.Name = _name;
    }

    public virtual void Equip(Weapon weapon)
    {
        OwnerWeapon = weapon;
        nodeTrans.Active = false;
        SwitchFireMode(true);
    }

    public virtual void UnEquip()
    {
        SwitchFireMode(false);
        OwnerWeapon = null;
    }

    public override void DropItem()
    {
        // Nobody could name it to pick it up again.
        if (IsBuiltIn)
        {
            PutAway();
            return;
        }
        if (OwnerWeapon is { } weapon)
        {
            SwitchFireMode(false);
            nodeTrans.SetParent(null);
            nodeTrans.Position = weapon.nodeTrans.Position;
            OwnerWeapon = null;
        }
        base.DropItem();
    }

    public override void PutAway()
    {
        if (isRecycleState)
            return;
        SwitchFireMode(false);
        ownerPlayer = null;
        nodeTrans.SetParent(null);
        nodeTrans.LocalPosition = default;
        nodeTrans.LocalRotation = Q.Identity;
        nodeTrans.Active = false;
        OwnerWeapon = null;
        if (IsBuiltIn)
            recycleSelfImm();
    }

    public override void onRecycle()
    {
        SwitchFireMode(false);
        OwnerWeapon = null;
        base.onRecycle();
    }

    /// <summary>Some attachments let a gun that fires in bursts fire on and on, and kick less.</summary>
    public void SwitchFireMode(bool isOn)
    {
        if (SlotData is not { SwitchAuto: true } || (OwnerWeapon as Gun)?.gunD is not { } gun || isOn == madeAutomatic)
            return;
        if (isOn && gun.FireType == GameEnum.FireType.AUTO)
            return;
        madeAutomatic = isOn;
        (gun.FireRate, gun.FireInterval) = (gun.FireInterval, gun.FireRate);
        if (isOn)
        {
            firedBefore = gun.FireType;
            gun.FireType = GameEnum.FireType.AUTO;
            gun.RecoilRatePitch *= AutomaticPitch;
        }
        else
        {
            gun.FireType = firedBefore;
            gun.RecoilRatePitch /= AutomaticPitch;
        }
    }
}
