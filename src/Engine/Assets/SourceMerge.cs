namespace LastCamp.Engine;

/// <summary>Lays one authored value over another, the way a template changes the one it starts from.</summary>
public static class SourceMerge
{
    /// <summary>
    /// Objects merge by key, "components" by type, "children" by name; every other list is replaced.
    /// Of several alike, the first changes the first, the second the second.
    /// </summary>
    public static SourceValue Merge(SourceValue low, SourceValue high)
    {
        if (low.Members is not { } under || high.Members is not { } over)
            return high;

        var all = new List<KeyValuePair<string, SourceValue>>(under);
        foreach ((string key, SourceValue value) in over)
        {
            int i = all.FindIndex(m => m.Key == key);
            if (i < 0)
                all.Add(new(key, value));
            else
                all[i] = new(key, MergeMember(key, all[i].Value, value));
        }
        return new SourceValue(all, high.File, high.Line);
    }

    static SourceValue MergeMember(string key, SourceValue low, SourceValue high)
    {
        string? by = key switch { "components" => "type", "children" => "name", _ => null };
        if (by is null || low.Items is not { } under || high.Items is not { } over)
            return Merge(low, high);

        var all = new List<SourceValue>(under);
        var changed = new HashSet<int>();
        foreach (SourceValue item in over)
        {
            string? name = item[by]?.Text;
            int i = name is null ? -1 : Enumerable.Range(0, under.Count).FirstOrDefault(n => under[n][by]?.Text == name && !changed.Contains(n), -1);
            if (i < 0)
            {
                all.Add(item);
                continue;
            }
            changed.Add(i);
            all[i] = Merge(under[i], item);
        }
        return new SourceValue(all, high.File, high.Line);
    }

    /// <summary>
    /// Replaces "base" and "template" by what they name, in the whole tree of nodes. <paramref name="find"/> gives another file's value by path.
    /// </summary>
    public static SourceValue Resolve(SourceValue value, Func<string, SourceValue?> find) => Resolve(value, find, []);

    static SourceValue Resolve(SourceValue value, Func<string, SourceValue?> find, List<string> open)
    {
        if (value.Members is null)
            return value;

        int before = open.Count;
        while ((value["template"] ?? value["base"]) is { } link)
        {
            string key = value["template"] is null ? "base" : "template";
            string path = (link.Text ?? "").TrimStart('@');
            SourceValue own = Without(value, key);
            if (open.Contains(path))
            {
                link.Complain($"'{path}' starts from itself");
                value = own;
                continue;
            }
            SourceValue? start = path == "" ? null : find(path);
            if (start is null)
                link.Complain($"no {key} '{link.Text}'");
            else
                open.Add(path);
            value = start is null ? own : Merge(start, own);
        }

        if (value["children"]?.Items is { Count: > 0 } children)
        {
            var resolved = children.Select(c => Resolve(c, find, open)).ToList();
            var members = value.Members!.Select(m => m.Key == "children" ? new(m.Key, new SourceValue(resolved, m.Value.File, m.Value.Line)) : m);
            value = new SourceValue(members.ToList(), value.File, value.Line);
        }
        open.RemoveRange(before, open.Count - before);
        return value;
    }

    static SourceValue Without(SourceValue value, string key) =>
        new(value.Members!.Where(m => m.Key != key).ToList(), value.File, value.Line);
}
