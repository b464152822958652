/*
 * Adds a move speed amount to the holder while its current base action fits a gait flagged in
 * Value2. onExecute works out the amount, and onUpdate adds it or takes it back when the fit
 * changes; applied remembers which of the two holds. On a renewal the old amount stays until
 * onExecute swaps it for the new one.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Makes the holder faster or slower, always or only in the gaits its row names.</summary>
sealed class BuffMoveSpeedProp : BuffBehaviour
{
    /// <summary>
    /// Entries 0 to 6 of Value2 each flag one gait, and entry 7 makes the speed hold in all of
    /// them.
    /// </summary>
    const int Gaits = 7, Always = 7, AllFlags = 8;

    int amount;
    bool applied;

    public override void onInit()
    {
        if (Value2.Length < AllFlags)
            DebugLog.LogError("BuffMoveSpeedProp errr", buff.buffData?.BuffId ?? 0);
    }

    public override void onExecute()
    {
        amount = Scaled(Value1);
        // On a first start nothing is added yet; onUpdate does that once the action fits.
        if (!applied)
            return;
        TakeBack();
        Add(Stat.MovePoint, amount);
    }

    public override void onUpdate()
    {
        bool fits = Fits(Data.currentBaseAction);
        // Acting only on a change keeps the amount from being added anew on each update.
        if (fits == applied)
            return;
        applied = fits;
        if (fits)
            Add(Stat.MovePoint, amount);
        else
            TakeBack();
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        // A renewed buff keeps its speed until the new amount is known.
        if (reSetLiftTimeClear)
            return;
        applied = false;
        base.onClearBuff(false);
    }

    bool Fits(string label)
    {
        if (At(Value2, Always) == 1)
            return true;
        for (int gait = 0; gait < Gaits; gait++)
        {
            if (At(Value2, gait) == 1 && Belongs(label, gait))
                return true;
        }
        return false;
    }

    /// <summary>
    /// A label can belong to several gaits, and one flagged gait is enough: Jump counts for gaits 0
    /// to 3, Stand for 0, 1, 4 and 5.
    /// </summary>
    static bool Belongs(string label, int gait) => gait switch
    {
        0 => label is GameEnum.ActionLabel.Walk or GameEnum.ActionLabel.DoubleJump or GameEnum.ActionLabel.Jump or GameEnum.ActionLabel.Stand,
        1 => label is GameEnum.ActionLabel.Run or GameEnum.ActionLabel.Jump or GameEnum.ActionLabel.DoubleJump or GameEnum.ActionLabel.Stand,
        2 => label is GameEnum.ActionLabel.Dash or GameEnum.ActionLabel.Jump or GameEnum.ActionLabel.DoubleJump,
        3 => label is GameEnum.ActionLabel.Jump or GameEnum.ActionLabel.DoubleJump,
        4 => label is GameEnum.ActionLabel.CrouchWalk or GameEnum.ActionLabel.Stand or GameEnum.ActionLabel.Crouch,
        5 => label is GameEnum.ActionLabel.CrouchRun or GameEnum.ActionLabel.Stand,
        _ => label is GameEnum.ActionLabel.PickUp,
    };
}
