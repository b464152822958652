using System.Buffers;
using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>A mesh's copy on the graphics card.</summary>
sealed class DrawnMesh
{
    internal const int AllParts = -1;

    readonly GpuBuffer corners, triangles;
    int[] starts = [0];

    internal DrawnMesh(Painter painter, Mesh mesh)
    {
        corners = painter.Gpu.Buffer(mesh.Name, BufferUse.Corners);
        triangles = painter.Gpu.Buffer(mesh.Name, BufferUse.Triangles);
        Shape = painter.Gpu.Shape(mesh.Name, CornerForm.Model, corners, triangles, painter.Instances);
        Update(painter.Gpu, mesh);
    }

    internal int Version { get; private set; }
    internal GpuShape Shape { get; }

    /// <summary>Takes over what the mesh holds now.</summary>
    internal void Update(IGpu gpu, Mesh mesh)
    {
        Version = mesh.Version;
        if (mesh.Packed is { } packedMesh)
        {
            starts = packedMesh.Fill(gpu, corners, triangles);
            mesh.Forget();
            return;
        }
        ModelCorner[] packed = ArrayPool<ModelCorner>.Shared.Rent(mesh.Vertices.Length);
        Pack(mesh, packed);
        gpu.Fill(corners, MemoryMarshal.AsBytes(packed.AsSpan(0, mesh.Vertices.Length)));
        ArrayPool<ModelCorner>.Shared.Return(packed);

        if (starts.Length != mesh.Parts + 1)
            starts = new int[mesh.Parts + 1];
        int[] joined = ArrayPool<int>.Shared.Rent(mesh.TriangleCount * 3);
        for (int part = 0; part < mesh.Parts; part++)
        {
            mesh.Triangles(part).CopyTo(joined, starts[part]);
            starts[part + 1] = starts[part] + mesh.Triangles(part).Length;
        }
        gpu.Fill(triangles, MemoryMarshal.AsBytes(joined.AsSpan(0, starts[^1])));
        ArrayPool<int>.Shared.Return(joined);
        if (!mesh.Readable)
            mesh.Forget();
    }

    internal int First(int part) => starts[Math.Clamp(part, 0, starts.Length - 1)];
    internal int Count(int part) => part == AllParts ? starts[^1] : part + 1 < starts.Length ? starts[part + 1] - starts[part] : 0;

    internal void Free(IGpu gpu)
    {
        gpu.Free(Shape);
        gpu.Free(corners);
        gpu.Free(triangles);
    }

    internal static void Pack(Mesh mesh, ModelCorner[] made)
    {
        V2[] uv = mesh.UV(0), smooth = mesh.UV(3);
        for (int i = 0; i < mesh.Vertices.Length; i++)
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
