/*
 * Writes a terrain to bytes and reads it back, then checks that cut, empty or altered bytes each
 * give null and one reported problem.
 */
namespace LastCamp.Engine.Tests;

public class TerrainTests
{
    [Fact]
    public void A_stored_terrain_comes_back_with_its_holes_and_damage_is_noticed()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Terrain made = Put.Ground(5, (x, z) => x - z * 2, (x, z) => x == 3 && z == 1).Terrain!;
            byte[] bytes = made.Write();
            Terrain read = Terrain.Read(bytes)!;
            Assert.Equal(made.Heights, read.Heights);
            // The second half would fail if reading swapped the axes.
            Assert.True(read.Hole(3, 1) && !read.Hole(1, 3));
            Assert.Equal(made.HeightAt(2.25f, 3.5f), read.HeightAt(2.25f, 3.5f));
            // The ground is a plane, so the height is 2.25 - 2 * 3.5; the tolerance covers the
            // stored steps of 1.5 mm.
            Assert.Equal(-4.75f, read.HeightAt(2.25f, 3.5f), 0.002f);

            Assert.Null(Terrain.Read(bytes.AsSpan(0, 40)));
            Assert.Null(Terrain.Read([]));
            bytes[8] = 6;
            Assert.Null(Terrain.Read(bytes));
            Assert.Equal(3, test.Problems.Count);
        }
    }
}
