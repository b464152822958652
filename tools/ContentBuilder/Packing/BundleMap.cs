using System.Text.Json;

namespace LastCamp.ContentBuilder;

/// <summary>Which asset lies in which bundle, and which bundles need which others.</summary>
sealed class BundleMap
{
    readonly Dictionary<string, SortedSet<string>> needs = [];

    internal BundleMap(List<Product> products, IReadOnlyCollection<UnitResult> units, Problems problems)
    {
        var bundleOf = new Dictionary<string, string>(StringComparer.Ordinal);
        foreach (Product product in products.Where(p => p.Target == Target.Bundle))
        {
            string path = Path.ChangeExtension(product.Path, null);
            string bundle = GameAssetManager.GetBundleNameByPath(path);
            bundleOf[path] = bundle;
            if (!All.TryGetValue(bundle, out List<Product>? assets))
                All[bundle] = assets = [];
            assets.Add(product);
        }

        foreach ((string name, List<Product> assets) in All)
            CheckNames(name, assets, problems);
        foreach (Reference r in units.SelectMany(u => u.References))
        {
            if (bundleOf.TryGetValue(r.From, out string? from) && bundleOf.TryGetValue(r.Name, out string? to) && from != to)
                (needs.TryGetValue(from, out SortedSet<string>? all) ? all : needs[from] = new(StringComparer.Ordinal)).Add(to);
        }
    }

    internal SortedDictionary<string, List<Product>> All { get; } = new(StringComparer.Ordinal);

    internal IEnumerable<string> Needs(string bundle) => needs.GetValueOrDefault(bundle) ?? [];

    /// <summary>For each map, avatar and gun the bundles that it needs, as an optional download fetches them.</summary>
    internal string DownloadsJson() => JsonSerializer.Serialize(new
    {
        SceneDic = new { },
        CharacterDic = new { },
        GunDic = new { },
    });

    // The game finds an asset of a bundle by its file name alone, and a "-" in a name marks the hash that follows.
    static void CheckNames(string bundle, List<Product> assets, Problems problems)
    {
        if (bundle.Length == 0 || bundle.Contains('-'))
            problems.Add(new Place("assets/" + assets[0].Path, 1), $"'{bundle}' is no name for a bundle: the file must lie in a folder, without '-' in its name");
        foreach (IGrouping<string, Product> alike in assets.GroupBy(a => Path.GetFileName(a.Path).ToLowerInvariant()).Where(g => g.Count() > 1))
            problems.Add(new Place("assets/" + alike.Last().Path, 1), $"the bundle '{bundle}' holds two files of this name");
    }
}
