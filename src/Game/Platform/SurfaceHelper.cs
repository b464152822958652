using System.Collections.Immutable;

namespace LastCamp.Game.Platform;

/// <summary>Tells by words what the ground is made of: for steps, shots and their marks.</summary>
public static class SurfaceHelper
{
    static readonly int Control = Shader.Id("_Control");

    static readonly ImmutableArray<string> Known = ["Grass", "Metal", "Water", "Wood", "Stone", "Ice", "Sand", "Snow"];

    static readonly ImmutableArray<string> ById =
        ["Prototype", "Meat", "Shield", "Metal", "Sand", "Snow", "Stone", "Wood", "Grass", "TreeLeaf", "Ice", "Water", "Glass"];

    /// <summary>A physics material is named by its word; without one the ground counts as stone.</summary>
    public static string GetSurfaceType(string? name) => string.IsNullOrEmpty(name) ? HitMatType.Stone : name;

    /// <summary>The word in a texture's name.</summary>
    public static string GetTexSurfaceType(string textureName)
    {
        Dictionary<string, string> seen = Peer.Current.Get<SurfaceNames>().Seen;
        if (seen.TryGetValue(textureName, out string? word))
            return word;
        word = HitMatType.Stone;
        foreach (string w in Known)
        {
            if (textureName.Contains(w, StringComparison.Ordinal))
            {
                word = w;
                break;
            }
        }
        return seen[textureName] = word;
    }

    /// <summary>The strongest painted layer of a terrain's material at a place.</summary>
    public static string GetTerrainMeshType(V2 uv, Material? material)
    {
        if (material is null || !material || material.GetTexture(Control) is not { Width: > 0, Pixels.Length: > 0 } painted)
            return HitMatType.Stone;
        int x = Math.Clamp((int)(uv.X * painted.Width), 0, painted.Width - 1), y = Math.Clamp((int)(uv.Y * painted.Height), 0, painted.Height - 1);
        Rgba p = painted.Pixels[y * painted.Width + x];
        int layer = 0;
        byte most = p.R;
        if (p.G > most)
            (layer, most) = (1, p.G);
        if (p.B > most)
            (layer, most) = (2, p.B);
        if (p.A > most)
            layer = 3;
        int splat = Shader.Id(layer switch { 0 => "_Splat0", 1 => "_Splat1", 2 => "_Splat2", _ => "_Splat3" });
        return GetTexSurfaceType(material.GetTexture(splat)?.Name ?? "Default");
    }

    public static int getHitMatTypeId(string? word) => Math.Max(0, word is null ? 0 : ById.IndexOf(word));

    public static string getHitMatTypeById(int id) => id > 0 && id < ById.Length ? ById[id] : ById[0];
}

/// <summary>Which word each texture name held.</summary>
sealed class SurfaceNames
{
    internal readonly Dictionary<string, string> Seen = [];
}
