/*
 * Makes one template of each authored screen and one of each list cell in it. ScreenReader turns
 * the lines into elements, ScreenWriter turns these into node trees, and each tree passes through
 * TemplateParts before it is added to the bundles or the resources.
 */
namespace LastCamp.ContentBuilder;

/// <summary>Turns authored screens into templates. They share colours and kinds of elements, which one file holds.</summary>
sealed class ScreenStep : ContentStep
{
    internal override IEnumerable<string> Units(SourceTree tree) =>
        tree.Below("assets/", ".screen").Concat(tree.Below("resources/", ".screen")).Where(f => !Path.GetFileName(f).StartsWith('_'));

    internal override void Build(string unit, Workbench bench)
    {
        ComponentTypes.Register(typeof(ExcelData).Assembly);
        ScreenKit kit = ScreenKit.Read(bench);
        var root = new ScreenReader(kit, bench).Read(Path.GetFileNameWithoutExtension(unit), new Place(unit, 1), ScreenLine.Read(bench.Text(unit), unit));
        // A tree with mistakes from reading is not written.
        if (bench.Failed)
            return;
        var parts = new TemplateParts(bench, unit);
        string path = Workbench.AssetPath(unit);
        var writer = new ScreenWriter(kit, bench, path);
        SourceValue whole = writer.Write(root);
        // Write must have run by now, since it fills Cells. The screen that refers to the cells
        // comes last.
        foreach ((string name, SourceValue tree) in writer.Cells.Append((path, whole)))
        {
            SourceValue known = parts.Known(tree);
            new Template(known, near: null).Prepare();
            bench.Add(unit.StartsWith("resources/", StringComparison.Ordinal) ? Target.Resources : Target.Bundle, name + ".node", SourceWriter.Write(known), nameof(Template));
        }
    }
}
