namespace LastCamp.Game.Combat;

/// <summary>
/// What a player fights with: two guns, a melee weapon, a grenade held ready, and at times a weapon lent by a skill. It knows which is
/// in the hand. Every peer runs it by the same commands; the weapons belong to the registry's pools.
/// </summary>
[AutoRegistLua]
public sealed partial class WeaponSystem : Component
{
    const int UsualDrops = 32;

    /// <summary>The places of the first gun and of the blade.</summary>
    internal const int GunPos = 1, MeleePos = 3;

    public Weapon? weaponMain_1;
    public Weapon? weaponMain_2;
    public Weapon? weaponMain_3;

    /// <summary>While there is one, it is the weapon in the hand.</summary>
    public Weapon? skillWeapon;

    public int UseActivePos = 1;

    /// <summary>The node of the weapon last taken in hand.</summary>
    public Node? ActiveWeapon;

    public int lastActivePos;

    /// <summary>When this player dropped which weapon, by battle id.</summary>
    public readonly Dictionary<int, int> dropedWeapon = new(UsualDrops);

    public Grenade? ActiveGrenade;

    /// <summary>Real time at which the last reload was asked for; 0 for none.</summary>
    public int sendReloadMsg;

    Player _player = null!;
    BonePos? bonePos;

    static int Now => ObjManager.CurrRenderFrameId;

    bool Watched => _player.isCamTarget();

    public void Init(Player player)
    {
        _player = player;
        UseActivePos = 1;
        dropedWeapon.Clear();
    }

    protected override void OnDispose()
    {
        Forget();
        _player = null!;
    }

    /// <summary>Lets go of everything; slot weapons are left to whoever clears the equipment.</summary>
    public void ClearAllWeapon()
    {
        Forget();
        UseActivePos = 1;
        dropedWeapon.Clear();
    }

    void Forget()
    {
        ActiveGrenade = null;
        ActiveWeapon = null;
        weaponMain_1 = weaponMain_2 = weaponMain_3 = null;
        Weapon? lent = skillWeapon;
        skillWeapon = null;
        lent?.recycleSelfImm();
    }

    public Node? getBodyTransform(HumanBone bone) => _player.getBodyTransform(bone);

    /// <summary>The places on the shown body where weapons hang; none while there is no body.</summary>
    public BonePos? GetBonePos()
    {
        if (bonePos == null)
            bonePos = _player.ViewGameObj?.Get<BonePos>();
        return bonePos;
    }

    public Weapon? getWeaponByPos(int pos) => pos switch
    {
        1 => weaponMain_1,
        2 => weaponMain_2,
        MeleePos => weaponMain_3,
        _ => null,
    };

    public bool hasWeaponByPos(int pos) => getWeaponByPos(pos) is not null;

    /// <summary>The slot that holds a weapon; 0 for none.</summary>
    public int hasWeaponSide(Weapon? weapon) =>
        weapon is null ? 0 : weapon == weaponMain_1 ? 1 : weapon == weaponMain_2 ? 2 : weapon == weaponMain_3 ? MeleePos : 0;

    public Weapon? getActiveWeapon() => skillWeapon ?? getWeaponByPos(UseActivePos);
    public bool hasActiveWeapon() => hasWeaponByPos(UseActivePos);
    public bool hasActiveGun() => ActiveSlotGun is not null;
    public bool hasActiveMelee() => UseActivePos == MeleePos && weaponMain_3 is not null;
    public bool hasTwoGun() => weaponMain_1 is not null && weaponMain_2 is not null;
    public bool hasGun() => weaponMain_1 is not null || weaponMain_2 is not null;

    /// <summary>A gun of this model is in the hand.</summary>
    public bool hasGun(int weaponId) =>
        UseActivePos != MeleePos && getWeaponByPos(UseActivePos) is { itemData.ItemOnHand: true } weapon && weapon.getLinkId() == weaponId;

    public Gun? getGunByPos(int pos) => pos is 1 or 2 ? getWeaponByPos(pos) as Gun : null;
    public Gun? getGun() => UseActivePos != MeleePos ? getGunByPos(UseActivePos) : weaponMain_1 as Gun ?? weaponMain_2 as Gun;
    public int getGunPos() => UseActivePos is 1 or 2 ? UseActivePos : weaponMain_1 is null && weaponMain_2 is not null ? 2 : 1;
    public int getOhterGunPos() => UseActivePos == 1 ? 2 : 1;
    public Melee? getMelee() => weaponMain_3 as Melee;
    public Melee? getSkillMelee() => skillWeapon as Melee;
    public Gun? getActiveGun() => skillWeapon as Gun ?? ActiveSlotGun;

    /// <summary>The gun that is really in the hand, not on the back meanwhile.</summary>
    public Gun? GetGunOnHand()
    {
        if (skillWeapon is Gun { itemData.ItemOnHand: true } lent)
            return lent;
        return ActiveSlotGun is { itemData.ItemOnHand: true } gun ? gun : null;
    }

    /// <summary>The battle id of what the trigger works on; 0 for nothing, and for what a skill has lent.</summary>
    internal int IdInHand => skillWeapon is not null ? 0 : ActiveGrenade?.getItemPvpId() ?? getWeaponByPos(UseActivePos)?.getItemPvpId() ?? 0;

    public bool hasSkillWeapon() => skillWeapon is not null;
    public bool hasSkillGun() => skillWeapon is Gun;
    public bool hasSkillMelee() => skillWeapon is Melee;
    public bool hasGrenade() => ActiveGrenade is not null;
    public bool hasSkillGrenade() => ActiveGrenade is GrenadeSkill;

    Gun? ActiveSlotGun => getGunByPos(UseActivePos);

    void ArmIK(bool on)
    {
        if (_player.AnimatorIKPart)
            _player.AnimatorIKPart!.updateIK = on;
    }

    void HoldInRightHand(Weapon weapon)
    {
        weapon.EquipWeaponRightHand(_player);
        ActiveWeapon = weapon.nodeTrans;
    }

    void TellSlots()
    {
        if (!Watched)
            return;
        EventCenter.sendForLua(SystemEvent.ON_EQUIP_WEAPON, weaponMain_1, weaponMain_2, weaponMain_3, UseActivePos, lastActivePos);
        TellActive();
    }

    void TellActive()
    {
        if (!Watched)
            return;
        if (getActiveWeapon() is Gun gun)
            EventCenter.sendForLua(SystemEvent.ON_ACTIVEWEAPON_CHANGED, gun, (int)gun.getGunType());
        else
            EventCenter.sendForLua(SystemEvent.ON_ACTIVEWEAPON_CHANGED);
    }
}
