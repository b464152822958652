namespace LastCamp.Game.Animation;

/// <summary>The meshes of all parts at one level of detail, joined. All who wear the same parts in the same colours share one.</summary>
sealed class CombineLOD
{
    static readonly int MainTexture = Shader.Id("_MainTex");

    /// <param name="Painted">What it is drawn with when its parts wear pictures.</param>
    internal sealed record Body(Mesh Mesh, Material? Painted);

    readonly List<((Mesh Mesh, Material? Painted)[] Parts, Body Joined)> known = [];

    /// <summary>The material of a part that wears a picture; most have their colours in their corners.</summary>
    internal static Material? PaintedOf(Renderer part) => part.Shared is [{ } material, ..] && material.GetTexture(MainTexture) is not null ? material : null;

    internal Body Get(List<(Mesh Mesh, Material? Painted)> parts)
    {
        foreach (((Mesh, Material?)[] sources, Body joined) in known)
        {
            if (parts.Count == sources.Length && Same(parts, sources))
                return joined;
        }
        Forget();
        Mesh made = Mesh.Combine([.. parts.Select(static part => (part.Mesh, M4.Identity))]);
        made.Name = "Combined";
        var body = new Body(made, parts.Find(static part => part.Painted is not null).Painted is { } first ? Paint(made, parts, first) : null);
        known.Add(([.. parts], body));
        return body;
    }

    /// <summary>Lays the parts' pictures into one. Each part reads from its own place there.</summary>
    static Material Paint(Mesh joined, List<(Mesh Mesh, Material? Painted)> parts, Material first)
    {
        TextureAtlas atlas = TextureAtlas.Pack([.. parts.Select(static part => part.Painted?.GetTexture(MainTexture))]);
        V2[] uv = new V2[joined.Vertices.Length];
        int corner = 0;
        for (int i = 0; i < parts.Count; i++)
        {
            V2[] own = parts[i].Mesh.UV(0);
            V4 place = atlas.Places[i];
            for (int end = corner + parts[i].Mesh.Vertices.Length, from = corner; corner < end; corner++)
            {
                V2 at = own.Length > 0 ? V2.Clamp(own[corner - from], V2.Zero, V2.One) : default;
                uv[corner] = new V2(float.Lerp(place.X, place.Z, at.X), float.Lerp(place.Y, place.W, at.Y));
            }
        }
        joined.SetUV(0, uv);
        Material painted = first.Copy();
        painted.Set(MainTexture, atlas.Picture);
        return painted;
    }

    static bool Same(List<(Mesh Mesh, Material? Painted)> parts, (Mesh Mesh, Material? Painted)[] sources)
    {
        for (int i = 0; i < sources.Length; i++)
        {
            if (!ReferenceEquals(parts[i].Mesh, sources[i].Mesh) || !ReferenceEquals(parts[i].Painted, sources[i].Painted))
                return false;
        }
        return true;
    }

    /// <summary>Outfits whose parts were given back have no wearer any more.</summary>
    void Forget()
    {
        for (int i = known.Count - 1; i >= 0; i--)
        {
            if (!Array.Exists(known[i].Parts, static part => part.Mesh == null))
                continue;
            Body joined = known[i].Joined;
            joined.Mesh.DestroyNow();
            joined.Painted?.GetTexture(MainTexture)?.DestroyNow();
            joined.Painted?.DestroyNow();
            known.RemoveAt(i);
        }
    }
}
