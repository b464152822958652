namespace LastCamp.Game.Actions.Library;

/// <summary>Bandages, drinks and stones: held in the hand for their time, then used. The legs go on, more slowly.</summary>
public sealed class UseItem : PlayerAction
{
    const float Slow = 0.523f;

    BattleItem? item;
    float currentTime;
    string? currentAnim;
    float lastMoveSpeed;

    /// <summary>The argument is the item; without one it is that of the battle id in <see cref="CharData.UsedItemPvpId"/>.</summary>
    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        currentAnim = null;
        lastMoveSpeed = 0;
        item = args.Count > 0 ? args[0].Object<BattleItem>() : ObjManager.Instance.GetItemByPvpId(Data.UsedItemPvpId) as BattleItem;
        if (item is null)
        {
            DebugLog.LogError("The item to use is no longer there:", Data.UsedItemPvpId);
            Start(nameof(UpIdle));
            return;
        }

        Weapons.UnEquipWeapon();
        float rate = item.itemType == GameEnum.ItemType.RavlenStone ? 1 : Data.GetActionCostTimeRate((int)GameEnum.BaseActionId.UseItem);
        currentTime = item.CastTime() / 1000f * rate;
        (currentAnim, float length) = item.getItemId() switch
        {
            300600003 => ("Healing_FirstAidKit_1_Play", 10f),
            300600002 => ("Healing_MedKit_1_Play", 8f),
            300600001 => ("Healing_Bandage_1_Play", 5f),
            300500001 => ("Healing_BaseAc_1_Play", 3f),
            300500002 => ("Healing_HighAc_1_Play", 5f),
            300900001 => ("Healing_Xmedicament_1_Play", 7f),
            301000001 => ("Healing_RavlenStone_1_Play", 3f),
            _ => ((string?)null, 0f),
        };
        if (currentAnim is not null)
            TakeInHand(item, length * rate);
    }

    void TakeInHand(BattleItem item, float length)
    {
        Node? hand = currentAnim == "Healing_FirstAidKit_1_Play" ? player.bonePos?.W_Hand_L : player.bonePos?.W_Hand_R;
        item.nodeTrans.HangOn(hand);
        item.nodeTrans.Active = true;
        Arms.Play(currentAnim!, 0, length, 1, 0, 1, false, false);
        if (player.isCamTarget())
        {
            if (item.batItemData is { UsingSound: not 0 } row)
                SoundManager.Play(row.UsingSound);
            if (item.itemType == GameEnum.ItemType.Drug_Armoring)
                SoundManager.PlayVoice(Data.charId, CharacterVoice.Armor, null);
            else if (item.itemType == GameEnum.ItemType.Drug_Healing)
                SoundManager.PlayVoice(Data.charId, CharacterVoice.Drugs, null);
            EventCenter.sendForLua(SystemEvent.ON_USE_ITEM_BEGIN, item.getItemId(), currentTime);
        }
        player.GetEvent().send(CharEvent.ON_USE_ITEM_BEGIN, item.getItemId());
    }

    internal override int FramesLeft => (int)(currentTime / Step) + 1;

    public override void Update()
    {
        base.Update();
        // On his own device it may be dropped, or used up, after he has begun.
        if (item?.ownerPlayer != player)
        {
            Start(nameof(UpIdle));
            return;
        }
        SetSpeed(useItem: true);
        currentTime -= Step;
        if (currentTime >= 0)
            return;

        Player who = player;
        BattleItem used = item!;
        if (who.isCamTarget())
            EventCenter.sendForNative(SystemEvent.ON_USE_ITEM_COMPLETED, used);
        who.GetEvent().send(CharEvent.ON_USE_ITEM_COMPLETED, used);
        used.UseItem(1);
        who.Act(nameof(UpIdle));
        who.checkContinueAimFireBtn();
    }

    public void SetSpeed(bool useItem)
    {
        if (useItem)
        {
            if (!Data.isMoving || obj!.moveSpeed == lastMoveSpeed)
                return;
            lastMoveSpeed = player.GetRunSpeed() * Slow;
            obj.moveSpeed = lastMoveSpeed;
        }
        else if (Data.currentBaseAction is nameof(Run) or nameof(CrouchRun))
        {
            obj!.moveSpeed = player.GetRunSpeed();
        }
        else if (Data.currentBaseAction == nameof(Dash))
        {
            obj!.moveSpeed = player.GetDashSpeed();
        }
        Mover.speed = obj!.moveSpeed;
        ShowFloat(AnimatorParameter.AniBaseSpeed, useItem ? Slow : 1);
    }

    public override void executeSwichAction()
    {
        SetSpeed(useItem: false);
        if (item is { isRecycleState: false } && item.ownerPlayer == player)
        {
            item.nodeTrans.HangOn(player.nodeTrans);
            item.nodeTrans.Active = false;
        }
        Weapons.EquipWeapon();
        Data.UsedItemPvpId = Data.UsedItemId = 0;
        if (player.isCamTarget())
        {
            EventCenter.sendForLua(SystemEvent.ON_USE_ITEM_CANCELLED);
            if (currentTime > 0)
            {
                SoundManager.Play(117);
                SoundManager.PlayVoice(Data.charId, CharacterVoice.Stop, null);
            }
        }
        player.GetEvent().send(CharEvent.ON_USE_ITEM_CANCELLED);
    }

    public override void onRecycle()
    {
        item = null;
        base.onRecycle();
    }
}
