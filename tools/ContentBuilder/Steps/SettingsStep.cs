/*
 * Fills a GameSettings from the authored file, notes the AI trees and skeletons listed for
 * preloading as needs, and adds the JSON to the resources. Without the file there is no unit and
 * so nothing to build.
 */
namespace LastCamp.ContentBuilder;

/// <summary>Packs the settings that the program starts with.</summary>
sealed class SettingsStep : ContentStep
{
    const string File = "settings.json";

    internal override IEnumerable<string> Units(SourceTree tree) => tree.Has(File) ? [File] : [];

    internal override void Build(string unit, Workbench bench)
    {
        if (bench.Json(unit) is not { } settings)
            return;
        // The filled object is dropped; what gets written below is the authored value.
        new ValueCompiler(null).Fill(new GameSettings(), settings);
        foreach (SourceValue tree in settings["preLoadAITreeList"]?.Items ?? [])
            bench.Needs("", $"AI/{tree.Text}", new Place(unit, tree.Line));
        foreach (SourceValue skeleton in settings["preLoadCharBoneList"]?.Items ?? [])
            bench.Needs("", DataManager.GetLoadPath(skeleton.Text ?? ""), new Place(unit, skeleton.Line));
        bench.Add(Target.Resources, "GameSettings.json", SourceWriter.Write(settings));
    }
}
