namespace LastCamp.Game.Bots;

/// <summary>A task that waits for an event of its own bot. It hears it only while it runs.</summary>
public abstract class ListeningTask : BotTask
{
    (string Event, Delegate Listener) heard;
    EventDispatcher? events;

    /// <summary>What the task waits for has come.</summary>
    protected bool isOver;

    /// <summary>Names the event and what happens then; asked once for each bot.</summary>
    protected abstract (string Event, Delegate Listener) Hears();

    protected override void OnTaskAwake()
    {
        if (heard.Event is null)
            heard = Hears();
    }

    protected override void OnTaskStart()
    {
        isOver = false;
        // Never twice: who subscribes anew while an event runs would hear that event again.
        if (events is null && Bot is { } bot)
            (events = bot.GetEvent()).Add(heard.Event, heard.Listener);
    }

    protected override TaskResult OnTaskUpdate() => !CanAct(out _) ? TaskResult.Failure : isOver ? TaskResult.Success : TaskResult.Running;

    protected override void OnTaskEnd()
    {
        events?.Remove(heard.Event, heard.Listener);
        events = null;
    }
}
