namespace LastCamp.Game.Bots;

/// <summary>A task that waits for an event of its own bot. It hears it only while it runs.</summary>
public abstract class ListeningTask : BotTask
{
    EventDispatcher? heard;

    protected override void OnTaskStart()
    {
        // Never twice: who subscribes anew while an event runs would hear that event again.
        if (heard is null && Bot is { } bot)
            Listen(heard = bot.GetEvent());
    }

    protected override void OnTaskEnd()
    {
        if (heard is not null)
            Deafen(heard);
        heard = null;
    }

    protected abstract void Listen(EventDispatcher events);
    protected abstract void Deafen(EventDispatcher events);
}
