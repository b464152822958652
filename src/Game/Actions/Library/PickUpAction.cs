namespace LastCamp.Game.Actions.Library;

/// <summary>
/// Taking something from the ground. Whoever decides the battle hands it over.
/// </summary>
public abstract class PickUpAction : PlayerAction
{
    const int TakenAtFrame = 5;

    PoolRef<Buff>? debuff;
    bool pickUpEnd;
    GameEnum.ItemType itemType;
    bool isExclusiveWeapon;
    bool isOrangeQuality;

    protected Item? pickItem;

    protected PickUpAction(Stick listens = Stick.None) : base(listens) { }

    public abstract void onPickUpEnd();

    protected void Bend()
    {
        debuff?.Item?.Finish();
        debuff = player.GetBuffPart().addBuff(Data.pickUpBuffId, Data.PvpId, 0)?.Ref;
        pickUpEnd = false;
        cancelPriorityLimit = GameEnum.CancelPriority.BaseAction;
    }

    /// <summary>False when the server finds that the item can't be had any more.</summary>
    protected bool Take(bool isAutoPickUp)
    {
        Item? item = pickItem;
        if (SyncServerGameFrame.Instance is { } orders)
        {
            if (item?.chkCanPickUp() != true)
            {
                DebugLog.Log("This can't be picked up:", item?.getItemId(), item?.getItemPvpId(), item?.hasOwner() == true ? "it has an owner" : "");
                return false;
            }
            if (GameSettings.Instance.modeType == GameEnum.BattleModeType.TrainingMode)
                EventCenter.sendForNative(SystemEvent.CHARACTER_ON_PICKUP_WEAPON, item.getItemId(), item.nodeTrans.Position, item.nodeTrans.Rotation);
            // Promised: nobody else gets it in this frame.
            item.ownerPlayer = player;
            orders.addEquipItem(Data.PvpId, item, isAutoPickUp);
            // What was taken may have ended this very action.
            if (isRecycleState)
                return true;
        }

        itemType = item?.itemType ?? GameEnum.ItemType.Null;
        isExclusiveWeapon = item is not null && itemType == GameEnum.ItemType.Gun
            && ExcelData.GunWp.TryGetValue(item.ItemId, out ExcelData.GunWpItem? row) && row.WeaponLink == Data.ExclusiveWeaponId;
        isOrangeQuality = item?.itemData.itemQuality == GameEnum.ItemQuality.orange4;
        return true;
    }

    public override void Update()
    {
        base.Update();
        if (currentFrame == TakenAtFrame && player.isCamTarget())
            PlayTaken();
        if (!pickUpEnd && currentFrameInt > TakenAtFrame)
        {
            pickUpEnd = true;
            cancelPriorityLimit = defultPriority;
            if (Data.Is_AI)
                player.checkPickUpNearItem(pickItem);
        }
        if (currentFrameInt >= totalFrame)
            onPickUpEnd();
    }

    void PlayTaken()
    {
        if (isExclusiveWeapon)
            SoundManager.Play(55);
        else if (isOrangeQuality)
            SoundManager.Play(54);
        else
            SoundManager.PlayPickupSound(itemType);
    }

    void LetGo()
    {
        debuff?.Item?.Finish();
        debuff = null;
        pickItem = null;
    }

    public override void executeSwichAction() => LetGo();

    public override void onRecycle()
    {
        LetGo();
        base.onRecycle();
    }
}
