using System.Collections;

namespace LastCamp.Game.Core;

/// <summary>Runs a routine on a component of its own, and lets others wait for its end.</summary>
public sealed class RoutineRunner : LazySingleton<RoutineRunner>
{
    /// <summary>Starts a routine; who yields the answer waits until it has ended.</summary>
    public static IEnumerator Run(IEnumerator routine) => WaitFor(Instance.StartRoutine(routine));
    public static IEnumerator RunRoutine(IEnumerator routine) => Run(routine);

    static IEnumerator WaitFor(Routine routine)
    {
        yield return routine;
    }
}
