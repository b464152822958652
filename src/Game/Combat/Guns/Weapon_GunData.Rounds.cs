namespace LastCamp.Game.Combat;

public sealed partial class Weapon_GunData
{
    Gun? Gun => weapon as Gun;

    static GameEnum.BattleModeType Mode => GameSettings.Instance.modeType;

    /// <summary>In these modes a reload takes nothing from the reserve.</summary>
    public static bool HasEndlessReserve =>
        Mode is GameEnum.BattleModeType.TeamMode or GameEnum.BattleModeType.TrainingMode or GameEnum.BattleModeType.TeachMode;

    /// <summary>In battle royale the reserve is what lies in the bag.</summary>
    public static bool LoadsFromBag => Mode == GameEnum.BattleModeType.BattleRoyale;

    /// <summary>What the magazine holds with attachments and buffs.</summary>
    public int GetRealFullMagazine() => FullMagzine + (Gun?.SlotSystem?.GetMagazineExtra() ?? 0) + Player_FullMagzine;

    /// <summary>A larger magazine brings a larger reserve.</summary>
    public int GetRealBackMagzine() => GetRealFullMagazine() * BackMagzine / FullMagzine;

    /// <summary>How many rounds a reload can add.</summary>
    public int GetReloadCount() => Math.Min(CurrentBackMagzine, GetRealFullMagazine() - CurrentMagzine);

    public bool CanReload() => CurrentMagzine < GetRealFullMagazine() && CurrentBackMagzine > 0;

    /// <summary>Fills a gun that has just come into the battle. In battle royale ammunition has to be found.</summary>
    public void CheckDefaultFull()
    {
        if (weapon is not { itemData.defaultFull: true })
            return;
        CurrentMagzine = GetRealFullMagazine();
        CurrentBackMagzine = GetRealBackMagzine();
        if (Mode != GameEnum.BattleModeType.BattleRoyale)
            return;
        CurrentBackMagzine = 0;
        weapon.ownerPlayer?.GetBagPart().UpdateWeaponBackMagazime();
    }

    /// <summary>Fills the magazine as far as the reserve goes. Rounds above its size go back.</summary>
    public void FillMagzine()
    {
        int size = GetRealFullMagazine();
        if (HasEndlessReserve)
            CurrentMagzine = size;
        else
            Load(Math.Min(CurrentBackMagzine, size - CurrentMagzine));
        if (weapon is not null)
            weapon.itemData.ItemCount = CurrentMagzine;
    }

    public void FillSingleMagazine(int count)
    {
        if (Mode is GameEnum.BattleModeType.TeamMode or GameEnum.BattleModeType.TrainingMode)
            CurrentMagzine += count;
        else
            Load(count);
    }

    void Load(int count)
    {
        CurrentMagzine += count;
        CurrentBackMagzine -= count;
        if (LoadsFromBag && weapon?.ownerPlayer is { } owner)
            owner.GetBagPart().UseBagMagazine(weapon.getItemId(), count);
    }
}
