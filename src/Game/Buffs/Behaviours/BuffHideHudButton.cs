/*
 * Writes four hide flags to the holder's data from Value1, where 1 hides a button, and puts the
 * saved flags back when the buff is cleared.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Takes buttons off the holder's screen, and gives them back as they were.</summary>
sealed class BuffHideHudButton : BuffBehaviour
{
    (bool Aim, bool Change, bool Reload, bool Weapon) before;
    bool hides;

    public override void onExecute()
    {
        if (Holder is not { } who)
            return;
        before = (Data.hideAimBtn, Data.hideCgWeaponBtn, Data.hideReloadBtn, Data.hideWeaponBtn);
        // Without this mark, clearing a buff that started with no holder would write four false
        // flags that were never saved.
        hides = true;
        Set((Value1[0] == 1, Value1[1] == 1, Value1[2] == 1, Value1[3] == 1));
        if (Data.hideAimBtn)
            who.GetCmdPart().On_Aimming(0);
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (hides && Holder is { charData: not null })
            Set(before);
        hides = false;
    }

    void Set((bool Aim, bool Change, bool Reload, bool Weapon) hidden) =>
        (Data.hideAimBtn, Data.hideCgWeaponBtn, Data.hideReloadBtn, Data.hideWeaponBtn) = hidden;
}
