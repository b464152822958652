namespace LastCamp.Game.Combat;

public partial class Item
{
    /// <summary>Seconds that a dropped gun lies there outside battle royale.</summary>
    const float GunLifetime = 15;

    const float AirBoxLid = 1.5f;

    /// <summary>Goes into a player's bag.</summary>
    public void OnPickUp(Player player)
    {
        ownerPlayer = player;
        TryTikeFrame = 0;
        LeaveBox();
        itemData.Carry(inHand: false);
        nodeTrans.Active = false;
        OnPickUp();
        ClearOutline();
        resetInQuad();
        delToUpdateList();
        ServerSyncSend();
    }

    /// <summary>Whoever goes must not stay in the list of a box: the item would be somebody else's when the box ends.</summary>
    internal void LeaveBox()
    {
        IBoxItemList? box = ownerBox;
        ownerBox = null;
        box?.RemoveItem(this);
    }

    /// <summary>Does not lie on the ground any more.</summary>
    public void OnPickUp()
    {
        if (itemData != null)
            itemData.OnPickUp();
        LayModel();
        CastShadows(true);
        ClearOnGroundEffect();
    }

    public void OnDrop()
    {
        if (itemData != null)
            itemData.OnDrop();
        CastShadows(false);
    }

    /// <summary>Leaves its owner and falls to the ground.</summary>
    public virtual void DropItem()
    {
        if (isRecycleState || itemData.isOnGround)
            return;
        TryTikeFrame = 0;
        nodeTrans.SetParent(null);
        bool watched = false;
        if (ownerPlayer is { } owner)
        {
            nodeTrans.Position = owner.nodeTrans.Position;
            watched = owner.isCamTarget();
        }
        nodeTrans.LocalRotation = Q.Identity;
        nodeTrans.LocalScale = V3.One;
        ownerPlayer = null;
        ownerBox = null;
        nodeTrans.Active = true;
        if (watched)
            checkInView();
        itemData.ItemOnBag = itemData.ItemOnHand = false;
        OnDrop();
        addToUpdateList();
        Act(nameof(ItemDrop));
        if (!Decides || InBattleRoyale)
            return;
        if (itemType != GameEnum.ItemType.Gun || GameSettings.Instance.modeType == GameEnum.BattleModeType.TrainingMode)
        {
            Dead();
            return;
        }
        // The clock of an earlier drop still stands when the gun has only hung on a back since.
        LinkJudgePart judges = GetLinkJudgePart();
        judges.OnReset();
        judges.addOverJudge(BattlePool.get<JudgeWeaponTimeToDead>(nameof(JudgeWeaponTimeToDead)).initData(this, GunLifetime));
    }

    /// <summary>Has landed, or was put down.</summary>
    public void OnGround()
    {
        if (itemData == null)
            return;
        itemData.OnGround();
        // In thousandths, as places travel: so the server can tell exactly where it lies.
        V3 at = nodeTrans.Position;
        nodeTrans.Position = MathHelper.VectorIToVectorF(MathHelper.FloatToInt(at.X), MathHelper.FloatToInt(at.Y), MathHelper.FloatToInt(at.Z));
        LayModel();
        if (InBattleRoyale && !isInQuad)
            addToQuadTreeScene();
        if (!GetLinkJudgePart().HasJudges)
            delToUpdateList();
        TryTikeFrame = 0;
        initOutline();
        ServerSyncSend();
        CreatOnGroundEffect();
    }

    public virtual void AddToBox(IBoxItemList box)
    {
        delToUpdateList();
        ownerPlayer = null;
        ownerBox = box;
        TryTikeFrame = 0;
        itemData.ItemOnBag = itemData.ItemOnHand = false;
        OnDrop();
        nodeTrans.Active = false;
        nodeTrans.SetParent(null);
        nodeTrans.Position = box is AirBox ? box.trans.Position + new V3(0, AirBoxLid, 0) : box.trans.Position;
        nodeTrans.LocalRotation = box.trans.LocalRotation;
        nodeTrans.LocalScale = V3.One;
        itemData.OnGround();
        resetInQuad();
    }

    public virtual void EquipItem() { }
    public virtual void PutAway() { }

    public override bool IsGrounded(bool forceChkGround)
    {
        if (!groundStale && !forceChkGround)
            return grounded;
        groundStale = false;
        return grounded = FindGround(out _);
    }

    bool FindGround(out Hit ground) =>
        PhysicsHelper.Raycast(nodeTrans.Position + new V3(0, 0.1f, 0), new V3(0, -1, 0), out ground, itemData.ItemHeight + 0.3f, LayerHelper.GetItemGroundLayerMask());

    /// <summary>A fall ends as soon as there is ground within half a metre; the rest of the way is gone here.</summary>
    internal void SettleDown()
    {
        if (FindGround(out Hit ground))
            nodeTrans.Position = ground.Point;
    }

    public void onGroundScale()
    {
        if (InBattleRoyale && BattleItemRefreshData() is { } row)
            nodeTrans.LocalScale = new V3(row.ModelScale, row.ModelScale, row.ModelScale);
    }

    // Only what moves, counts or is held takes part in the passes.

    public void addToUpdateList()
    {
        if (this is Weapon weapon)
            ObjManager.Instance.WeaponPool.addToUpdateList(weapon);
        else
            ObjManager.Instance.ItemPool.addToUpdateList(this);
    }

    public void delToUpdateList()
    {
        if (this is Weapon weapon)
            ObjManager.Instance.WeaponPool.delToUpdateList(weapon);
        else
            ObjManager.Instance.ItemPool.delToUpdateList(this);
    }

    public void OpenUpdate() => addToUpdateList();

    RectQuadTree<Item>? Tree => GameSceneManager.Instance is { } map ? this is Weapon ? map.wpQuadTree : map.itemQuadTree : null;

    public void addToQuadTreeScene()
    {
        checkGameObj();
        if (Tree is not { } tree)
            return;
        V3 at = nodeTrans.Position;
        rect = new Rect(at.X - 0.5f, at.Z - 0.5f, 1, 1);
        tree.Insert(this, rect);
    }

    public void resetInQuad() => Tree?.Remove(this);
}
