namespace LastCamp.Game.Combat;

/// <summary>A stack of grenades. Ready to throw, it puts a missile into the hand; throwing lets that go and takes the next.</summary>
[AutoRegistLua]
public class Grenade : BattleItem
{
    const float Height = 0.3f;

    /// <summary>Logic frames.</summary>
    const int LongestCount = 45;

    public ExcelData.GrenadeItem? grenadeData;

    /// <summary>Thrown, and the bag has not counted it down yet.</summary>
    public bool onFire;

    int thrownAt; // logic frame

    /// <summary>It can't be taken in hand before its throw is counted. The battle never does that when it hasn't seen what somebody's own device did.</summary>
    internal bool IsLeaving => onFire && ObjManager.CurrRenderFrameId - thrownAt < LongestCount;

    public Grenade() => charType = GameEnum.ObjType.Grenade;

    /// <summary>What is in the hand, until it is let go.</summary>
    public Missile? curMissile { get; set; }

    bool Low => ownerPlayer is { charData.GrenadeLowMode: true };

    public override void initData()
    {
        base.initData();
        grenadeData = ExcelData.Grenade.Find(ItemId);
        itemCount = 1;
        if (grenadeData is { } row)
            itemData.ItemName = row.Name;
        itemData.ItemHeight = Height;
        onFire = false;
        thrownAt = 0;
    }

    public override void ReName() => Name("grenade_");

    public virtual int GetRotateAngle() => (Low ? grenadeData?.LowRotateAngle : grenadeData?.RotateAngle) ?? 0;
    public virtual float GetThrowingSpeed() => (Low ? grenadeData?.LowThrowingSpeed : grenadeData?.ThrowingSpeed) ?? 0;
    public float GetAccelerate() => (Low ? grenadeData?.LowAccelerate : grenadeData?.Accelerate) ?? 1;

    /// <summary>The bag has counted a throw.</summary>
    public void ThrowOver() => onFire = false;

    /// <summary>Puts a missile into the hand; false when the table names none.</summary>
    public bool Equip(Player owner)
    {
        itemData.Carry(inHand: true);
        TryTikeFrame = 0;
        ownerPlayer ??= owner;
        if (curMissile is { } held)
            held.ShowGameObj();
        else
            curMissile = MakeMissile();
        if (curMissile is not { } missile)
        {
            UnEquip();
            return false;
        }
        missile.SetOwner(this);
        missile.nodeTrans.HangOn(owner.bonePos?.W_Hand_R ?? owner.getBodyTransform(HumanBone.RightHand));
        AnimHelper.SetWeaponType(owner);
        return true;
    }

    Missile? MakeMissile()
    {
        if (grenadeData is not { } row)
            return null;
        ObjBase made = ObjManager.Instance.CreatObjBase(row.ModelUrl, null, 0, (GameEnum.ObjType)row.GrenadeType, true, false);
        if (made is Missile missile)
            return missile;
        DebugLog.LogError("GrenadeType", row.GrenadeType, ItemId);
        made.recycleSelfImm();
        return null;
    }

    public virtual void UnEquip()
    {
        itemData.Carry(inHand: false);
        DropMissile();
    }

    public void Show(bool isShow)
    {
        itemData.Carry(isShow);
        if (isShow)
            curMissile?.ShowGameObj();
        else
            curMissile?.HideGameObj();
    }

    /// <summary>Lets go of what is in the hand, with this start and velocity, and takes the next.</summary>
    public virtual void Fire(V3 pos, V3 vec, float radius)
    {
        onFire = true;
        thrownAt = ObjManager.CurrRenderFrameId;
        Launch(pos, vec, radius);
        if (ownerPlayer is not { } owner)
        {
            UseItem(1);
            return;
        }
        WeaponSystem weapons = owner.weaponSystem;
        if (itemCount > 1)
        {
            Equip(owner);
            UseItem(1);
            return;
        }
        weapons.UnEquipGrenade();
        if (itemCount < 1)
        {
            weapons.EquipWeapon();
            DebugLog.LogError("A grenade was thrown of which none was left:", getItemPvpId());
            return;
        }
        if (owner.GetBagPart().GetItemById(getItemId(), getItemPvpId()) is Grenade next)
        {
            UseItem(1);
            weapons.EquipGrenade(next);
            return;
        }
        weapons.EquipWeapon();
        UseItem(1);
    }

    protected void Launch(V3 pos, V3 vec, float radius)
    {
        if (curMissile is not { } missile)
            return;
        if (!missile.HasOwner())
            missile.SetOwner(this);
        curMissile = null;
        missile.Fire(pos, vec, radius);
    }

    public override void AddToBox(IBoxItemList box)
    {
        DropMissile();
        base.AddToBox(box);
    }

    public override void onRecycle()
    {
        DropMissile();
        base.onRecycle();
    }

    public override void onRelease()
    {
        DropMissile();
        base.onRelease();
    }

    protected void DropMissile()
    {
        if (curMissile is { Shooting: false, isRecycleState: false } unthrown)
            unthrown.Dead();
        curMissile = null;
    }
}
