namespace LastCamp.Game.Actions.Framework;

/// <summary>Takes buttons away from the player for a while, and with them what they do.</summary>
sealed class AFC_HideHudBtn_Cmd : AFC_Base_Cmd
{
    public override void execute()
    {
        if (Player is not { } player)
            return;
        // Saved once: a second run without a restore between would save its own values and lock the buttons for good.
        player.GetSkillPart().HudBefore.TryAdd(afcData, HudButtons.Of(player.charData));
        new HudButtons(Bool("hideAimBtn"), Bool("hideCgWeaponBtn"), Bool("hideReloadBtn"), Bool("hideWeaponBtn")).WriteTo(player.charData);
    }

    public override void Update(int curFrame)
    {
        if (curFrame == MaxFrame)
            Restore();
    }

    public override void onSwitchCmd() => Restore();

    void Restore()
    {
        if (Player is not { } player)
            return;
        if (player.GetSkillPart().HudBefore.Remove(afcData, out HudButtons before))
            before.WriteTo(player.charData);
        else if (!executed)
            // Whoever joined in the middle has the flags from a snapshot, but not what was there before.
            default(HudButtons).WriteTo(player.charData);
    }
}
