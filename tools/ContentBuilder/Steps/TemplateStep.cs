namespace LastCamp.ContentBuilder;

/// <summary>
/// Puts authored node trees together with all that they start from, and reads each once as the game will. Files whose name begins with
/// "_" only serve others.
/// </summary>
sealed class TemplateStep : ContentStep
{
    internal override IEnumerable<string> Units(SourceTree tree) =>
        tree.Below("assets/", ".node").Concat(tree.Below("resources/", ".node")).Where(f => !Path.GetFileName(f).StartsWith('_'));

    internal override void Build(string unit, Workbench bench)
    {
        if (bench.Json(unit) is not { } own)
            return;

        ComponentTypes.Register(typeof(ExcelData).Assembly);
        var parts = new TemplateParts(bench, unit);
        SourceValue whole = parts.Known(SourceMerge.Resolve(own, path => Start(unit, path, bench)));
        new Template(whole, near: null).Prepare();
        bench.Asset(unit, ".node", SourceWriter.Write(whole), nameof(Template));
    }

    // A start stands in the same folder, or is named by its whole path.
    static SourceValue? Start(string unit, string path, Workbench bench)
    {
        string folder = Path.GetDirectoryName(unit)!.Replace('\\', '/');
        string? file = new[] { $"{folder}/{path}.node", $"assets/{path}.node", $"resources/{path}.node" }.FirstOrDefault(bench.Has);
        return file is null ? null : bench.Json(file);
    }
}
