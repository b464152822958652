using System.Text;
using System.Text.RegularExpressions;

namespace LastCamp.ContentBuilder;

/// <summary>All that a step may use for one unit: it reads authored files here and leaves its products. What was read is noted.</summary>
sealed partial class Workbench(SourceTree tree, BuildCache cache, Problems problems)
{
    readonly SortedDictionary<string, string> read = new(StringComparer.Ordinal);
    readonly List<Product> products = [];
    readonly List<Reference> references = [];
    readonly List<string> names = [];

    internal bool Failed { get; private set; }

    internal bool Has(string path)
    {
        read[path] = tree.HashOf(path);
        return tree.Has(path);
    }

    internal byte[] Bytes(string path)
    {
        read[path] = tree.HashOf(path);
        return tree.Read(path);
    }

    internal string Text(string path) => Encoding.UTF8.GetString(Bytes(path)).TrimStart('\uFEFF');

    /// <summary>An authored JSON text; null when it is broken, which is then reported.</summary>
    internal SourceValue? Json(string path) => SourceReader.Read(Bytes(path), path);

    /// <summary>The same for one that need not be there.</summary>
    internal SourceValue? Find(string path) => Has(path) ? Json(path) : null;

    /// <summary>Another JSON text of the same folder, by its name alone: what records start from.</summary>
    internal SourceValue? Beside(string path, string name) => Find($"{path[..(path.LastIndexOf('/') + 1)]}{name}.json");

    /// <summary>The files of a folder and below; a new one there builds the unit anew.</summary>
    internal List<string> Below(string folder, string ending = "")
    {
        List<string> found = tree.Below(folder, ending).ToList();
        read[$"{folder}*{ending}"] = Listing(found);
        return found;
    }

    /// <summary>
    /// Leaves an asset where its source stands: below "assets/" it goes into a bundle, below "resources/" into the packaged resources.
    /// </summary>
    internal void Asset(string source, string extension, byte[] bytes, string type = "")
    {
        string path = AssetPath(source);
        Add(source.StartsWith("resources/", StringComparison.Ordinal) ? Target.Resources : Target.Bundle, path + extension, bytes, type);
    }

    internal void Add(Target target, string path, byte[] bytes, string type = "") =>
        products.Add(new Product(target, path, type, cache.Store(bytes)));

    /// <summary>Notes that something relies on a name. It must exist, or be awaited.</summary>
    internal void Needs(string from, string name, Place at) => references.Add(new Reference(from, name, at));

    /// <summary>Makes a name known that is no asset path, such as "Label/Box_Open".</summary>
    internal void Offers(string name) => names.Add(name);

    internal void Error(Place at, string text)
    {
        Failed = true;
        problems.Add(at, text);
    }

    /// <summary>Takes an error line of the engine, which begins with its place.</summary>
    internal void Error(string unit, string line)
    {
        Match place = PlacedLine().Match(line);
        if (place.Success)
            Error(new Place(place.Groups[1].Value, int.Parse(place.Groups[2].ValueSpan)), place.Groups[3].Value);
        else
            Error(new Place(unit, 1), line);
    }

    internal UnitResult Finish(string code) => new()
    {
        Code = code,
        Read = [.. read],
        Products = products,
        References = references,
        Names = names,
    };

    /// <summary>The path by which the game knows what a source file becomes: without the top folder and everything from the first dot on.</summary>
    internal static string AssetPath(string source)
    {
        string path = source[(source.IndexOf('/') + 1)..];
        int dot = path.IndexOf('.', path.LastIndexOf('/') + 1);
        return dot < 0 ? path : path[..dot];
    }

    /// <summary>Whether a file read earlier, or the list of a folder's files, is still the same.</summary>
    internal static bool IsSame(SourceTree tree, string path, string hash)
    {
        int star = path.IndexOf('*');
        return hash == (star < 0 ? tree.HashOf(path) : Listing(tree.Below(path[..star], path[(star + 1)..])));
    }

    static string Listing(IEnumerable<string> files) => Hashes.Of(string.Join('\n', files));

    [GeneratedRegex(@"^(.+?)\((\d+)\): (.*)$", RegexOptions.Singleline)]
    private static partial Regex PlacedLine();
}
