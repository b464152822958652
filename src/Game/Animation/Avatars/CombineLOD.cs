namespace LastCamp.Game.Animation;

/// <summary>The meshes of all parts at one level of detail, joined. All who wear the same parts in the same colours share one.</summary>
sealed class CombineLOD
{
    readonly List<(Mesh[] Parts, Mesh Joined)> known = [];

    internal Mesh Get(List<Mesh> parts)
    {
        foreach ((Mesh[] sources, Mesh joined) in known)
        {
            if (parts.Count == sources.Length && Same(parts, sources))
                return joined;
        }
        Forget();
        Mesh made = Mesh.Combine([.. parts.Select(static m => (m, M4.Identity))]);
        made.Name = "Combined";
        known.Add(([.. parts], made));
        return made;
    }

    static bool Same(List<Mesh> parts, Mesh[] sources)
    {
        for (int i = 0; i < sources.Length; i++)
        {
            if (!ReferenceEquals(parts[i], sources[i]))
                return false;
        }
        return true;
    }

    /// <summary>Outfits whose parts were given back have no wearer any more.</summary>
    void Forget()
    {
        for (int i = known.Count - 1; i >= 0; i--)
        {
            if (!Array.Exists(known[i].Parts, static m => m == null))
                continue;
            known[i].Joined.DestroyNow();
            known.RemoveAt(i);
        }
    }
}
