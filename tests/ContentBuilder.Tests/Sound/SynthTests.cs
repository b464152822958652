namespace LastCamp.ContentBuilder.Tests.Sound;

public class SynthTests
{
    static SoundRecipe Recipe(string layer, double length = 500, bool loop = false, double level = -20) => new()
    {
        Name = "Test",
        Length = length,
        Level = level,
        Peak = -1.5,
        Loop = loop,
        Channels = 1,
        Versions = 1,
        Shots = 1,
        Layers = [layer],
        Bus = [],
        Tracks = [],
    };

    [Theory]
    [InlineData("noise c=pink d=120", -20)]
    [InlineData("blast t=2 a=0.02 d=10 | drive 3", -30)]
    [InlineData("modes set=plate f=880 d=90", -30)]
    [InlineData("grains n=60 over=300 g=3 lo=900 hi=4000 | space near -8 1", -27)]
    public void Every_source_reaches_its_loudness_below_the_ceiling_the_same_each_time(string layer, double level)
    {
        float[][] sound = Synth.Render(Recipe(layer, level: level), 0);
        Assert.Equal(level, Mastering.Loudest(sound), 0.5);
        Assert.All(sound[0], static v => Assert.InRange(v, -0.842f, 0.842f));
        Assert.Equal(sound[0], Synth.Render(Recipe(layer, level: level), 0)[0]);
    }

    [Fact]
    public void A_loop_runs_on_at_its_seam()
    {
        float[] x = Synth.Render(Recipe("sine f=220 | lp 900", length: 1000, loop: true), 0)[0];
        float largest = 0;
        for (int i = 1; i < x.Length; i++)
            largest = Math.Max(largest, Math.Abs(x[i] - x[i - 1]));
        Assert.InRange(Math.Abs(x[0] - x[^1]), 0, largest * 1.05f);
    }

    [Theory]
    [InlineData("hum f=3", "hum")]
    [InlineData("noise | echo 3", "echo")]
    [InlineData("modes set=cheese", "cheese")]
    public void Unknown_words_are_named(string layer, string word) =>
        Assert.Contains(word, Assert.Throws<FormatException>(() => Synth.Render(Recipe(layer), 0)).Message);
}
