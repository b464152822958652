/*
 * Raises the beGod flag on the holder's data when the buff starts and lowers it when the buff is
 * cleared, telling the interface each time if the camera follows the holder.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Nothing hurts the holder, and its edges glow.</summary>
sealed class BuffBeGodProp : BuffBehaviour
{
    public override void onExecute()
    {
        if (Holder is not { } who)
            return;
        Data.beGod = true;
        // The flag above is set on a server port too; the material overrides below are skipped
        // there.
        if (GameSettings.IsServerPort)
            return;
        Overrides block = who.getMatBlock();
        block.Clear();
        who.SetEdgeActive(true);
        block.Set(ShaderPropertyName.EdgeColorID, ColorHelper.beGodColor);
        block.Set(ShaderPropertyName.EdgeWidthID, 0.4f);
        block.Set(ShaderPropertyName.EdgePowerID, 0.86f);
        who.setMatBlock();
        Tell(who);
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (Holder is not { charData: { } data } who)
            return;
        data.beGod = false;
        Tell(who);
        who.cancelHitBlink();
    }

    void Tell(Character who)
    {
        if (who.isCamTarget())
            EventCenter.sendForLua(SystemEvent.UI_BE_GOD_SHOW, buff);
    }
}
