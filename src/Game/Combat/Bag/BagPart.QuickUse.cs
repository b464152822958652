namespace LastCamp.Game.Combat;

public sealed partial class BagPart
{
    /// <summary>The medicine that mends body and armour.</summary>
    public const int DualDrug = 300600003;

    /// <summary>Seconds for which a button keeps what its player chose.</summary>
    const float ChoiceHolds = 10;

    /// <summary>Lists of preferred medicine, in rows of the battle's settings.</summary>
    const int BothLow = 51, ShieldLow = 52, ShieldDented = 53, HealthLow = 54, Scratched = 55;

    /// <summary>The lists keep ids without this, since their numbers are too coarse for whole ones.</summary>
    const int FirstGearId = 300000000;

    // What the two buttons beside the bag use; 0 for nothing.
    public int leftUseItemId, rightUseItemId;
    public int setUseItemFrameIdLeft, setUseItemFrameIdRight;

    /// <summary>The medicine that would help most now.</summary>
    public int RecommendItemId;

    /// <summary>What the scripts have shown last. They copy the new one here when they hear of it.</summary>
    public int oldRecommendItemId;

    public void SetFastUseItem(int itemId, bool isLeft)
    {
        if (isLeft)
            (leftUseItemId, setUseItemFrameIdLeft) = (itemId, Now);
        else
            (rightUseItemId, setUseItemFrameIdRight) = (itemId, Now);
    }

    /// <summary>Refills the two buttons: a grenade, and a drug that helps.</summary>
    public void UpdateFastUseItem()
    {
        if (_char is not { } player || !player.isCamTarget())
            return;
        bool leftChanged = !Holds(leftUseItemId, setUseItemFrameIdLeft);
        if (leftChanged)
            leftUseItemId = FirstOf(GameEnum.ItemType.Grenade)?.getItemId() ?? 0;
        bool rightChanged = !Holds(rightUseItemId, setUseItemFrameIdRight);
        if (rightChanged)
            rightUseItemId = ChooseDrug(player.charData)?.getItemId() ?? 0;
        if (!leftChanged && !rightChanged)
            return;
        SetRecommendItemValue();
        EventCenter.sendForLua(SystemEvent.ON_UPDATE_FAST_USE_ITEM);
    }

    bool Holds(int itemId, int chosenAt) =>
        itemId != 0 && ObjManager.Instance.GetTimeDiff(chosenAt) <= ChoiceHolds && GetItemById(itemId) is not null;

    Item? ChooseDrug(CharData data)
    {
        Item? healing = FirstOf(GameEnum.ItemType.Drug_Healing), armoring = FirstOf(GameEnum.ItemType.Drug_Armoring);
        bool onlyDented = data.HPCur >= data.HpMax && data.ShieldCur < data.ShieldMax;
        return onlyDented ? armoring ?? healing : healing ?? armoring;
    }

    Item? FirstOf(GameEnum.ItemType type)
    {
        foreach (Item? item in itemBag)
        {
            if (item?.itemType == type)
                return item;
        }
        return null;
    }

    public void SetRecommendItemValue()
    {
        if (_char is not { } player || !player.isCamTarget())
            return;
        RecommendItemId = Recommend(player.charData);
        if (RecommendItemId <= 0 || RecommendItemId == oldRecommendItemId)
            return;
        EventCenter.sendForLua(SystemEvent.ON_RECORD_ITEM_CHANGE);
        RecommendItemId = oldRecommendItemId;
    }

    internal int Recommend(CharData data)
    {
        if (data.ShieldMax < 1)
            return GetHpPriorityRecommend();
        float health = Health, shield = Shield;
        if (health <= 0.5f && shield <= 0.5f)
            return GetBigHelpItemPriorityRecommend();
        if ((health < 1 && shield >= 1) || (health <= 0.5f && shield >= 0.5f))
            return GetHpPriorityRecommend();
        if ((health >= 1 && shield < 1) || (health >= 0.5f && shield <= 0.5f))
            return GetShieldPriorityRecommend();
        return 0;
    }

