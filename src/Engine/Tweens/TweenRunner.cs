/*
 * Advances each free tween once per Run and afterwards drops those that were killed or taken into
 * a sequence.
 */
namespace LastCamp.Engine;

/// <summary>Moves all tweens of a peer, oldest first, after the routines.</summary>
sealed class TweenRunner
{
    readonly List<Tween> all = [];

    internal void Add(Tween tween) => all.Add(tween);

    internal void Run()
    {
        // Taken beforehand, so tweens that callbacks add wait for the next Run.
        int count = all.Count;
        float dt = Time.Delta;
        for (int i = 0; i < count; i++)
        {
            Tween t = all[i];
            if (t.Nested || t.Killed)
                continue;
            if (t.HasOwner && EngineObject.Gone(t.Owner))
            {
                t.KillSilently();
                continue;
            }
            try
            {
                t.Advance(dt);
            }
            catch (Exception e)
            {
                // One failing getter or setter ends its own tween, not the pass.
                Log.Caught(e);
                t.KillSilently();
            }
        }
        // Only after the loop, which goes by index.
        all.RemoveAll(static t => t.Nested || t.Killed);
    }
}
