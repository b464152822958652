namespace LastCamp.Game.Bots;

/// <summary>A task that is done in one thought, as its kind says.</summary>
sealed class CheckTask(Check kind) : BotTask
{
    Shared value = new(kind.Usual);
    TaskResult yes = kind.Yes, no = kind.No;

    protected override TaskResult OnTaskUpdate()
    {
        float asked = Get(value);
        bool? answer = CanAct(out Player? bot) ? kind.Ask(bot, asked) : kind.Otherwise?.Invoke(bot, asked);
        return answer switch
        {
            true => yes,
            false => no,
            null => TaskResult.Failure,
        };
    }

    internal override Type? SettingType(string setting) =>
        setting == "" ? null
        : setting == kind.Setting ? kind.Kind
        : setting == kind.YesSetting || setting == kind.NoSetting ? typeof(TaskResult)
        : null;

    internal override void Set(string setting, object value)
    {
        if (setting == kind.Setting)
            this.value = value as Shared? ?? new Shared(Convert.ToSingle(value, System.Globalization.CultureInfo.InvariantCulture));
        else if (setting == kind.YesSetting)
            yes = (TaskResult)value;
        else
            no = (TaskResult)value;
    }

    internal override void BindOwnNames(List<string> variables)
    {
        if (kind.Kind == typeof(Shared) && variables.IndexOf(kind.Setting) is >= 0 and var at)
            value = Shared.Variable(at);
    }
}
