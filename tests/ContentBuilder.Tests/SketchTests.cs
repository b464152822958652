namespace LastCamp.ContentBuilder.Tests;

public class SketchTests
{
    // What is drawn, and its volume; 0 where only the outside counts.
    static Dictionary<string, (float Volume, Action<Sketch> Draw)> Pieces => new()
    {
        ["box"] = (6, s => s.Box(new V3(1, 2, 3), new V3(1, 2, 3), 0)),
        ["bevelled box"] = (0, s => s.Box(new V3(1, 2, 3), new V3(1, 2, 3))),
        ["mirrored box"] = (6, s => s.In(new V3(4, 0, 0), new V3(0, 30, 0), new V3(-1, 1, 1), () => s.Block(default, new V3(1, 2, 3), 0))),
        ["beam"] = (0.25f, s => s.Beam(new V3(0, 1, 0), new V3(0, 2, 0), 0.5f, 0.5f, 0)),
        ["dented prism"] = (3, s => s.Prism([new(0, 0), new(2, 0), new(2, 1), new(1, 1), new(1, 2), new(0, 2)], 1)),
        ["bevelled prism"] = (0, s => s.Prism([new(0, 0), new(2, 0), new(2, 1), new(1, 1), new(1, 2), new(0, 2)], 1, 0.1f)),
        ["cylinder"] = (0, s => s.Cylinder(default, new V3(0, 0, 2), 0.5f, 0.2f, bevel: 0.02f)),
        ["lathe"] = (0, s => s.Lathe([new(0.3f, 0), new(0.4f, 0.1f), new(0.2f, 1)])),
        ["wall with door and window"] = ((4 * 3 - 1.3f * 2.3f - 1) * 0.25f, s => s.Wall(4, 3, 0.25f, new Opening(0.35f, 0, 1.3f, 2.3f), new Opening(2.5f, 1, 1, 1))),
        ["stairs"] = (0, s => s.Stairs(1.5f, 2, 3, 10)),
        ["rope"] = (0, s => s.Rope(default, new V3(3, 1, 0), 0.5f)),
        ["rock"] = (0, s => s.Rock(default, new V3(1, 0.7f, 1.2f), 5)),
    };

    public static TheoryData<string> Names => [.. Pieces.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void Pieces_are_closed_and_show_their_outside_at_every_detail(string piece)
    {
        using var peer = new Peer(new PeerSettings { Headless = true });
        using Peer.Scope _ = peer.Enter();
        (float volume, Action<Sketch> draw) = Pieces[piece];
        int last = int.MaxValue;
        for (int detail = 0; detail < 3; detail++)
        {
            var sketch = new Sketch(detail: detail);
            draw(sketch);
            Mesh mesh = sketch.ToMesh(piece);
            int[] t = mesh.Triangles(0);
            float inside = 0;
            V3 open = default;
            for (int i = 0; i < t.Length; i += 3)
            {
                V3 a = mesh.Vertices[t[i]], b = mesh.Vertices[t[i + 1]], c = mesh.Vertices[t[i + 2]];
                inside += SimMath.Dot(a, SimMath.Cross(b, c)) / 6;
                open += SimMath.Cross(b - a, c - a);
                Assert.True(SimMath.Dot(mesh.Normals[t[i]], SimMath.Cross(b - a, c - a)) > 0, "a normal points inwards");
            }
            Assert.True(SimMath.Length(open) < 0.001f, $"{piece} has a hole");
            Assert.True(inside > 0, $"{piece} is inside out");
            if (volume > 0)
                Assert.Equal(volume, inside, 0.001f);
            Assert.True(mesh.TriangleCount <= last);
            last = mesh.TriangleCount;
        }
    }
}
