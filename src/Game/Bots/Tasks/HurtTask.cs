namespace LastCamp.Game.Bots;

/// <summary>Waits until somebody hurts the bot.</summary>
sealed class HurtTask(Func<Player, int, bool> minds) : ListeningTask
{
    const float TurnSpeed = 6.5f;

    internal static bool Any(Player bot, int attacker) => true;
    internal static bool InFight(Player bot, int attacker) => bot.charData.aIState == GameEnum.AIState.Attack;

    /// <summary>A bot that does not fight yet turns to whoever shot it.</summary>
    internal static bool OutOfFight(Player bot, int attacker)
    {
        if (attacker < 1 || bot.charData.aIState is GameEnum.AIState.Attack or GameEnum.AIState.SearchForTarget or GameEnum.AIState.FindCover)
            return false;
        // His own grenade, or a mate's, may have hurt him.
        if (ObjManager.Instance.GetCharacterByPvpId(attacker) is { } enemy && enemy.charData.camp != bot.charData.camp)
        {
            bot.FocusTarget = enemy;
            bot.CameraFocusChangeType(TurnSpeed, GameEnum.CameraFocusType.PlayTargetChest, false);
        }
        return true;
    }

    protected override (string Event, Delegate Listener) Hears() =>
        (SystemEvent.CHARACTER_ON_HURT, new DynamicDelegate.Callback<int>(attacker => isOver |= Bot is { } bot && minds(bot, attacker)));
}
