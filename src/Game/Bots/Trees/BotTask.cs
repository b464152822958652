using System.Reflection;

namespace LastCamp.Game.Bots;

/// <summary>
/// One step of a bot's tree. Public fields are its settings. It never moves its bot: it gives the commands that a person's keys would give.
/// </summary>
public abstract class BotTask
{
    bool active;
    bool forgotten;

    /// <summary>As the tree's author writes it.</summary>
    public string Name { get; internal set; } = "";

    protected internal BotMind Mind { get; private set; } = null!;

    /// <summary>It has begun and neither ended nor been broken off.</summary>
    protected internal bool Active => active;

    /// <summary>The bot, as long as it has a character.</summary>
    protected Player? Bot => forgotten ? null : Mind.Bot;

    protected static float Step => AIManager.AIfixDeltaTime;

    internal virtual BotTask CopyFor(BotMind mind)
    {
        var copy = (BotTask)MemberwiseClone();
        copy.Mind = mind;
        return copy;
    }

    /// <summary>Once a thought while the task runs. It begins with the first, and anew after an end.</summary>
    internal TaskResult Tick()
    {
        if (!active)
        {
            active = true;
            OnTaskStart();
        }
        TaskResult result = OnTaskUpdate();
        if (result != TaskResult.Running)
            End();
        return result;
    }

    /// <summary>Breaks the task off, if it runs.</summary>
    internal void End()
    {
        if (!active)
            return;
        active = false;
        OnTaskEnd();
    }

    internal virtual void Awake()
    {
        forgotten = false;
        OnTaskAwake();
    }

    internal virtual void Describe(List<string> names)
    {
        if (active)
            names.Add(Name);
    }

    internal virtual void Reset()
    {
        OnTaskReset();
        forgotten = true;
    }

    /// <summary>The tree is being made ready for its bot.</summary>
    protected virtual void OnTaskAwake() { }

    protected virtual void OnTaskStart() { }
    protected abstract TaskResult OnTaskUpdate();

    /// <summary>The task has ended, or was broken off.</summary>
    protected virtual void OnTaskEnd() { }

    /// <summary>A tool puts the tree back to what its author wrote; until it is made ready again, the task has no bot.</summary>
    protected virtual void OnTaskReset() => DebugLog.LogError(Name + " OnReset", Mind.PvpId);

    /// <summary>Whether the bot may act: it lives, and the battle lets it.</summary>
    protected bool CanAct([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Player? bot)
    {
        bot = Bot;
        return CanAct(bot);
    }

    internal static bool CanAct([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] Player? bot) =>
        bot is not null && !bot.IsDeadState() && !bot.charData.isBeginNoCtrl;

    protected float Get(in Shared setting) => setting.In(Mind.Variables);
    protected void Set(ref Shared setting, float value) => setting = setting.With(value, Mind.Variables);

    // Settings are read once for each tree, so that looking them up may take its time.

    internal virtual Type? SettingType(string setting) => Field(setting)?.FieldType;
    internal virtual void Set(string setting, object value) => Field(setting)!.SetValue(this, value);

    /// <summary>Shared settings take the variable of their own name, if the tree has it.</summary>
    internal virtual void BindOwnNames(List<string> variables)
    {
        foreach (FieldInfo field in GetType().GetFields())
        {
            if (field.FieldType == typeof(Shared) && variables.IndexOf(field.Name) is >= 0 and var at)
                field.SetValue(this, Shared.Variable(at));
        }
    }

    FieldInfo? Field(string setting) => GetType().GetField(setting, BindingFlags.Instance | BindingFlags.Public);
}
