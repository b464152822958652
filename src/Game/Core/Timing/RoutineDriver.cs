using System.Collections;

namespace LastCamp.Game.Core;

/// <summary>The component on which <see cref="RoutineHandler"/> lets its routines run.</summary>
public sealed class RoutineDriver : ComponentSingleton<RoutineDriver>
{
    public static Routine Run(IEnumerator routine)
    {
        RoutineDriver driver = Instance ?? new Node(nameof(RoutineDriver)) { KeepOnLoad = true }.Add<RoutineDriver>();
        return driver.StartRoutine(routine);
    }
}
