using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>A mesh's copy on the graphics card.</summary>
sealed class DrawnMesh
{
    readonly GpuBuffer corners, triangles;
    ModelCorner[] packed = [];
    int[] starts = [0], joined = [];

    internal DrawnMesh(Painter painter, Mesh mesh)
    {
        corners = painter.Gpu.Buffer(mesh.Name, BufferUse.Corners);
        triangles = painter.Gpu.Buffer(mesh.Name, BufferUse.Triangles);
        Shape = painter.Gpu.Shape(mesh.Name, CornerForm.Model, corners, triangles, painter.Instances);
        Update(painter.Gpu, mesh);
    }

    internal int Version { get; private set; }
    internal GpuShape Shape { get; }

    /// <summary>Takes over what the mesh holds now. What changes often keeps its memory for the next time.</summary>
    internal void Update(IGpu gpu, Mesh mesh)
    {
        bool often = Version != 0;
        Version = mesh.Version;
        if (packed.Length != mesh.Vertices.Length)
            packed = new ModelCorner[mesh.Vertices.Length];
        Pack(mesh, packed);
        gpu.Fill(corners, MemoryMarshal.AsBytes(packed.AsSpan()));

        if (starts.Length != mesh.Parts + 1)
            starts = new int[mesh.Parts + 1];
        if (joined.Length != mesh.TriangleCount * 3)
            joined = new int[mesh.TriangleCount * 3];
        for (int p = 0; p < mesh.Parts; p++)
        {
            int[] part = mesh.Triangles(p);
            part.CopyTo(joined, starts[p]);
            starts[p + 1] = starts[p] + part.Length;
        }
        gpu.Fill(triangles, MemoryMarshal.AsBytes(joined.AsSpan()));
        if (!often)
            packed = [];
        joined = often ? joined : [];
    }

    internal int First(int part) => starts[Math.Min(part, starts.Length - 1)];
    internal int Count(int part) => part + 1 < starts.Length ? starts[part + 1] - starts[part] : 0;

    internal void Free(IGpu gpu)
    {
        gpu.Free(Shape);
        gpu.Free(corners);
        gpu.Free(triangles);
    }

    static void Pack(Mesh mesh, ModelCorner[] made)
    {
        V2[] uv = mesh.UV(0), smooth = mesh.UV(3);
        for (int i = 0; i < made.Length; i++)
        {
            made[i] = new ModelCorner
            {
                Position = mesh.Vertices[i],
                Normal = ModelCorner.Pack(i < mesh.Normals.Length ? mesh.Normals[i] : V3.UnitY),
                Color = i < mesh.Colors.Length ? mesh.Colors[i] : Rgba.White,
                Finish = i < mesh.Finishes.Length ? mesh.Finishes[i] : default,
                Bones = i < mesh.Weights.Length ? mesh.Weights[i] : default,
                U = i < uv.Length ? (Half)uv[i].X : default,
                V = i < uv.Length ? (Half)uv[i].Y : default,
                Smooth = i < smooth.Length ? (ushort)((int)(smooth[i].X * 255 + 0.5f) | (int)(smooth[i].Y * 255 + 0.5f) << 8) : default,
            };
        }
    }
}
