namespace LastCamp.ContentBuilder;

/// <summary>Takes over the photographs of our maps as they are: only a program with a window can take them.</summary>
sealed class PhotoStep : ContentStep
{
    const string Ending = ".jpg";

    internal override IEnumerable<string> Units(SourceTree tree) => tree.Below("assets/", Ending);

    internal override void Build(string unit, Workbench bench) => bench.Asset(unit, Ending, bench.Bytes(unit));
}
