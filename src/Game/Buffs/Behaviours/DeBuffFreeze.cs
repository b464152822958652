namespace LastCamp.Game.Buffs;

/// <summary>The holder stands frozen, and goes on with what it did when the last frost on it ends.</summary>
sealed class DeBuffFreeze : BuffBehaviour
{
    const int Frozen = GameEnum.CharState.Char_Freeze;

    /// <summary>The state before the frost, or 0.</summary>
    int lastState;

    public override void onExecute()
    {
        // Who is down stays down: getting up into that state again would count as another fall.
        if (Player is not { } player || player.GetCurStateID() is var state && state is Frozen or GameEnum.CharState.Char_NearDeath)
            return;
        // A stagger forgets its hit when it is left, so there is nothing to go on with.
        lastState = state == GameEnum.CharState.Char_Hurt ? GameEnum.CharState.Char_Idle : state;
        player.ChangeState(Frozen, null, true);
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (Player is not { } player)
            return;
        if (Other(player) is { } other)
        {
            if (other.lastState == 0)
                other.lastState = lastState;
        }
        else if (player.GetCurStateID() == Frozen)
        {
            // The frost has no end of its own. Who came frozen out of a snapshot remembers nothing.
            player.ChangeState(lastState != 0 ? lastState : GameEnum.CharState.Char_Idle, null, true);
            // Water takes nobody who asks; it finds the thawed swimmer by itself.
            if (player.GetCurStateID() == Frozen)
                player.ChangeState(GameEnum.CharState.Char_Idle, null, true);
        }
        lastState = 0;
    }

    /// <summary>The frost of another buff that still lasts.</summary>
    DeBuffFreeze? Other(Player player)
    {
        foreach (Buff held in player.GetBuffPart().BuffQueue)
        {
            if (held.isFinished || held == buff)
                continue;
            foreach (BuffOneProp prop in held.propList)
            {
                if (prop is DeBuffFreeze frost)
                    return frost;
            }
        }
        return null;
    }
}
