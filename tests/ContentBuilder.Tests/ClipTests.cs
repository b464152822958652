namespace LastCamp.ContentBuilder.Tests;

public class ClipTests
{
    const float Metre = 1;

    static Movement Gait(float direction)
    {
        var gait = new Gait(new Recipe(SourceReader.Read("""{"speed":4,"cycle":0.667,"contact":0.3,"ahead":0.3,"height":0.88,"runs":true,"lift":0.2}"""u8.ToArray(), "gait")!));
        ControlPose start = new ControlPose().With("wl=1 wr=1 gx=.1 gy=-.05 gz=.23 gw=.5", _ => null, Assert.Fail)!.Value;
        return new Movement
        {
            Name = "run", Length = gait.Cycle, Loop = true, Late = true, Pace = SimMath.Euler(0, direction, 0) * new V3(0, 0, gait.Speed),
            At = t => gait.At(start, t / gait.Cycle % 1, direction, 10, 0),
        };
    }

    [Theory]
    [InlineData(0)]
    [InlineData(90)]
    [InlineData(-135)]
    [InlineData(180)]
    public void A_sole_on_the_ground_moves_as_fast_as_the_ground(float direction)
    {
        using var peer = new Peer(new PeerSettings { Headless = true });
        using Peer.Scope _ = peer.Enter();
        Clip clip = Clip.Read(ClipStep.Solve(Gait(direction)).Write(), "run")!;
        int stood = 0;
        foreach (Sole[] sole in clip.Soles)
        {
            for (int i = 1; i < sole.Length; i++)
            {
                if (sole[i].Place.Y > 0 || sole[i - 1].Place.Y > 0)
                    continue;
                V3 moved = (sole[i].Place - sole[i - 1].Place) * Clip.Rate;
                Assert.Equal(0, SimMath.Length(moved + clip.Pace), 0.05f * Metre);
                stood++;
            }
        }
        Assert.InRange(stood, 8, 14);
    }

    [Fact]
    public void A_loop_ends_where_it_begins_and_both_hands_stay_on_the_gun()
    {
        using var peer = new Peer(new PeerSettings { Headless = true });
        using Peer.Scope _ = peer.Enter();
        ControlPose[] poses = Gait(0).Sample();
        V3? grip = null;
        foreach (ControlPose pose in poses)
        {
            var body = new Body(pose);
            V3 hand = body.Bones[Body.Weapon].Local(body.Bones[9].At);
            Assert.Equal(0, SimMath.Distance(grip ??= hand, hand), 0.002f);
        }
        foreach ((Spot a, Spot b) in new Body(poses[0]).Bones.Zip(new Body(poses[^1]).Bones))
            Assert.Equal(0, SimMath.Distance(a.At, b.At), 0.001f);
    }

    [Theory]
    [InlineData("py=.5 nothing=3")]
    [InlineData("py=high")]
    [InlineData("UNKNOWN")]
    [InlineData("3=1")]
    public void A_change_that_makes_no_sense_is_reported(string changes)
    {
        var told = new List<string>();
        Assert.Null(new ControlPose().With(changes, _ => null, told.Add));
        Assert.Single(told);
    }
}
