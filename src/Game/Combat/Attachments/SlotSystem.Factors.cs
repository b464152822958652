/*
 * Adds up what the fitted attachments do to their gun. Each query walks Slots afresh and nothing
 * is cached, so a fitting or removal counts from the next call on. The rates share Factor, while
 * rounds, damage and body parts have sums of their own, and most questions about the scope go
 * through GetScope. An attachment whose SlotData is null adds nothing to the sums.
 */
namespace LastCamp.Game.Combat;

public sealed partial class SlotSystem
{
    /// <summary>
    /// Also used when a scope is fitted but has no data row.
    /// </summary>
    const float NoScopeMagnification = 2;

    public float GetYawRate() => Factor(static row => row.DeRecoilRateYaw);
    public float GetPitchRate() => Factor(static row => row.DeRecoilRatePitch);
    public float GetHipAccuracyRate() => Factor(static row => row.DeHipFireAcc);
    public float GetAimAccuracyRate() => Factor(static row => row.DeAimFireAcc);
    public float GetMotionSpreadRate() => Factor(static row => row.DeMotionAcc);
    public float GetFireRateFactor() => Factor(static row => row.DeFireRate);
    public float GetScopeTimeRate() => Factor(static row => row.DeScopeTime);
    public float GetReloadTimeRate() => Factor(static row => row.DeReloadTime);
    public float GetFireFieldInc() => Factor(static row => row.AddFireField);
    public float GetSpeedRate() => Factor(static row => row.DeSpeed);
    public float GetAimSpeedRate() => Factor(static row => row.DeAimSpeed);
    public float GetHitUpRate() => Factor(static row => row.DehitScreenUp);
    public float GetDashFireTimeRate() => Factor(static row => row.DeDashFireTime);

    /// <summary>Rounds on top of the gun's own magazine.</summary>
    public int GetMagazineExtra()
    {
        int extra = 0;
        for (int i = 0; i < Slots.Count; i++)
            extra += Slots[i].SlotData?.DeMagzine ?? 0;
        return extra;
    }

    /// <summary>Damage added in one band of distance; the last entry of an attachment holds for all bands beyond.</summary>
    public int GetAddDamage(int index)
    {
        int sum = 0;
        for (int i = 0; i < Slots.Count; i++)
        {
            // An index past the end reads the last band: with bands 5 and 3, index 4 adds 3. Empty
            // arrays are skipped first, because Math.Clamp throws when its upper bound is -1.
            if (Slots[i].SlotData?.AddDamage is { Length: > 0 } bands)
                sum += bands[Math.Clamp(index, 0, bands.Length - 1)];
        }
        return sum;
    }

    public float GetPartDamageRate(GameEnum.HitPos pos)
    {
        float sum = 0;
        for (int i = 0; i < Slots.Count; i++)
        {
            // Unlike the distance bands, a part beyond the array adds nothing. The cast to uint
            // turns a negative value into a huge one, so a single comparison guards both ends.
            if (Slots[i].SlotData?.AddPartDmgRate is { } parts && (uint)pos < (uint)parts.Length)
                sum += parts[(int)pos];
        }
        return sum;
    }

    public bool HasScope() => GetScope() is not null;

    /// <summary>
    /// Slots keeps the order of fitting, so the scope fitted earliest is the one that answers.
    /// </summary>
    public Scope? GetScope()
    {
        for (int i = 0; i < Slots.Count; i++)
        {
            if (Slots[i] is Scope scope)
                return scope;
        }
        return null;
    }

    public GameEnum.GunSlotType GetScopeType() => GetScope()?.SlotType ?? GameEnum.GunSlotType.Null;

    /// <summary>The picture of the scope.</summary>
    public string GetScopeName() => GetScope()?.SlotData?.ScopeUrl ?? "";

    public int GetScopeEffect() => GetScope()?.SlotData?.ScopeEffectId ?? 1;

    public float GetCurMagnification()
    {
        if (GetScope()?.SlotData is not { } row)
            return NoScopeMagnification;
        return GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale ? row.BrMagnification : row.Magnification;
    }

    /// <summary>A scope that fills the screen is fitted.</summary>
    public bool HasMultiScope()
    {
        for (int i = 0; i < Slots.Count; i++)
        {
            // Looks at all scopes, not just the one GetScope returns; a magnification equal to
            // UI_ScopeNum already counts.
            if (Slots[i] is Scope { SlotData: { } row } && row.Magnification >= UI_ScopeNum)
                return true;
        }
        return false;
    }

    public bool HasSliencer()
    {
        for (int i = 0; i < Slots.Count; i++)
        {
            if (SlotHelper.BelongToSliencers(Slots[i].getItemId()))
                return true;
        }
        return false;
    }

    // The columns hold percentage points on top of 100.
    float Factor(Func<ExcelData.SlotPropertiesItem, float> column)
    {
        // Points are added, not multiplied: columns of -10 and -20 leave 70, hence a factor of
        // 0.7. With nothing fitted the factor is 1.
        float percent = 100;
        for (int i = 0; i < Slots.Count; i++)
        {
            if (Slots[i].SlotData is { } row)
                percent += column(row);
        }
        // Points that sum to less than -100 would turn the factor negative, so it stops at 0.
        return Math.Max(0, percent) * 0.01f;
    }
}
