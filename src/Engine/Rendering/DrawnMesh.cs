using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>A mesh's copy on the graphics card.</summary>
sealed class DrawnMesh
{
    readonly GpuBuffer corners, triangles;
    readonly int[] starts;

    internal DrawnMesh(Painter painter, Mesh mesh)
    {
        Version = mesh.Version;
        corners = painter.Gpu.Buffer(mesh.Name, BufferUse.Corners);
        triangles = painter.Gpu.Buffer(mesh.Name, BufferUse.Triangles);
        painter.Gpu.Fill(corners, MemoryMarshal.AsBytes(Corners(mesh).AsSpan()));
        starts = new int[mesh.Parts + 1];
        int[] all = new int[mesh.TriangleCount * 3];
        for (int p = 0; p < mesh.Parts; p++)
        {
            int[] part = mesh.Triangles(p);
            part.CopyTo(all, starts[p]);
            starts[p + 1] = starts[p] + part.Length;
        }
        painter.Gpu.Fill(triangles, MemoryMarshal.AsBytes(all.AsSpan()));
        Shape = painter.Gpu.Shape(mesh.Name, CornerForm.Model, corners, triangles, painter.Instances);
    }

    internal int Version { get; }
    internal GpuShape Shape { get; }

    internal int First(int part) => starts[Math.Min(part, starts.Length - 1)];
    internal int Count(int part) => part + 1 < starts.Length ? starts[part + 1] - starts[part] : 0;

    internal void Free(IGpu gpu)
    {
        gpu.Free(Shape);
        gpu.Free(corners);
        gpu.Free(triangles);
    }

    static ModelCorner[] Corners(Mesh mesh)
    {
        var made = new ModelCorner[mesh.Vertices.Length];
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
        return made;
    }
}
