using System.Collections.Immutable;

namespace LastCamp.Game.Platform;

/// <summary>Tells by words what the ground is made of: for steps, shots and their marks.</summary>
public static class SurfaceHelper
{
    static readonly ImmutableArray<int> Splats =
        [ShaderConst.Splatmap_0_Layer0, ShaderConst.Splatmap_0_Layer1, ShaderConst.Splatmap_0_Layer2, ShaderConst.Splatmap_0_Layer3];

    static readonly ImmutableArray<string> Known = ["Grass", "Metal", "Water", "Wood", "Stone", "Ice", "Sand", "Snow"];

    static readonly ImmutableArray<string> ById =
        ["Prototype", "Meat", "Shield", "Metal", "Sand", "Snow", "Stone", "Wood", "Grass", "TreeLeaf", "Ice", "Water", "Glass"];

    /// <summary>The paint of a terrain where it was met, else the word of the collider.</summary>
    public static string SurfaceOf(in Hit hit)
    {
        if (hit.Collider.Node.Tag != TagHelper.Terrain || hit.Collider.Node.Get<Renderer>() is not { Shared: [{ } material, ..] } ground)
            return hit.Collider.Surface;
        // Only hits on meshes know their place in the texture.
        return GetTerrainMeshType(ground is TerrainRenderer heights ? PlaceOn(heights, hit.Point) : hit.UV, material);
    }

    /// <summary>A physics material is named by its word; without one the ground counts as stone.</summary>
    public static string GetSurfaceType(string? name) => string.IsNullOrEmpty(name) ? HitMatType.Stone : name;

    /// <summary>The word in a texture's name.</summary>
    public static string GetTexSurfaceType(string textureName)
    {
        foreach (string word in Known)
        {
            if (textureName.Contains(word, StringComparison.Ordinal))
                return word;
        }
        return HitMatType.Stone;
    }

    /// <summary>The strongest painted layer of a terrain's material at a place.</summary>
    public static string GetTerrainMeshType(V2 uv, Material? material) =>
        PaintAt(uv, material) is { } paint ? GetTexSurfaceType(material!.GetTexture(Splats[Strongest(paint)])?.Name ?? "") : HitMatType.Stone;

    /// <summary>The shares of a terrain's four layers at a place of the world.</summary>
    public static V4 GetTextureMix(V3 worldPos, TerrainRenderer ground) => PaintAt(PlaceOn(ground, worldPos), ground.Shared.FirstOrDefault()) ?? default;

    public static int GetMainTexture(V3 worldPos, TerrainRenderer ground) => Strongest(GetTextureMix(worldPos, ground));

    /// <summary>The part of a node's mesh that holds a triangle, counted through all parts; 0 when there is none.</summary>
    public static int GetMaterialIndex(int triangleIndex, Node node)
    {
        if (triangleIndex < 0 || GetSharedMesh(node) is not { Readable: true } mesh)
            return 0;
        for (int part = 0; part < mesh.Parts; part++)
        {
            triangleIndex -= mesh.Triangles(part).Length / 3;
            if (triangleIndex < 0)
                return part;
        }
        return 0;
    }

    public static Mesh? GetSharedMesh(Node node) => node.Get<MeshRenderer>()?.Mesh ?? node.Get<SkinnedRenderer>()?.Mesh;

    public static int getHitMatTypeId(string? word) => Math.Max(0, word is null ? 0 : ById.IndexOf(word));

    public static string getHitMatTypeById(int id) => id > 0 && id < ById.Length ? ById[id] : ById[0];

    internal static Texture?[] LayersOf(TerrainRenderer ground) => [.. Splats.Select(splat => ground.Shared.FirstOrDefault()?.GetTexture(splat))];

    static V2 PlaceOn(TerrainRenderer ground, V3 worldPos)
    {
        V3 way = worldPos - ground.Node.Position;
        return ground.Terrain is { } terrain ? new V2(way.X, way.Z) / (terrain.Cells * terrain.Cell) : default;
    }

    static V4? PaintAt(V2 uv, Material? material)
    {
        if (!material || material.GetTexture(ShaderConst.Splatmap_0) is not { Width: > 0, Pixels.Length: > 0 } painted)
            return null;
        int x = Math.Clamp((int)(uv.X * painted.Width), 0, painted.Width - 1), y = Math.Clamp((int)(uv.Y * painted.Height), 0, painted.Height - 1);
        Rgba p = painted.Pixels[y * painted.Width + x];
        return new V4(p.R, p.G, p.B, p.A) / byte.MaxValue;
    }

    static int Strongest(V4 shares)
    {
        int layer = 0;
        for (int i = 1; i < Splats.Length; i++)
        {
            if (shares[i] > shares[layer])
                layer = i;
        }
        return layer;
    }
}
