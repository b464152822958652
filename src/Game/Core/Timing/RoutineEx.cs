using System.Collections;

namespace LastCamp.Game.Core;

/// <summary>Starts routines for code that has no component of its own.</summary>
public static class RoutineEx
{
    public static RoutineHandler Start(IEnumerator? routine)
    {
        var handler = new RoutineHandler(routine);
        handler.Start();
        return handler;
    }
}
