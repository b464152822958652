namespace LastCamp.Game.Actions.Framework;

/// <summary>One layer of a character: what runs there, what ran before and what was started last.</summary>
sealed class ActionSlot
{
    const int MaxUndos = 4;
    const int MaxStarts = 16;

    internal ActionBase? Running;
    internal string LastName = "";
    internal string NextName = "";

    /// <summary>Frames for which it stands still.</summary>
    internal int Rest;

    int starts;

    /// <summary>Begins an action that was put here. Timelines that start each other on their first frames are stopped.</summary>
    internal void Begin(ActionBase action, int frame, ActionParams args)
    {
        if (starts >= MaxStarts)
        {
            DebugLog.LogError("actions start each other in a circle", action.poolname);
            return;
        }
        starts++;
        Rest = 0;
        try
        {
            action.Begin(frame, args);
        }
        finally
        {
            starts--;
        }
    }

    /// <summary>
    /// Ends what runs here. An undo may start another label on this very layer; that one ends too, or it would be lost.
    /// </summary>
    internal void Clear(bool switchAction)
    {
        for (int undos = 0; Running is { } old; undos++)
        {
            // Two undos that start each other's label would never come to an end.
            if (switchAction && undos < MaxUndos)
            {
                old.SwitchOut();
                if (Running != old || !old.IsSwitchedOut)
                    continue;
            }
            Running = null;
            old.recycleSelf();
        }
    }
}
