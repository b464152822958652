using System.Text;

namespace LastCamp.ContentBuilder;

/// <summary>
/// Finds names that content relies on and nothing provides. What is still to be made stands in "awaited.txt", a name or "Folder/*" a
/// line; a line that no missing name needs is a fault, so the list can only shrink.
/// </summary>
sealed class Awaited(SourceTree tree, Problems problems)
{
    const string File = "awaited.txt";

    internal void Check(IReadOnlyCollection<UnitResult> units)
    {
        var known = new HashSet<string>(units.SelectMany(u => u.Names), StringComparer.Ordinal);
        foreach (Product product in units.SelectMany(u => u.Products))
            known.Add(Path.ChangeExtension(product.Path, null));

        List<(string Name, int Line)> awaited = Read();
        var needed = new HashSet<int>();
        foreach (Reference reference in units.SelectMany(u => u.References))
        {
            if (known.Contains(reference.Name))
                continue;
            int covering = awaited.FindIndex(a => Covers(a.Name, reference.Name));
            if (covering >= 0)
                needed.Add(covering);
            else
                problems.Add(reference.At, $"there is no '{reference.Name}'");
        }

        for (int i = 0; i < awaited.Count; i++)
        {
            if (!needed.Contains(i))
                problems.Add(new Place(File, awaited[i].Line), $"nothing that is missing needs '{awaited[i].Name}' any more: remove the line");
        }
    }

    static bool Covers(string line, string name) =>
        line.EndsWith("/*", StringComparison.Ordinal) ? name.StartsWith(line[..^1], StringComparison.Ordinal) : line == name;

    List<(string, int)> Read()
    {
        if (!tree.Has(File))
            return [];
        string[] lines = Encoding.UTF8.GetString(tree.Read(File)).Split('\n');
        return lines.Select((text, i) => (text.Trim(), i + 1)).Where(l => l.Item1.Length > 0).ToList();
    }
}
