namespace LastCamp.ContentBuilder;

/// <summary>Turns loose triangles into a mesh in which equal corners are stored once.</summary>
static class MeshWelder
{
    internal static Mesh Weld(string name, ReadOnlySpan<Corner> corners, bool boned)
    {
        var known = new Dictionary<(V3, V3, Rgba, Finish, BoneUse), int>(corners.Length / 2);
        List<V3> places = [], normals = [];
        List<Rgba> colors = [];
        List<Finish> finishes = [];
        List<BoneUse> bones = [];
        List<List<int>> parts = [];
        foreach (ref readonly Corner c in corners)
        {
            V3 normal = Rounded(c.Normal);
            if (!known.TryGetValue((c.Place, normal, c.Color, c.Finish, c.Bones), out int at))
            {
                known[(c.Place, normal, c.Color, c.Finish, c.Bones)] = at = places.Count;
                places.Add(c.Place);
                normals.Add(normal);
                colors.Add(c.Color);
                finishes.Add(c.Finish);
                bones.Add(c.Bones);
            }
            while (parts.Count <= c.Part)
                parts.Add([]);
            parts[c.Part].Add(at);
        }
        var mesh = new Mesh { Name = name, Vertices = [.. places], Normals = [.. normals], Colors = [.. colors], Finishes = [.. finishes] };
        if (boned)
            mesh.Weights = [.. bones];
        for (int i = 0; i < parts.Count; i++)
            mesh.SetTriangles(i, [.. parts[i]]);
        return mesh;
    }

    // Sums in another order differ in their last bits; the picture does not.
    static V3 Rounded(V3 n) => new(MathF.Round(n.X * 1024) / 1024, MathF.Round(n.Y * 1024) / 1024, MathF.Round(n.Z * 1024) / 1024);
}
