using System.Collections;

namespace LastCamp.Game.Core;

/// <summary>The component on which <see cref="RoutineHandler"/> lets its routines run.</summary>
public sealed class RoutineDriver : LazySingleton<RoutineDriver>
{
    public static Routine Run(IEnumerator routine) => Instance.StartRoutine(routine);
}
