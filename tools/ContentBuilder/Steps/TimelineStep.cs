/*
 * Parses each timeline, lets TimelineCheck go over it, offers its label for others to rely on, and
 * stores the text itself.
 */
using System.Text;

namespace LastCamp.ContentBuilder;

/// <summary>Checks action timelines and puts them into their bundle.</summary>
sealed class TimelineStep : ContentStep
{
    internal override IEnumerable<string> Units(SourceTree tree) => tree.Below("assets/ActionD/Action/", ".xml");

    internal override void Build(string unit, Workbench bench)
    {
        string text = bench.Text(unit), label = Path.GetFileNameWithoutExtension(unit);
        var action = new ActionData();
        action.initTextAsset(text, (line, fault) => bench.Error(new Place(unit, line), fault));
        // The check needs a timeline that was read in full, so parsing faults end the build of
        // this unit here.
        if (bench.Failed)
            return;

        new TimelineCheck(bench, unit, label).Run(action);
        bench.Offers("Label/" + label);
        bench.Asset(unit, ".xml", Encoding.UTF8.GetBytes(text), nameof(ActionData));
    }
}
