namespace LastCamp.ContentBuilder;

/// <summary>Everything that is wrong with the content, each fault with its place. One is enough to stop the build.</summary>
sealed class Problems
{
    readonly SortedSet<(string File, int Line, string Text)> all = [];

    internal int Count
    {
        get
        {
            lock (all)
                return all.Count;
        }
    }

    internal void Add(Place at, string text)
    {
        lock (all)
            all.Add((at.File, at.Line, text));
    }

    /// <summary>In the form that editors and build logs understand.</summary>
    internal IEnumerable<string> Lines(string root)
    {
        lock (all)
            return all.Select(p => $"{root}/{new Place(p.File, p.Line)}: error: {p.Text}").ToList();
    }
}
