using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Client;

/// <summary>Chooses whom one watches: somebody who fights or soon will, and for long enough to see how it ends.</summary>
sealed class WatchDirector
{
    // In seconds
    const float Shortest = 3, AfterFight = 1.5f, AfterDeath = 1.2f;

    // In metres of distance from the nearest enemy
    const float FightBonus = 100, StayBonus = 12, NoEnemy = 200;

    float since, lastFought, lastAlive;

    public Player? Watched { get; private set; }

    public void Follow(float now)
    {
        if (Watched is { isRecycleState: false } watched && Keeps(watched, now))
            return;
        Player? next = null;
        float best = float.MinValue;
        foreach (Player player in ObjManager.Instance.playerOnList)
        {
            if (!Lives(player))
                continue;
            float worth = (Fights(player) ? FightBonus : 0) + (ReferenceEquals(player, Watched) ? StayBonus : 0) - NearestEnemy(player);
            if (worth > best)
                (best, next) = (worth, player);
        }
        if (!ReferenceEquals(next, Watched))
            (Watched, since, lastAlive) = (next, now, now);
    }

    bool Keeps(Player watched, float now)
    {
        if (!Lives(watched))
            return now - lastAlive < AfterDeath;
        lastAlive = now;
        if (Fights(watched))
            lastFought = now;
        return now - since < Shortest || now - lastFought < AfterFight;
    }

    static bool Lives(Player player) => !player.isRecycleState && !player.IsDeadState();
    static bool Fights(Player player) => player.charData.Btn_Fire && ChaseCamera.EnemyInSight(player) is not null;

    static float NearestEnemy(Player player)
    {
        float nearest = NoEnemy;
        foreach (Player other in ObjManager.Instance.playerOnList)
        {
            if (other.charData.camp != player.charData.camp && Lives(other))
                nearest = MathF.Min(nearest, SimMath.Distance(other.nodeTrans.Position, player.nodeTrans.Position));
        }
        return nearest;
    }
}
