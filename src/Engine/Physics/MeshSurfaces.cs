namespace LastCamp.Engine;

/// <summary>Keeps the triangles of every mesh at every scale it is used at, so that equal colliders share them.</summary>
sealed class MeshSurfaces
{
    const int Most = 4096;

    readonly Dictionary<(Mesh Mesh, V3 Scale), TriangleMesh> known = [];
    readonly TriangleMesh none = new(new Mesh(), V3.One);

    public TriangleMesh Get(Mesh? mesh, V3 scale)
    {
        if (!mesh)
            return none;
        if (known.TryGetValue((mesh, scale), out TriangleMesh? found))
            return found;

        // Colliders keep what they use; a mesh whose scale changes all the time must not fill the memory.
        if (known.Count >= Most)
            known.Clear();
        return known[(mesh, scale)] = new TriangleMesh(mesh, scale);
    }
}
