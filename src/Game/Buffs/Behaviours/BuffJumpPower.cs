/*
 * Raises both jump powers, replaces the gravity and zeroes the stamina cost of both jumps.
 * Clearing restores all five values from the character's table row or, if there is none, undoes
 * the additions and puts the saved costs back.
 */
namespace LastCamp.Game.Buffs;

/// <summary>The holder jumps higher, falls otherwise and pays nothing for it.</summary>
sealed class BuffJumpPower : BuffBehaviour
{
    int lastJumpCost, lastDoubleJumpCost;
    /// <summary>
    /// Keeps a clear without a start, or a second clear, from subtracting the jump powers again.
    /// </summary>
    bool applied;

    public override void onExecute()
    {
        if (Holder is null)
            return;
        CharData d = Data;
        d.jumpPower += Value1[0];
        d.doubleJumpPower += Value1[1];
        // Unlike the powers above, gravity is replaced, so Value1[2] is a whole value and not a
        // difference.
        d.GravityPower = Value1[2];
        (lastJumpCost, lastDoubleJumpCost) = (d.StamCost_Jump, d.StamCost_DoubleJump);
        d.StamCost_Jump = d.StamCost_DoubleJump = 0;
        applied = true;
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (!applied || Holder is not { charData: { } d } who)
            return;
        applied = false;
        if (ExcelData.Character.TryGetValue(d.charId, out ExcelData.CharacterItem? row))
        {
            (d.jumpPower, d.doubleJumpPower, d.GravityPower) = (row.JumpPower, row.DoubleJumpPower, row.GravityPower);
            (d.StamCost_Jump, d.StamCost_DoubleJump) = (row.StamCostJump, row.StamCostDoubleJump);
            return;
        }
        d.jumpPower -= Value1[0];
        d.doubleJumpPower -= Value1[1];
        d.GravityPower = who.GetMovePart().GravityPower;
        (d.StamCost_Jump, d.StamCost_DoubleJump) = (lastJumpCost, lastDoubleJumpCost);
    }
}
