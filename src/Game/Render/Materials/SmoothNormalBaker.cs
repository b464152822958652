using System.Runtime.CompilerServices;

namespace LastCamp.Game.Render;

/// <summary>
/// Gives meshes a second set of normals, smoothed over hard edges, in their fourth pair of picture places:
/// an outline pushed out along them has no cracks.
/// </summary>
public static class SmoothNormalBaker
{
    const int Channel = 3;

    /// <summary>Bakes into the shared meshes, each only once.</summary>
    public static void LoadSmoothNormals(List<Renderer> renderers)
    {
        BakedMeshes baked = Peer.Current.Get<BakedMeshes>();
        foreach (Renderer r in renderers)
        {
            // Skinned bodies move their corners, so they keep their own normals.
            if (r is not MeshRenderer { Mesh: { Readable: true } mesh } || mesh.UV(Channel).Length > 0 || !baked.Done.TryAdd(mesh, mesh.Name))
                continue;
            mesh.SetUV(Channel, SmoothNormals(mesh));
        }
    }

    /// <summary>For each corner the packed sum of the normals at its place; zero where no other corner lies.</summary>
    public static V2[] SmoothNormals(Mesh mesh)
    {
        V3[] places = mesh.Vertices, normals = mesh.Normals;
        var packed = new V2[normals.Length];
        Dictionary<V3, (V3 Sum, int Count)> sums = [];
        for (int i = 0; i < Math.Min(places.Length, normals.Length); i++)
        {
            (V3 sum, int count) = sums.GetValueOrDefault(places[i]);
            sums[places[i]] = (sum + normals[i], count + 1);
        }
        for (int i = 0; i < Math.Min(places.Length, normals.Length); i++)
        {
            if (sums[places[i]] is { Count: > 1 } shared)
                packed[i] = GetCompressedSmoothedNormals(SimMath.Normalize(shared.Sum));
        }
        return packed;
    }

    /// <summary>Two values of four bits in x, the third in y.</summary>
    public static V2 GetCompressedSmoothedNormals(V3 smoothedNormal)
    {
        float a = MathF.Round((0.5f + 0.5f * smoothedNormal.X) * 15), b = MathF.Round((0.5f + 0.5f * smoothedNormal.Y) * 15);
        return new V2(a * 0.0627451f + b * 0.003921569f, 0.5f + 0.5f * smoothedNormal.Z);
    }

    /// <summary>Remembers meshes without keeping them.</summary>
    sealed class BakedMeshes
    {
        internal ConditionalWeakTable<Mesh, string> Done { get; } = [];
    }
}
