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
    }

    /// <summary>Puts the eye where the watched one's own rig looks from.</summary>
    public void Place()
    {
        if (watched is { isRecycleState: false } && watched.cameraCtrl && CameraManager.Instance?.mainCameraTrans is { } eye)
            (eye.Position, eye.Rotation) = (watched.cameraCtrl.Node.Position, watched.cameraCtrl.Node.Rotation);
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
