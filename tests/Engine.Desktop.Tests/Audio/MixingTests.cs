using LastCamp.Tests;

namespace LastCamp.Engine.Desktop.Tests;

/// <summary>From a posted event to the samples that a device would get.</summary>
public sealed class MixingTests : IDisposable
{
    readonly Studio studio = new();

    public void Dispose() => studio.Dispose();

    /// <summary>Both sides together, against the tone as it was made.</summary>
    static double Decibels(V2[] heard) => 10 * Math.Log10(heard.Average(static v => v.LengthSquared()) / 0.125);

    static float SteepestStep(V2[] heard) => heard.Zip(heard[1..], static (a, b) => MathF.Abs(a.X - b.X)).Max();

    [Theory]
    [InlineData(2, 0)]
    [InlineData(10, -8.4)]
    [InlineData(30, -19.8)]
    [InlineData(39, -34.7)]
    [InlineData(40, double.NegativeInfinity)]
    public void Distance_takes_loudness(float metres, double decibels)
    {
        using Peer.Scope _ = studio.Enter();
        Studio.Post("Tone", z: metres);
        Assert.Equal(decibels, Decibels(studio.Listen(1)), 0.2);
    }

    [Fact]
    public void A_loop_follows_its_node_from_left_to_right_without_a_click_and_ends_with_it()
    {
        using Peer.Scope _ = studio.Enter();
        Node source = Studio.Post("Tone", x: -3);
        Assert.All(studio.Listen(0.5), static v => Assert.Equal(v.X / 3, v.Y, 0.001));
        source.Position = new V3(3, 0, 0);
        Assert.All(studio.Listen(1)[(Mixer.Rate / 50)..], static v => Assert.Equal(v.Y / 3, v.X, 0.001));
        source.Destroy();
        studio.Listen(0.1);
        Assert.All(studio.Listen(0.1), static v => Assert.Equal(default, v));
        Assert.Empty(studio.Playing);
        // The tone's own slope is 0.013.
        Assert.InRange(SteepestStep(studio.All), 0, 0.015);
    }

    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.PositiveInfinity)]
    public void A_volume_that_is_no_number_does_not_spoil_later_sounds(float volume)
    {
        using Peer.Scope _ = studio.Enter();
        Studio.Post("Wind");
        Audio.Parameter("amb_vol", volume);
        studio.Listen(0.1);
        Audio.Parameter("amb_vol", 1);
        studio.Listen(1);
        Assert.Equal(0, Decibels(studio.Listen(0.5)), 0.2);
    }

    [Fact]
    public void A_far_shot_comes_late_and_stays_where_it_fell_when_its_node_is_used_again()
    {
        using Peer.Scope _ = studio.Enter();
        Node bullet = Studio.Post("Bang", x: 171.5f);
        bullet.Position = new V3(-5, 0, 0);
        V2[] heard = studio.Listen(1);
        Assert.Equal(0.5, (double)Array.FindIndex(heard, static v => v != default) / Mixer.Rate, 0.005);
        Assert.True(heard.Max(static v => v.Y) > 2 * heard.Max(static v => v.X));
    }

    [Theory]
    [InlineData(60, 1, 0)]
    [InlineData(30, 1, 100)]
    [InlineData(15, 1, 0)]
    [InlineData(8, 1, 0)]
    [InlineData(60, 0.7, 0)]
    [InlineData(60, 1.4, 300)]
    public void A_guns_loop_sounds_the_shots_that_were_fired_and_no_others(int framesPerSecond, double periodFactor, float metres)
    {
        using Peer.Scope _ = studio.Enter();
        int[] bursts = [1, 2, 7, 30];
        foreach (int shots in bursts)
        {
            Node gun = Studio.Post("Burst", z: metres);
            double gathered = 0;
            for (int fired = 1; fired < shots;)
            {
                studio.Frame(1.0 / framesPerSecond);
                for (gathered += 1.0 / framesPerSecond; gathered >= Studio.ShotSeconds * periodFactor && fired < shots; gathered -= Studio.ShotSeconds * periodFactor, fired++)
                    Audio.Shoot(gun);
            }
            // The rules notice a released trigger only with their next frame.
            studio.Frame(0.14);
            Studio.Post("End", gun);
            studio.Listen(1.5);
        }
        V2[] heard = studio.All;
        float half = heard.Max(static v => v.X) / 2;
        Assert.Equal(bursts.Sum(), heard.Zip(heard[1..]).Count(pair => pair.First.X < half && pair.Second.X >= half));
        Assert.Empty(studio.Playing);
    }

    [Fact]
    public void Too_many_sounds_cost_the_quietest_but_never_a_near_step()
    {
        using Peer.Scope _ = studio.Enter();
        Node near = Studio.Post("Step", z: 14);
        Studio.Post("Step", z: 16);
        for (int metres = 200; metres > 100; metres--)
        {
            Studio.Post("Thud", z: metres);
            if (metres % 5 == 0)
                studio.Listen(0.02);
        }
        Studio.Post("Thud", z: 800);
        Assert.Equal(SoundStage.MostVoices, studio.Playing.Count());
        Assert.Same(near, Assert.Single(studio.Playing, static v => v.At!.Name == "Step").At);
        Assert.All(studio.Playing, static v => Assert.InRange(v.At!.Position.Z, 14, 150));
    }

    [Fact]
    public void The_sum_stays_below_the_ceiling_also_between_its_samples()
    {
        using Peer.Scope _ = studio.Enter();
        for (int i = 0; i < 20; i++)
            Studio.Post("Shrill");
        V2[] heard = studio.Listen(0.5);
        // At a quarter of the rate, two neighbours are sine and cosine of one wave.
        Assert.InRange(heard.Zip(heard[1..], static (a, b) => float.Hypot(a.X, b.X)).Max(), 0.8, 0.891);
    }

    [Fact]
    public void A_near_blast_pushes_the_wind_down_for_a_moment_and_the_setting_for_good()
    {
        using Peer.Scope _ = studio.Enter();
        Studio.Post("Wind");
        Studio.Post("Blast", z: 50);
        Assert.Equal(0, Decibels(studio.Listen(0.2)), 0.2);
        Studio.Post("Blast", z: 20);
        studio.Listen(0.06);
        Assert.Equal(-5, Decibels(studio.Listen(0.18)), 0.2);
        studio.Listen(0.4);
        Audio.Parameter("amb_vol", 0.1f);
        studio.Listen(0.02);
        Assert.Equal(-20, Decibels(studio.Listen(0.2)), 0.2);
    }

    [Fact]
    public void A_dozen_pellets_make_one_mark()
    {
        using Peer.Scope _ = studio.Enter();
        for (int i = 0; i < 12; i++)
            Studio.Post("Mark");
        Assert.Equal(0, Decibels(studio.Listen(0.1)), 0.2);
    }

    [Fact]
    public void Playing_leaves_no_garbage_and_takes_no_chance_from_the_rules()
    {
        using Peer.Scope _ = studio.Enter();
        var source = new Node("Source");
        Chance.Seed(1);
        float next = Chance.Unit();
        Chance.Seed(1);
        Assert.Equal(0, Garbage.Of(() =>
        {
            Audio.ClearBanks();
            Audio.Load("tones");
            for (int i = 0; i < 100; i++)
            {
                Studio.Post(i % 10 == 0 ? "Burst" : "Bang", source);
                studio.Frame(0.01);
            }
        }));
        Assert.Equal(next, Chance.Unit());
    }
}
