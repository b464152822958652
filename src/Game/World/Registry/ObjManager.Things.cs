namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    public Weapon? CreatWeaponById(int weaponId, int itemPvpId) => null;
    public Item? CreatItemById(int itemId) => null;
    public EffectBase CreatEffectById(int effectId, Node? obj, GameEnum.EffectType type, bool setActive) => EffectPool.get<EffectBase>(nameof(EffectBase));
}
