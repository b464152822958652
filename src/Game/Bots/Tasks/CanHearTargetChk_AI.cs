namespace LastCamp.Game.Bots;

/// <summary>Hears enemies nearby who move or fight, through walls as well.</summary>
public sealed class CanHearTargetChk_AI : SenseTask
{
    public int Radius = 20;
    public bool noChkAI;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        emenyforwardList.Clear();
        var enemies = new Enemies(bot);
        for (int i = 0; i < enemies.Count; i++)
        {
            if (enemies[i] is not { } enemy || !(enemy.charData.isMoving || enemy.charData.isInBattle) || (noChkAI && Spares(bot, enemy)))
                continue;
            if (SimMath.Distance(enemy.trans.Position, bot.trans.Position) < Radius)
                emenyforwardList.Add(enemy);
        }
        return Settle(bot);
    }
}
