namespace LastCamp.Game.Combat;

public sealed partial class BagPart
{
    /// <summary>Effects of armour: a hit, the last hit, and putting it on, by level.</summary>
    const int HitEffect = 2617, BreakEffect = 2627, EquipEffect = 2607;

    /// <summary>Wears armour or a helmet, or fits an attachment to a gun; false when it is none of these or has no place.</summary>
    public bool TryEquipItem(Item item)
    {
        if (_char is not { } player)
            return false;
        if (item.itemIDType == GameEnum.ItemIDType.Mountings)
            return TryFit(player, item);
        switch (item.itemType)
        {
            case GameEnum.ItemType.Armor:
                ChangeArmor(item);
                item.OnPickUp(player);
                equipEffect(getArmorEquipEffectId());
                return true;
            case GameEnum.ItemType.Helmet:
                ChangeHelmet(item);
                item.OnPickUp(player);
                return true;
            default:
                return false;
        }
    }

    public void ChangeArmor(Item? item)
    {
        if (_char is not { } player)
            return;
        DropItem(curArmor);
        curArmor = item;
        CharData data = player.charData;
        data.SetShield(item?.getItemCount() ?? 0, GetArmorHp());
        if (GameSettings.IsServerPort)
            return;
        EventCenter.sendForLua(NeedSendToLua() ? SystemEvent.ON_ARMOR_CHANGED : SystemEvent.ON_OTHER_ARMOR_CHANGE, data.PvpId);
        if (CameraManager.Instance is { target: not null } eye && eye.targetCamp == data.camp)
            EventCenter.sendForLua(SystemEvent.ON_TEAMMATE_CHANGE_ARMOR, data.PvpId);
    }

    public void ChangeHelmet(Item? item)
    {
        DropItem(curHelmet);
        curHelmet = item;
        Tell(SystemEvent.ON_HELMET_CHANGED);
    }

    /// <summary>Puts a backpack on, or takes it off; what no longer fits falls out.</summary>
    public void ChangeBag(Item? item)
    {
        DropItem(curBag);
        curBag = item;
        curBagVolume = defaultVolume;
        if (item is not null)
        {
            curBagVolume += item is BattleItem { batItemData: { } row } ? row.Volume : 0;
            item.OnPickUp(_char!);
        }
        while (itemBag.Count < curBagVolume)
            itemBag.Add(null);
        if (itemBag.Count == curBagVolume)
            return;
        for (int i = itemBag.Count - 1; i >= curBagVolume; i--)
        {
            Item? cut = itemBag[i];
            itemBag.RemoveAt(i);
            DropItem(cut);
        }
        DebugLog.Log("The new bag is smaller: not all finds room");
    }

    public int GetArmorHp() => curArmor is BattleItem { batItemData: { } row } ? row.ArmorHp : 0;

    /// <summary>Writes into the armour what it can still take, or makes it whole.</summary>
    public void UpdateArmorItemValue(bool isFull)
    {
        if (curArmor is not BattleItem armor || _char is not { } player)
            return;
        if (!isFull)
            armor.itemCount = player.charData.ShieldCur;
        else if (armor.batItemData is { } row)
            armor.itemCount = row.ArmorHp;
    }

    /// <summary>Armour that a mode gives to everybody, without an item.</summary>
    public void initFakeShield(GameEnum.ItemQuality quality)
    {
        if (quality == GameEnum.ItemQuality.Null || _char is not { } player)
            return;
        CharData data = player.charData;
        data.FakeArmor = quality;
        int points = (int)quality switch
        {
            0 or 1 => 50,
            2 => 75,
            3 => 100,
            4 => 125,
            _ => 0,
        };
        if (points > 0)
            data.SetShield(points, points);
    }

    public GameEnum.ItemQuality getArmorLv()
    {
        if (curArmor is { itemData: { } worn })
            return worn.itemQuality;
        return _char?.charData.FakeArmor is { } fake and not GameEnum.ItemQuality.Null ? fake : GameEnum.ItemQuality.white0;
    }

    public int getArmorHitEffectID() => HitEffect + LevelOffset;
    public int getArmorBreakEffectID() => BreakEffect + LevelOffset;
    public int getArmorEquipEffectId() => EquipEffect + LevelOffset;

    /// <summary>White, blue, purple or orange: which of the effects that come in the colours of armour.</summary>
    internal int ArmorColour => (int)getArmorLv() is >= 2 and <= 4 and var level ? level - 1 : 0;

    int LevelOffset => (int)getArmorLv() > 4 ? 1 : ArmorColour;

    /// <summary>Shows an effect on the owner's chest.</summary>
    public void equipEffect(int effectId)
    {
        if (_char is { } player)
            BodyEffects.Hang(player, effectId, HumanBone.UpperChest);
    }
}
