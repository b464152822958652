using System.Text.Json;

namespace LastCamp.ContentBuilder;

/// <summary>Which asset lies in which bundle, which bundles need which others, and which of them a single download fetches.</summary>
sealed class BundleMap
{
    /// <summary>Begins the names of optional downloads, as those who need assets: "Download/GunDic/201101000".</summary>
    internal const string Download = "Download/";

    /// <summary>Begins the names that mark an item as one that players fetch when they want it: "Optional/SceneDic/scene_battle_island".</summary>
    internal const string OnDemand = "Optional/";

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
            string? from = r.From.StartsWith(Download, StringComparison.Ordinal) ? r.From : bundleOf.GetValueOrDefault(r.From);
            if (from is not null && bundleOf.TryGetValue(r.Name, out string? to) && from != to)
                (needs.TryGetValue(from, out SortedSet<string>? all) ? all : needs[from] = new(StringComparer.Ordinal)).Add(to);
        }
        Optional = FindOptional([.. units.SelectMany(u => u.Names).Where(n => n.StartsWith(OnDemand, StringComparison.Ordinal)).Select(n => Download + n[OnDemand.Length..])]);
    }

    internal SortedDictionary<string, List<Product>> All { get; } = new(StringComparer.Ordinal);

    /// <summary>The bundles that only items on demand are made of.</summary>
    internal HashSet<string> Optional { get; }

    internal IEnumerable<string> Needs(string bundle) => needs.GetValueOrDefault(bundle) ?? [];

    /// <summary>For each map, avatar and gun all bundles that it is made of.</summary>
    internal string DownloadsJson() => JsonSerializer.Serialize(
        new[] { "SceneDic", "CharacterDic", "GunDic" }.ToDictionary(list => list, list => needs.Keys
            .Where(k => k.StartsWith($"{Download}{list}/", StringComparison.Ordinal)).Order(StringComparer.Ordinal)
            .ToDictionary(k => k[(Download.Length + list.Length + 1)..], WithNeeds)));

    List<string> WithNeeds(string item)
    {
        List<string> all = [.. Needs(item)];
        for (int i = 0; i < all.Count; i++)
            all.AddRange(Needs(all[i]).Except(all).ToList());
        return all;
    }

    HashSet<string> FindOptional(HashSet<string> onDemand)
    {
        HashSet<string> optional = [.. onDemand.SelectMany(WithNeeds)];
        // What anything else needs, every player gets, and so what that needs in turn.
        while (needs.Where(n => !onDemand.Contains(n.Key) && !optional.Contains(n.Key)).SelectMany(n => n.Value).FirstOrDefault(optional.Contains) is { } shared)
            optional.Remove(shared);
        return optional;
    }

    // The game finds an asset of a bundle by its file name alone, and a "-" in a name marks the hash that follows.
    static void CheckNames(string bundle, List<Product> assets, Problems problems)
    {
        if (bundle.Length == 0 || bundle.Contains('-'))
            problems.Add(new Place("assets/" + assets[0].Path, 1), $"'{bundle}' is no name for a bundle: the file must lie in a folder, without '-' in its name");
        foreach (IGrouping<string, Product> alike in assets.GroupBy(a => Path.GetFileName(a.Path).ToLowerInvariant()).Where(g => g.Count() > 1))
            problems.Add(new Place("assets/" + alike.Last().Path, 1), $"the bundle '{bundle}' holds two files of this name");
    }
}
