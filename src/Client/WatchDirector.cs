using LastCamp.Game.Controls;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Client;

/// <summary>Chooses whom one watches: somebody who fights, for a while, and nobody who is dead.</summary>
sealed class WatchDirector
{
    const float Longest = 14, Shortest = 4;

    Player? watched;
    float since;

    public void Follow(float now)
    {
        if (CameraManager.Instance is not { } cameras)
            return;
        bool gone = watched is null || watched.isRecycleState || watched.IsDeadState();
        float shown = now - since;
        if (!gone && (shown < Shortest || (shown < Longest && Fights(watched!))))
            return;
        Player? next = null;
        float best = float.MinValue;
        foreach (Player player in ObjManager.Instance.playerOnList)
        {
            if (player.isRecycleState || player.IsDeadState())
                continue;
            float worth = (Fights(player) ? 100 : 0) - NearestEnemy(player) - (ReferenceEquals(player, watched) ? 30 : 0);
            if (worth > best)
                (best, next) = (worth, player);
        }
        if (next is null || ReferenceEquals(next, watched))
            return;
        (watched, since) = (next, now);
        cameras.FocusPlayer(next);
    }

    static bool Fights(Player player) => player.charData.Btn_Fire;

    static float NearestEnemy(Player player)
    {
        float nearest = 200;
        foreach (Player other in ObjManager.Instance.playerOnList)
        {
            if (other.charData.camp != player.charData.camp && !other.IsDeadState())
                nearest = MathF.Min(nearest, SimMath.Distance(other.nodeTrans.Position, player.nodeTrans.Position));
        }
        return nearest;
    }
}