    float Health => _char is { charData: { HpMax: > 0 } data } ? (float)data.HPCur / data.HpMax : 1;
    float Shield => _char is { charData: { ShieldMax: > 0 } data } ? (float)data.ShieldCur / data.ShieldMax : 1;

    public int GetHpPriorityRecommend() => Health switch
    {
        < 0.3f when OnlyHasBigHelpItem() => GetBigHelpItemPriorityRecommend(),
        < 0.7f => GetPriorityRecommend(HealthLow),
        < 1 => GetPriorityRecommend(Scratched),
        _ => 0,
    };

    public int GetShieldPriorityRecommend() => Shield switch
    {
        <= 0.3f when OnlyHasBigHelpItem() => GetBigHelpItemPriorityRecommend(),
        <= 0.7f => GetPriorityRecommend(ShieldLow),
        < 1 => GetPriorityRecommend(ShieldDented),
        _ => 0,
    };

    public int GetBigHelpItemPriorityRecommend() => GetPriorityRecommend(BothLow);

    /// <summary>The first item of a list that the bag holds.</summary>
    public int GetPriorityRecommend(int id)
    {
        if (ExcelData.BattleConfig.Find(id) is not { } list)
            return 0;
        foreach (float entry in list.Para)
        {
            int wanted = FirstGearId + (int)entry;
            if (GetItemById(wanted, -1) is not null)
                return wanted;
        }
        return 0;
    }

    public bool OnlyHasBigHelpItem()
    {
        bool has = false;
        foreach (Item? item in itemBag)
        {
            if (item is not { itemType: GameEnum.ItemType.Drug_Healing or GameEnum.ItemType.Drug_Armoring })
                continue;
            if (item.getItemId() != DualDrug)
                return false;
            has = true;
        }
        return has;
    }

    public void SortRemainingdrug(int value) { }
    public bool HasDrugArmoring() => HasItem(GameEnum.ItemType.Drug_Armoring);
    public bool HasDrugHealing() => HasItem(GameEnum.ItemType.Drug_Healing);
    public bool HasItem(GameEnum.ItemType type) => FindToUse(type) is not null;

    Item? FindToUse(GameEnum.ItemType type) => type == GameEnum.ItemType.RavlenStone ? ravlenStone : FirstOf(type);

    /// <summary>Asks to use an item of this kind.</summary>
    public void UseDrug(GameEnum.ItemType type)
    {
        if (FindToUse(type) is { } item)
            AskToUse(item);
    }

    /// <summary>Lays an item of this kind down for somebody else.</summary>
    public void GiveDrug(GameEnum.ItemType type)
    {
        if (FindToUse(type) is { } item)
            SendDropItem(item.getItemPvpId());
    }

    /// <summary>Takes the first kind of grenade in hand, then the next, and puts the last one away again.</summary>
    public void TurnGrenades()
    {
        Grenade? held = HeldGrenade;
        bool isPast = held is null;
        foreach (Item? item in itemBag)
        {
            if (item?.itemType != GameEnum.ItemType.Grenade)
                continue;
            if (item.getItemId() == held?.getItemId())
            {
                isPast = true;
            }
            else if (isPast)
            {
                AskToUse(item);
                return;
            }
        }
        if (held is not null)
            AskToUse(held);
    }

    /// <summary>The grenade in hand, or the one that comes first.</summary>
    public Item? NextGrenade => HeldGrenade ?? FirstOf(GameEnum.ItemType.Grenade);

    Grenade? HeldGrenade => _char?.weaponSystem.ActiveGrenade is { itemType: GameEnum.ItemType.Grenade } held ? held : null;

    void AskToUse(Item item) => _char?.GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.UseItem, item.getItemPvpId(), item.getItemId());
}
