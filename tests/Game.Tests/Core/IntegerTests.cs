namespace LastCamp.Game.Tests.Core;

/// <summary>Thousandths compute alike on every machine: these results hold to the bit.</summary>
public class IntegerTests
{
    static readonly Vet2Int Corner = new(0, 0);

    static Vet2Int[] Square => [Corner, new(10, 0), new(10, 10), new(0, 10)];

    [Theory]
    [InlineData(5, 2, 3)]
    [InlineData(-5, 2, -3)]
    [InlineData(5, -2, -3)]
    [InlineData(-5, -2, 3)]
    [InlineData(7, -2, -4)]
    [InlineData(1, 3, 0)]
    [InlineData(2, 3, 1)]
    public void Division_rounds_halves_away_from_zero(int a, int b, int result)
    {
        Assert.Equal((result, (long)result), (IntMath.Divide(a, b), IntMath.Divide((long)a, b)));
        Assert.Equal(result, new VFactor(a, b).roundInt);
    }

    [Theory]
    [InlineData(-4, 0)]
    [InlineData(15, 3)]
    [InlineData(16, 4)]
    [InlineData(4294967295, 65535)]
    [InlineData(4294967296, 65536)]
    [InlineData(4611686014132420608, 2147483646)]
    [InlineData(4611686014132420609, 2147483647)]
    public void Roots_are_exact(long a, int root) => Assert.Equal(root, IntMath.Sqrt(a));

    [Fact]
    public void Vectors_turn_shrink_and_stop_where_they_should()
    {
        Assert.Equal(new Vet3Int(1, -1, 1235), new Vet3Int(new V3(0.0005f, -0.0005f, 1.2345f)));
        Assert.Equal(Vet3Int.forward, Vet3Int.Cross(Vet3Int.right, Vet3Int.up));
        Assert.Equal(MathF.PI / 2, Vet3Int.Angle(Vet3Int.right, Vet3Int.up));
        var far = new Vet3Int(0, 3000, 4000);
        Assert.Equal(new Vet3Int(0, 60, 80), Vet3Int.MoveTowards(Vet3Int.zero, far, 100));
        Assert.Equal(far, Vet3Int.MoveTowards(Vet3Int.zero, far, 9000));
        Assert.Equal((5000, new Vet3Int(0, 600, 800)), (far.Normalize(), far));
        Assert.Equal(new Vet3Int(3142, 6283, 9425), new Vet3Int(1000, 2000, 3000) * VFactor.pi);
        Assert.Equal(new Vet2Int(600, 800), new Vet2Int(3, 4).normalized);
        Assert.Equal(new Vet2Int(600, 800), Vet2Int.ClampMagnitude(new Vet2Int(3000, 4000), 1000));
        Assert.Equal(new Vet2Int(2, -1), Vet2Int.Rotate(new Vet2Int(1, 2), 1));
        Assert.Equal(new Vet3Int(1000, 5, 3), IntMath.Transform(new Vet3Int(-3, 5, 0), Vet3Int.right, new Vet3Int(1000, 0, 0)));
    }

    [Fact]
    public void A_move_slides_along_the_wall_it_meets_first()
    {
        Assert.True(IntMath.SegIntersectPlg(new Vet2Int(5, 5), new Vet2Int(10, 3), Square, out Vet2Int at, out Vet2Int slide));
        Assert.Equal((new Vet2Int(10, 7), new Vet2Int(0, 1)), (at, slide));
        Assert.False(IntMath.SegIntersectPlg(new Vet2Int(5, 5), new Vet2Int(1, 1), Square, out _, out _));
        Assert.False(IntMath.IntersectSegment(Corner, new Vet2Int(5, 0), new Vet2Int(0, 1), new Vet2Int(5, 0), out at));
        Assert.Equal(Corner, at);
        Assert.False(IntMath.IntersectSegment(Corner, new Vet2Int(2, 0), new Vet2Int(5, -1), new Vet2Int(0, 2), out at));
        Assert.Equal(new Vet2Int(5, 0), at);
        Assert.Equal([true, false, false], new Vet2Int[] { new(5, 5), new(11, 5), new(5, 10) }.Select(p => IntMath.PointInPolygon(p, Square)));
    }

    [Fact]
    public void Fractions_compare_by_value_whatever_their_signs()
    {
        VFactor half = new(1, 2), third = new(1, 3);
        Assert.True(half == new VFactor(2, 4) && half > third && new VFactor(1, -2) < third && half < 1 && new VFactor(-4, -2) == 2);
        Assert.Equal((5, 6), ((int)(half + third).nom, (int)(half + third).den));
        Assert.Equal((2, -2), (new VFactor(5, 2).integer, new VFactor(-5, 2).integer));
        Assert.Equal((1500, 1500 * 0.001f, 1500f), (new VInt(1.5f).i, new VInt(1.5f).floatValue, new VInt(1500).floatValue));
    }

    [Fact]
    public void Rectangles_hold_their_near_edges_only()
    {
        var r = new VRect(0, 0, 10, 10);
        Assert.Equal([true, true, false], new Vet2Int[] { new(0, 0), new(9, 9), new(10, 5) }.Select(p => r.Contains(p)));
        Assert.True(r.Overlaps(new VRect(5, 5, 10, 10)) && !r.Overlaps(new VRect(10, 0, 5, 5)));
        Assert.Equal(r, VRect.OrderMinMax(VRect.MinMaxRect(10, 10, 0, 0)));
        r.xMin = 4;
        Assert.Equal((6, 10), (r.width, r.xMax));
    }

    [Fact]
    public void Single_precision_cuts_off_towards_zero()
    {
        (double Result, double Expected)[] cases =
        [
            (IntMathEx.Floor(-1.5), -1), (IntMathEx.Ceiling(-1.5), 0), (IntMathEx.Ceiling(1.2), 2), (IntMathEx.Round(-0.5), -1),
            (IntMathEx.Max(1, double.NaN), double.NaN), (IntMathEx.Acos(1.1), double.NaN), (IntMathEx.Sqrt(-1), double.NaN),
            (IntMathExf.FloorToInt(-1.5f), -1), (IntMathExf.CeilToInt(1.2f), 2), (IntMathExf.Repeat(-1, 3), -1), (IntMathExf.Repeat(7, 3), 1),
            (IntMathExf.DeltaAngle(0, -270), -270), (IntMathExf.DeltaAngle(10, 350), -20), (IntMathExf.PingPong(5, 3), 1),
            (IntMathExf.Min((float[])[]), 0), (IntMathExf.Max(3, 9, 4), 9), (IntMathExf.ClosestPowerOfTwo(11), 8), (IntMathExf.ClosestPowerOfTwo(12), 16),
            (IntMathExf.MoveTowardsAngle(350, 10, 5), 355), (IntMathExf.InverseLerp(2, 6, 5), 0.75), (IntMathExf.SmoothStep(0, 4, 0.5f), 2),
            (IntMathExf.Log(8, 2), 3), (IntMathExf.Log(0), double.NegativeInfinity), (IntMathExf.Exp(0), 1), (IntMathExf.PerlinNoise(3, 4), 0.5),
        ];
        Assert.All(cases, static c => Assert.Equal(c.Expected, c.Result, 6));
        Assert.True(Kelvor_Math.isMirror(M4.Place(default, Q.Identity, new V3(-1, 1, 1))) && !Kelvor_Math.isMirror(M4.Identity));
        Assert.Equal("(0.5,-1,2)", new V3(0.5f, -1, 2).ToString2());
    }
}
