namespace LastCamp.ContentBuilder;

/// <summary>Takes over films, and texts and records that nothing else knows: the game reads them as they are, with their bases worked in.</summary>
sealed class PlainStep : ContentStep
{
    internal override IEnumerable<string> Units(SourceTree tree) =>
        tree.Below("resources/").Where(f => !RecordStep.Knows(f) && Path.GetFileName(f).Split('.') is [[not '_', ..], "json" or "txt" or "xml"])
            .Concat(tree.Below("assets/Video/", ".webp"));

    internal override void Build(string unit, Workbench bench)
    {
        string extension = Path.GetExtension(unit);
        if (extension != ".json")
            bench.Asset(unit, extension, bench.Bytes(unit));
        else if (bench.Json(unit) is { } own)
            bench.Asset(unit, extension, SourceWriter.Write(SourceMerge.Resolve(own, name => bench.Beside(unit, name))));
    }
}
