namespace LastCamp.Engine.Tests;

/// <summary>A program with a camera at the origin that looks along z. Its device only writes down what it is asked.</summary>
sealed class Easel : IDisposable
{
    public Easel(int tier = 2)
    {
        Test = new TestPeer(windowed: true);
        using Peer.Scope _ = Enter();
        App.ScreenSize = new V2(1280, 720);
        Quality.Level = tier;
        Drawing.Gpu = Gpu;
        Camera = new Node("Eye") { Tag = "MainCamera" }.Add<Camera>();
        Lit = new Material(Shader.Find("Project/Lit"));
    }

    public TestPeer Test { get; }
    public RecordingGpu Gpu { get; } = new();
    public Drawing Drawing => Test.Peer.Get<Drawing>();
    public Camera Camera { get; }
    public Material Lit { get; }

    /// <summary>A cube of one metre, with four corners of its own for each face.</summary>
    public static Mesh Cube(string name, int color = 0xB0B0B0)
    {
        V3[] faces = [V3.UnitX, V3.UnitY, V3.UnitZ, -V3.UnitX, -V3.UnitY, -V3.UnitZ];
        var cube = new Mesh
        {
            Name = name,
            Vertices = [.. faces.SelectMany(Corners)],
            Normals = [.. faces.SelectMany(n => Enumerable.Repeat(n, 4))],
            Colors = [.. Enumerable.Repeat(Rgba.Hex(color), faces.Length * 4)],
        };
        cube.SetTriangles(0, [.. Enumerable.Range(0, faces.Length).SelectMany(f => new[] { 0, 1, 2, 0, 2, 3 }.Select(i => f * 4 + i))]);
        return cube;

        static V3[] Corners(V3 n)
        {
            V3 u = new(n.Y, n.Z, n.X), v = SimMath.Cross(n, u);
            return [(n - u - v) / 2, (n + u - v) / 2, (n + u + v) / 2, (n - u + v) / 2];
        }
    }

    public MeshRenderer Put(string name, float z, Material? material = null) => Put(Cube(name), new V3(0, 0, z), material);

    public MeshRenderer Put(Mesh mesh, V3 at, Material? material = null)
    {
        MeshRenderer renderer = new Node(mesh.Name) { Position = at }.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Shared) = (mesh, [material ?? Lit]);
        return renderer;
    }

    /// <summary>The orders of one frame, after those in which everything is made ready.</summary>
    public List<string> Frame()
    {
        Test.Run(3);
        Gpu.Forget();
        Test.Run();
        return [.. Gpu.Lines];
    }

    /// <summary>The meshes that a frame draws into the picture, in order; with " x 3" where one order has several copies.</summary>
    public List<string> Things(string shader = "Project/Lit") =>
        [.. Frame().SkipWhile(l => l != "aim color").Where(l => l.StartsWith($"draw {shader} ", StringComparison.Ordinal)).Select(l => l.Split(' '))
            .Select(words => words[^1] == "1" ? words[2] : $"{words[2]} x {words[^1]}")];

    public Peer.Scope Enter() => Test.Peer.Enter();

    public void Dispose() => Test.Dispose();
}
