using System.Diagnostics;

namespace LastCamp.Engine.Tests;

/// <summary>
/// Mathematics, queries, walks and ways whose results every machine must have to the last bit.
/// The program runs them too, so that a test can start it without the processor's vector instructions.
/// </summary>
public class SameBits
{
    ulong hash = 14695981039346656037;

    static void Main() => Console.WriteLine(new SameBits().Work());

    void Add(float x) => hash = (hash ^ BitConverter.SingleToUInt32Bits(x)) * 1099511628211;

    void Add(V3 v)
    {
        Add(v.X);
        Add(v.Y);
        Add(v.Z);
    }

    string Work()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Chance.Seed(5);
            V3 Any(float size) => new(Chance.Range(0, size), Chance.Range(0, size), Chance.Range(0, size));

            Put.Ground(40, (x, z) => 2 * SimMath.Sin(x * 0.3f) * SimMath.Cos(z * 0.2f));
            Mesh stone = Put.Stone();
            for (int i = 0; i < 60; i++)
            {
                V3 at = Any(40) * new V3(1, 0.1f, 1), turn = Any(360);
                Collider c = (i % 4) switch
                {
                    0 => Put.Box(at, Any(3), turn),
                    1 => Put.Rod(at, 0.3f, 2, i % 3, turn, still: false),
                    2 => Put.Ball(at, 0.6f),
                    _ => Put.Triangles(stone, at, turn),
                };
                c.Node.LocalScale = V3.One * Chance.Range(0.5f, 1.5f);
            }

            var hits = new Hit[8];
            for (int i = 0; i < 50; i++)
            {
                V3 o = Any(40) * new V3(1, 0.2f, 1), d = Any(2) - V3.One;
                for (int k = Physics.RayAll(o, d, hits, 30) - 1; k >= 0; k--)
                    Add(hits[k]);
                for (int k = Physics.SphereAll(o, 0.3f, d, hits, 30) - 1; k >= 0; k--)
                    Add(hits[k]);
                Add(Physics.Capsule(o, o + d, 0.4f) ? 1 : 0);
            }

            List<V3> way = [];
            NavMesh.Add(NavBaker.Bake(), default, Q.Identity);
            for (int i = 0; i < 10; i++)
            {
                var node = new Node("Walker") { Layer = 11, Position = Any(30) + new V3(5, 3, 5) };
                CharacterController walker = node.Add<CharacterController>();
                V3 pace = SimMath.Euler(0, Chance.Range(0, 360), 0) * new V3(0, -0.3f, 0.3f);
                for (int k = 0; k < 60; k++)
                    Add((float)walker.Move(pace));
                Add(node.Position);
                if (NavMesh.Nearest(node.Position, 30, out V3 from) && NavMesh.Nearest(Any(40), 50, out V3 to))
                    Add((float)NavMesh.Path(from, to, way));
                way.ForEach(Add);
            }
        }
        return hash.ToString("x16");
    }

    void Add(in Hit h)
    {
        Add(h.Distance);
        Add(h.Point);
        Add(h.Normal);
    }

    [Fact]
    public void Results_have_the_same_bits_without_vector_instructions()
    {
        string here = Work();
        Assert.Equal(here, RunAlone("1"));
        Assert.Equal(here, RunAlone("0"));
    }

    static string RunAlone(string vectors)
    {
        var start = new ProcessStartInfo("dotnet") { RedirectStandardOutput = true };
        start.ArgumentList.Add(typeof(SameBits).Assembly.Location);
        start.Environment["DOTNET_EnableHWIntrinsic"] = vectors;
        using Process program = Process.Start(start)!;
        string said = program.StandardOutput.ReadToEnd().Trim();
        program.WaitForExit();
        return said;
    }
}
