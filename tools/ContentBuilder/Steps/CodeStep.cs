using System.Reflection;

namespace LastCamp.ContentBuilder;

/// <summary>Makes the names known that the game's code provides, so that content can rely on them.</summary>
sealed class CodeStep : ContentStep
{
    internal override IEnumerable<string> Units(SourceTree tree) => ["code"];

    internal override void Build(string unit, Workbench bench)
    {
        foreach (FieldInfo label in typeof(GameEnum.ActionLabel).GetFields().Where(f => f.IsLiteral))
            bench.Offers($"Label/{label.GetRawConstantValue()}");
    }
}
