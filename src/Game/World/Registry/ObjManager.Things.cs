namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    public Weapon? CreatWeaponById(int weaponId, int itemPvpId) => null;
    public GrenadeSkill? CreateGrenadeSkill(int itemId) => null;
    public Item? CreatItemById(int itemId, Node? obj = null, int ItemPvpId = -1) => null;
    public BattleBuilding? CreateBuilding(int buildId, int buildPvpId) => null;
}
