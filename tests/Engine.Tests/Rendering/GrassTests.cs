namespace LastCamp.Engine.Tests;

public class GrassTests
{
    [Fact]
    public void Grass_before_a_house_does_not_come_through_its_wall()
    {
        const int Walls = 13, Cells = 16;
        const float Thick = 0.26f, Middle = 4;
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        Put.Box(new V3(Middle, 1.5f, 4), new V3(Thick, 3, 16), layer: Walls);
        var lawn = new Rgba[Cells * Cells];
        Array.Fill(lawn, Rgba.White);
        var soil = new Soil(new Terrain(Cells, 1, 0, 1, new ushort[(Cells + 1) * (Cells + 1)]), default, lawn, Cells);
        var plot = new GrassPlot(soil, Tier.Of(3));
        plot.MoveTo(0, 0);

        var near = new List<float>();
        foreach (GrassPlot.Tuft tuft in plot.Sow(0))
        {
            float side = MathF.Sign(tuft.Place.X - Middle);
            foreach (V3 corner in GrassShapes.Make(tuft.Kind, 0).Vertices)
            {
                float x = tuft.Place.X + (corner.X * tuft.Turn.Y - corner.Z * tuft.Turn.X) * tuft.Place.W;
                near.Add((x - Middle) * side);
            }
        }
        // It still grows up to the wall.
        Assert.InRange(near.Min(), -Thick / 2, Thick);
    }
}
