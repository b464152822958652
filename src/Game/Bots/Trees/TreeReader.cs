/*
 * Builds a tree of tasks by recursion: Read tells the written form, Task makes and fills a named
 * kind, All gathers lists and ReadPart follows shared parts. What cannot be read is logged by
 * Refuse and comes back as null; lists and selectors leave it out, so the rest is still built. The
 * order of variables matters, since a shared setting keeps only the index of its name.
 */
using System.Reflection;

namespace LastCamp.Game.Bots;

/// <summary>Makes tasks out of an authored tree. Everything unknown is reported with its place.</summary>
sealed class TreeReader(List<string> variables, SourceValue? parts)
{
    /// <summary>The task that a value describes, or null after saying why in the log.</summary>
    internal BotTask? Read(SourceValue v)
    {
        if (v.Text is ['@', .. string part])
            return ReadPart(v, part);
        if (v.Items is { } row)
            return new SequenceTask { Children = All(row) };
        if (v.Text is { } plain)
            return Task(plain, v, null);
        // Exactly one member: with two names it would be open which one is the task.
        if (v.Members is [var (name, settings)])
            return Task(name, v, settings);
        return Refuse(v, "a task is written \"Name\" or {\"Name\": {its settings}}, several tasks as a list");
    }

    int depth;

    BotTask? ReadPart(SourceValue at, string name)
    {
        if (parts?[name] is not { } part)
            return Refuse(at, $"there is no part '{name}'");
        // Eleven parts may be open inside one another and the twelfth is refused, which ends the
        // recursion of a part that names itself.
        if (depth > 10)
            return Refuse(at, $"part '{name}' contains itself");
        depth++;
        BotTask? task = Read(part);
        depth--;
        return task;
    }

    BotTask? Task(string name, SourceValue at, SourceValue? settings)
    {
        if (TaskKinds.Make(name) is not { } task)
            return Refuse(at, $"there is no task '{name}'");
        task.Name = name;
        switch (task)
        {
            // A selector is a Composite too, but its members are branch names and not tasks, so it
            // needs its own case first.
            case SelectorTask selector:
                foreach ((string branch, SourceValue way) in settings?.Members ?? [])
                    selector.Add(branch, Read(way));
                break;
            case Composite composite:
                // A list gives several children, any other value is read as a single child, and no
                // settings leave none, which is refused below.
                composite.Children = settings?.Items is { } items ? All(items) : settings is not null && Read(settings) is { } only ? [only] : [];
                break;
            default:
                Fill(task, settings);
                break;
        }
        return task is Composite { Children.Length: 0 } ? Refuse(at, $"'{name}' has nothing to do") : task;
    }

    BotTask[] All(IReadOnlyList<SourceValue> items)
    {
        var tasks = new List<BotTask>(items.Count);
        foreach (SourceValue item in items)
        {
            if (Read(item) is { } task)
                tasks.Add(task);
        }
        return [.. tasks];
    }

    void Fill(BotTask task, SourceValue? settings)
    {
        // Comes before the written settings, so that a written one replaces the binding by name.
        task.BindOwnNames(variables);
        if (settings is { Members: null })
            Refuse(settings, "settings are written {\"name\": value}");
        foreach ((string name, SourceValue value) in settings?.Members ?? [])
        {
            if (task.SettingType(name) is not { } type)
                Refuse(value, $"{task.Name} has no setting '{name}'");
            else if (ValueOf(value, type) is { } read)
                task.Set(name, read);
        }
    }

    object? ValueOf(SourceValue v, Type type)
    {
        // For a shared setting, text is the name of a variable; a number falls through and becomes
        // the task's own value.
        if (type == typeof(Shared) && v.Text is { } variable)
            return variables.IndexOf(variable) is >= 0 and var at ? Shared.Variable(at) : Refuse(v, $"the tree has no variable '{variable}'");
        // A number fits an int only when whole: 3 is taken, 2.5 refused. Enum.TryParse would also
        // accept digits such as "7", hence the look at the first character, which comes after
        // parsing because empty text has none.
        object? value = v switch
        {
            { Number: { } n } when type == typeof(Shared) => new Shared((float)n),
            { Number: { } n } when type == typeof(float) => (float)n,
            { Number: { } n } when type == typeof(int) && n == (int)n => (int)n,
            { Truth: { } b } when type == typeof(bool) => b,
            { Text: { } text } when type.IsEnum && Enum.TryParse(type, text, out object? named) && !char.IsAsciiDigit(text[0]) => named,
            _ => null,
        };
        return value ?? Refuse(v, $"this is no {type.Name}");
    }

    static BotTask? Refuse(SourceValue at, string why)
    {
        Log.Write(Level.Error, $"{at}: {why}");
        return null;
    }
}
