namespace LastCamp.Game.World;

/// <summary>The crate of an air drop. It falls, lands and opens by itself, with the gun that nothing else in the battle brings.</summary>
[AutoRegistLua]
public sealed class AirBox : ChestBox
{
    /// <summary>How fast it may fall, and how near the ground it lands.</summary>
    public const float MaxUpSpeed = 0.5f;

    const int AmmoOfMainGun = 3, AmmoOfSecondGun = 2;

    public AirBox() => charType = GameEnum.ObjType.AirBox;

    public override void initData()
    {
        base.initData();
        noChkCameraDic = true;
        grounded = false;
    }

    public override void onViewLoadFin()
    {
        base.onViewLoadFin();
        LayerHelper.SetObjLayer(nodeTrans, ELayer.Bound, includeInactive: false);
        SoundManager.Play("AirShip", "Play_Crate", nodeTrans);
    }

    public override bool IsGrounded(bool forceChkGround)
    {
        if (!groundStale && !forceChkGround)
            return grounded;
        groundStale = false;
        V3 at = nodeTrans.Position;
        grounded = Physics.Ray(at + new V3(0, 0.1f, 0), new V3(0, -1, 0), out _, MaxUpSpeed + 0.2f, LayerHelper.GetItemGroundLayerMask());
        if (grounded)
            nodeTrans.Position = at - new V3(0, MaxUpSpeed * 0.5f, 0);
        return grounded;
    }

    public override void doOpenAction() => Act(GameEnum.ActionLabel.BatBuildingDefault);

    /// <summary>It keeps its own look.</summary>
    public override void resetMaxQualityColor() { }

    public override void CreatItem()
    {
        if (!TryOpen())
            return;
        ExcelHelper tables = ExcelHelper.instance;
        if (GameSceneManager.Instance!.airWeaponItem is { } own)
        {
            creatOneItem(own.Id);
            for (int i = 0; i < AmmoOfMainGun && ExcelData.GunWp.Find(own.Id) is { } gun; i++)
                creatOneItem(gun.BulletID);
        }
        if (RandomSeed.inst.GetRandom(GameEnum.RandomType.ServerBattleScenes) >= 0.5f && Pick(tables.AirDropWeapon_Weight) is { } second)
        {
            creatOneItem(second.ItemId);
            for (int i = 0; i < AmmoOfSecondGun; i++)
                creatOneItem(second.BulletID);
        }
        Add(tables.AirDropMissile_Weight, 1);
        Add(tables.AirDropSlot_Weight, 2);
        Add(tables.AirDropBag_Weight, 2);
        Add(tables.AirDropOther_Weight, 2);
    }

    void Add(List<ItemIWeight> from, int count)
    {
        for (int i = 0; i < count; i++)
        {
            if (Pick(from) is { } drawn)
                creatOneItem(drawn.ItemId);
        }
    }

    void creatOneItem(int itemId)
    {
        if (itemId != 0)
            SyncServerGameFrame.Instance?.addCreatBuildingItem(GameSceneManager.Instance!.getItemPvpId(), itemId,
                nodeTrans.Position + new V3(0, 1.5f, 0), nodeTrans.Euler.Y, 0, getPvpId());
    }

    static ItemIWeight? Pick(List<ItemIWeight> from) => RandomSeed.inst.getRulesWeight(from, GameEnum.RandomType.ServerBattleScenes);
}
