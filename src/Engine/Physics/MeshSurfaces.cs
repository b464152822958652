using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

/// <summary>Keeps the triangles of every mesh at every scale it is used at, so that equal colliders share them. They go with the mesh.</summary>
sealed class MeshSurfaces
{
    const int MostScales = 256;

    readonly ConditionalWeakTable<Mesh, Dictionary<V3, TriangleMesh>> known = [];
    readonly TriangleMesh none = new(new Mesh(), V3.One);

    public TriangleMesh Get(Mesh? mesh, V3 scale)
    {
        if (!mesh)
            return none;
        Dictionary<V3, TriangleMesh> scales = known.GetOrCreateValue(mesh);
        if (scales.TryGetValue(scale, out TriangleMesh? found))
            return found;

        // Colliders keep what they use; a mesh whose scale changes all the time must not fill the memory.
        if (scales.Count >= MostScales)
            scales.Clear();
        return scales[scale] = new TriangleMesh(mesh, scale);
    }
}
