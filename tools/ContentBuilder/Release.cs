namespace LastCamp.ContentBuilder;

/// <summary>What names this state of the content: the author writes it, so that equal content always gives equal files.</summary>
sealed record Release(string Timestamp, string Version)
{
    const string File = "release.json";

    internal static Release Read(SourceTree tree, Problems problems)
    {
        SourceValue? all = tree.Has(File) ? SourceReader.Read(tree.Read(File), File) : null;
        if (all?["timestamp"]?.Text is { Length: > 0 } timestamp && all["version"]?.Text is { Length: > 0 } version)
            return new Release(timestamp, version);
        problems.Add(new Place(File, 1), "it must hold the texts \"timestamp\" and \"version\"");
        return new Release("", "");
    }
}
