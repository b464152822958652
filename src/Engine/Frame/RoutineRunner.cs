/*
 * Keeps the unfinished routines in the order they were added and resumes them twice a frame: Step
 * takes the ordinary waits, StepFrameEnd those that wait for the frame's end.
 */
using System.Collections;

namespace LastCamp.Engine;

/// <summary>Steps all routines of a peer, oldest first.</summary>
sealed class RoutineRunner
{
    readonly List<Routine> all = [];

    internal Routine Start(Component owner, IEnumerator body)
    {
        var routine = new Routine(owner, body);
        // Runs the body to its first wait before returning; one that finishes at once is never
        // listed.
        routine.Step();
        if (!routine.Done)
            all.Add(routine);
        return routine;
    }

    internal void Stop(Component owner)
    {
        for (int i = 0; i < all.Count; i++)
        {
            if (ReferenceEquals(all[i].Owner, owner))
                all[i].Stop();
        }
    }

    internal void Step() => Step(frameEnd: false);

    internal void StepFrameEnd() => Step(frameEnd: true);

    void Step(bool frameEnd)
    {
        // The count is fixed beforehand, so routines started during this pass wait for a later
        // one. Finished ones leave only after the loop, which keeps the indices steady.
        int count = all.Count;
        for (int i = 0; i < count; i++)
        {
            if (all[i].WaitsForFrameEnd == frameEnd)
                all[i].Step();
        }
        all.RemoveAll(static r => r.Done);
    }
}
