using BattleRoyalePhase = LastCamp.Game.Battle.BattleManager.BattleRoyalePhase;

namespace LastCamp.Game.Bots;

/// <summary>Waits for a battle royale to begin, and starts in the state that its phase asks for.</summary>
public sealed class BatRoyaleInitState_AI : BotTask
{
    protected override TaskResult OnTaskUpdate()
    {
        if (Bot is not { } bot || BattleManager.Instance is not { } battle)
            return TaskResult.Running;
        switch (battle.battleRoyalePhase)
        {
            case BattleRoyalePhase.None or BattleRoyalePhase.Waiting or BattleRoyalePhase.Finished or BattleRoyalePhase.Exited:
                return TaskResult.Running;
            case BattleRoyalePhase.Prepare:
                bot.charData.aIState = GameEnum.AIState.BattleRoyaleWaiting;
                break;
            case BattleRoyalePhase.Battle:
                // Who was sent to somebody is still on his way after a hit from elsewhere.
                if (bot.charData.aIState != GameEnum.AIState.BattleRoyaleSeekPlayer)
                    bot.charData.aIState = GameEnum.AIState.Patrol;
                break;
            case BattleRoyalePhase.AirshipFlyIn or BattleRoyalePhase.AirshipParachutable:
                bot.charData.aIState = GameEnum.AIState.BattleRoyaleJumping;
                break;
        }
        return TaskResult.Success;
    }
}
