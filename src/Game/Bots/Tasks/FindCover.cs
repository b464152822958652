namespace LastCamp.Game.Bots;

/// <summary>Looks for the nearest place around where a wall stands between the bot and its enemy, and takes it as the goal to walk to.</summary>
public sealed class FindCover : BotTask
{
    const int Directions = 8;
    const float ChestHeight = 1.2f;

    static ReadOnlySpan<float> Distances => [4, 8, 12];

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot) || bot.FocusTarget is not { } enemy)
            return TaskResult.Failure;
        V3 at = bot.trans.Position, eye = enemy.RuleBone(HumanBone.Head);
        foreach (float distance in Distances)
        {
            for (int i = 0; i < Directions; i++)
            {
                V3 way = SimMath.Euler(0, i * 360f / Directions, 0) * new V3(0, 0, distance);
                if (!NavMesh.Nearest(at + way, 1, out V3 place) || !Physics.Line(eye, place + new V3(0, ChestHeight, 0), out _, LayerHelper.GetGroundLayerMask()))
                    continue;
                bot.charData.AFC_Pos = place;
                return TaskResult.Success;
            }
        }
        return TaskResult.Failure;
    }
}
