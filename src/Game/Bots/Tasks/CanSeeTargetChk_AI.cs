namespace LastCamp.Game.Bots;

/// <summary>Sees the nearest enemy ahead.</summary>
public sealed class CanSeeTargetChk_AI : SenseTask
{
    public float FovAngle = 45; // half of the cone
    public float Radius = 60;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        emenyforwardList.Clear();
        var enemies = new Enemies(bot);
        for (int i = 0; i < enemies.Count; i++)
        {
            if (enemies[i] is { } enemy && Sees(bot, enemy, Radius, FovAngle))
                emenyforwardList.Add(enemy);
        }
        return Settle(bot);
    }
}
