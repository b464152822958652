namespace LastCamp.Engine;

/// <summary>Keeps the triangles of every mesh at every scale it is used at, so that equal colliders share them.</summary>
sealed class MeshSurfaces
{
    readonly Dictionary<(Mesh Mesh, V3 Scale), TriangleMesh> known = [];
    readonly TriangleMesh none = new(new Mesh(), V3.One);
    int clearAt = 256;

    public TriangleMesh Get(Mesh? mesh, V3 scale)
    {
        if (!mesh)
            return none;
        if (known.TryGetValue((mesh, scale), out TriangleMesh? found))
            return found;

        if (known.Count >= clearAt)
        {
            foreach ((Mesh Mesh, V3 Scale) key in known.Keys)
            {
                if (!key.Mesh)
                    known.Remove(key);
            }
            clearAt = Math.Max(256, known.Count * 2);
        }
        return known[(mesh, scale)] = new TriangleMesh(mesh, scale);
    }
}
