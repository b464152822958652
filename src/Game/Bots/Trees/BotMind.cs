namespace LastCamp.Game.Bots;

/// <summary>The running tree of one bot. It stays with the bot's battle id, also while the bot is dead.</summary>
public sealed class BotMind : Component
{
    BotTask? root;
    bool runs, thinks, stopSoon, restartSoon;

    public int PvpId { get; private set; }

    /// <summary>The bot's character; none while it is dead and gone.</summary>
    public Player? Bot { get; private set; }

    internal float[] Variables { get; private set; } = [];

    internal void Take(BotTree tree, int pvpId)
    {
        PvpId = pvpId;
        if (tree.Copy(this) is { } copy)
            (root, Variables) = copy;
    }

    /// <summary>Begins at the root, with the bot that the battle id has now.</summary>
    internal void Restart()
    {
        if (thinks)
        {
            restartSoon = true;
            return;
        }
        Stop();
        runs = true;
        FindBot();
        root?.Awake();
    }

    internal void Stop()
    {
        runs = restartSoon = false;
        // A command may kill the bot that gives it: its tasks must not end in the middle of their own step.
        if (thinks)
            stopSoon = true;
        else
            root?.End();
    }

    internal void Pause() => runs = false;
    internal void Resume() => runs = true;

    internal void Think()
    {
        if (!runs || thinks)
            return;
        thinks = true;
        FindBot();
        root?.Tick();
        thinks = false;
        if (stopSoon)
        {
            stopSoon = false;
            root?.End();
        }
        if (restartSoon)
        {
            restartSoon = false;
            Restart();
        }
    }

    /// <summary>What the bot is doing, from the root down, for tools.</summary>
    public string Doing
    {
        get
        {
            var names = new List<string>();
            root?.Describe(names);
            return string.Join('/', names);
        }
    }

    protected override void OnDispose()
    {
        runs = false;
        root?.End();
        Bot = null;
    }

    void FindBot() => Bot = ObjManager.Instance.GetCharacterByPvpId(PvpId);
}
