namespace LastCamp.Game.Bots;

/// <summary>
/// Looks for the nearest place and takes it as the goal to walk to: one that a wall hides from the bot's enemy, or round the goal one from which he
/// can be shot at.
/// </summary>
sealed class FindPlace(bool hidden) : BotTask
{
    internal const float FarthestView = 16;

    const int Directions = 8;
    const float ChestHeight = 1.2f;

    ReadOnlySpan<float> Distances => hidden ? [4, 8, 12] : [0, 4, 8, FarthestView];

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot) || bot.FocusTarget is not { } enemy)
            return TaskResult.Failure;
        V3 from = hidden ? bot.trans.Position : bot.charData.AFC_Pos, there = enemy.RuleBone(hidden ? HumanBone.Head : HumanBone.UpperChest);
        float reach = hidden ? float.MaxValue : SenseTask.GunRange(bot.weaponSystem.getGun(), nameof(FindPlace)) ?? 0;
        foreach (float distance in Distances)
        {
            for (int i = 0; i < (distance > 0 ? Directions : 1); i++)
            {
                V3 way = SimMath.Euler(0, i * 360f / Directions, 0) * new V3(0, 0, distance);
                if (!NavMesh.Nearest(from + way, 1, out V3 place) || SimMath.Distance(place, there) > reach
                    || Physics.Line(there, place + new V3(0, ChestHeight, 0), out _, LayerHelper.GetGroundLayerMask()) != hidden)
                    continue;
                bot.charData.AFC_Pos = place;
                return TaskResult.Success;
            }
        }
        return TaskResult.Failure;
    }
}
