/*
 * Sets the player's two hand and foot flags on its frame and undoes that when the action is
 * switched out. updateIK returns to the value saved in beginIK, while openUIHandIK is simply
 * turned off.
 */
namespace LastCamp.Game.Actions.Framework;

/// <summary>Switches the correction of hands and feet, and the support hand of characters shown in menus.</summary>
sealed class AFC_CharIK_Cmd : AFC_Base_Cmd
{
    /// <summary>
    /// Null while there is nothing to restore, so a switch without a run before it changes nothing.
    /// </summary>
    bool? beginIK;

    public override void execute()
    {
        if (GameSettings.IsServerPort)
            return;
        if (Player is not { AnimatorIKPart: { } ik } player)
        {
            LogNobody(Player is null);
            return;
        }
        beginIK = ik.updateIK;
        bool leftHand = Bool("isLeftHandIk");
        player.charData.openUIHandIK = leftHand;
        // The support hand alone is enough to turn the correction on.
        ik.updateIK = leftHand || Bool("isOpenIk");
    }

    public override void onSwitchCmd()
    {
        if (beginIK is not { } before || Player is not { AnimatorIKPart: { } ik } player)
            return;
        player.charData.openUIHandIK = false;
        ik.updateIK = before;
        beginIK = null;
    }

    public override void onReset() => beginIK = null;
}
