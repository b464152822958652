using LastCamp.Game;
using LastCamp.Game.Core;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Counts who falls before the ring of a round first moves, who after that, and whom the ring itself kills.</summary>
sealed class RingToll : IDisposable
{
    readonly DynamicDelegate.Callback<KillInfo> killed;
    int before, after, through;

    public RingToll()
    {
        killed = OnKilled;
        EventCenter.eventDispatcher.addListener(SystemEvent.CHARACTER_ON_KILLED, killed);
    }

    public void Dispose() => EventCenter.eventDispatcher.removeListener(SystemEvent.CHARACTER_ON_KILLED, killed);

    /// <summary>Says nothing of battles without a ring.</summary>
    public void Tell()
    {
        if (before + after > 0)
            Console.WriteLine($"fell before the ring moved {before}, after that {after}, of them through the ring {through}");
    }

    void OnKilled(KillInfo kill)
    {
        if (PoisonCircleManager.Instance?.FirstCircle is not { } ring)
            return;
        // The first stage is the whole map; its successor is the first that closes.
        bool moved = ring.CurrentIndex > 1 || (ring.CurrentIndex == 1 && ring.Status is PoisonCircleStatus.Shrink or PoisonCircleStatus.ShrinkEnd);
        if (moved)
            after++;
        else
            before++;
        through += kill.damageType == GameEnum.DamageType.PoisonCircle ? 1 : 0;
    }
}
