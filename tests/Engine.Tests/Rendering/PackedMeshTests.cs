namespace LastCamp.Engine.Tests;

public sealed class PackedMeshTests : IDisposable
{
    readonly Easel easel = new();
    readonly GpuBuffer corners, triangles;

    public PackedMeshTests() =>
        (corners, triangles) = (easel.Gpu.Buffer("Corners", BufferUse.Corners), easel.Gpu.Buffer("Triangles", BufferUse.Triangles));

    public void Dispose() => easel.Dispose();

    static byte[] TwoParts()
    {
        var mesh = new Mesh { Vertices = [new(0, 0, 0), new(0, 2, 0), new(2, 0, 0), new(0, 0, 6)], Colors = [Rgba.White, Rgba.White, Rgba.White, Rgba.White] };
        mesh.SetTriangles(0, [0, 1, 2]);
        mesh.SetTriangles(1, [0, 1, 3, 0, 3, 2]);
        return PackedMesh.Write(mesh);
    }

    [Fact]
    public void A_packed_mesh_is_drawn_and_then_keeps_only_its_size()
    {
        using Peer.Scope _ = easel.Enter();
        Mesh mesh = PackedMesh.Read(TwoParts())!;
        Assert.Equal([0, 3, 9], mesh.Packed!.Fill(easel.Gpu, corners, triangles));
        easel.Put(mesh, new V3(0, 0, 9));
        easel.Frame();
        Assert.True(easel.Drawing.Triangles >= 3);
        Assert.Null(mesh.Packed);
        Assert.Equal((2, new V3(1, 1, 3)), (mesh.Parts, mesh.Bounds.Center));
    }

    [Fact]
    public void Damaged_bytes_never_make_the_graphics_card_read_beyond_its_corners()
    {
        using Peer.Scope _ = easel.Enter();
        byte[] whole = TwoParts();
        for (int i = 8; i < whole.Length; i++)
        {
            byte[] damaged = [.. whole];
            damaged[i] ^= 0x81;
            if (PackedMesh.Read(damaged) is { } mesh)
                Assert.InRange(mesh.Packed!.Fill(easel.Gpu, corners, triangles)[^1], 0, 9);
        }
        Assert.Null(PackedMesh.Read(whole.AsSpan(0, whole.Length - 1)));
    }
}
