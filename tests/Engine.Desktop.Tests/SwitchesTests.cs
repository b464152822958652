namespace LastCamp.Engine.Desktop.Tests;

public sealed class SwitchesTests
{
    /// <summary>"v" is down, "^" up, a space the end of a frame; what the game sees is 1 for held.</summary>
    [Theory]
    [InlineData("v  ^", "110")]
    [InlineData("v^ ", "10")]
    [InlineData("v^v^   ", "1010")]
    [InlineData("v^ v ", "101")]
    [InlineData("v vvv^", "10")]
    public void No_tap_is_lost_in_long_frames(string told, string seen)
    {
        HashSet<Key> held = [];
        var keys = new Switches<Key>(held);
        string frames = "";
        foreach (string frame in told.Split(' '))
        {
            foreach (char change in frame)
                keys.Add(Key.R, change == 'v');
            keys.NextFrame();
            frames += held.Count;
        }
        Assert.Equal(seen, frames);
    }
}
