namespace LastCamp.Game.Bots;

/// <summary>Hears enemies nearby who move or fight, through walls as well.</summary>
public sealed class CanHearTargetChk_AI : SenseTask
{
    public int Radius = 20;
    public bool noChkAI;

    protected override bool Notices(Player bot, Player enemy) =>
        (enemy.charData.isMoving || enemy.charData.isInBattle) && !(noChkAI && Spares(bot, enemy)) && SimMath.Distance(enemy.trans.Position, bot.trans.Position) < Radius;
}
