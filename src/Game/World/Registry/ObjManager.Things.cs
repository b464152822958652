namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    public Weapon? CreatWeaponById(int weaponId, int itemPvpId) => null;
    public GrenadeSkill? CreateGrenadeSkill(int itemId) => null;
    public SpecialActionObj? CreateSpecialObjById(int spId, Node? obj, float delayRecycleTime, bool setActive, bool endAnim) => null;
    public ObjBase? CreatObjBaseByEffectId(int effectId, Node? obj, GameEnum.ObjType objType, bool setActive, bool endAnim) => null;
    public Item? CreatItemById(int itemId, Node? obj = null, int ItemPvpId = -1) => null;
    public BattleBuilding? CreateBuilding(int buildId, int buildPvpId) => null;
    public EffectBase CreatEffectById(int effectId, Node? obj, GameEnum.EffectType type, bool setActive) => EffectPool.get<EffectBase>(nameof(EffectBase));
}
