namespace LastCamp.Engine.Desktop.Tests;

public sealed class FilmTests
{
    /// <summary>Three pictures of a tenth of a second: red, green and blue below a white stripe, which only the first one holds.</summary>
    const string Film =
        "UklGRsIAAABXRUJQVlA4WAoAAAACAAAADwAADwAAQU5JTQYAAAD/////AABBTk1GNgAAAAAAAAAAAA8AAA8AAGQAAAJWUDhMHQAAAC8PwAMADzD/8z//8x9aUNO2ARP+pHN1QIjofxrcAEFOTUYoAAAAAAAAAgAADwAACwAA"
        + "ZAAAAFZQOEwPAAAALw/AAgAH0P+I/gciov8BAEFOTUYoAAAAAAAAAgAADwAACwAAZAAAAFZQOEwPAAAALw/AAgAHENH//gciov8BAA==";

    [Theory]
    [InlineData(true, "red lime blue red lime")]
    [InlineData(false, "red lime blue")]
    public void A_film_shows_its_pictures_in_turn(bool loop, string shown)
    {
        using var test = new TestPeer(windowed: true);
        using Peer.Scope _ = test.Peer.Enter();
        test.Peer.Get<Films>().Open = WebpFilm.Open;
        VideoPlayer player = new Node("Player").Add<VideoPlayer>();
        (player.Clip, player.Loop) = (new VideoClip(Convert.FromBase64String(Film)), loop);
        player.Play();

        var seen = new List<string>();
        test.RunUntil(() =>
        {
            string color = player.Picture!.Pixels[0] switch { { R: 255 } => "red", { G: 255 } => "lime", { B: 255 } => "blue", _ => "" };
            if (color != "" && seen.LastOrDefault() != color)
                seen.Add(color);
            return seen.Count == 5 || !player.Playing;
        });
        Assert.Equal(shown, string.Join(' ', seen));
        Assert.Equal(Rgba.White, player.Picture!.Pixels[^1]);
        Assert.Empty(test.Problems);
    }

    [Fact]
    public void What_is_no_film_plays_nothing()
    {
        using var test = new TestPeer(windowed: true);
        using Peer.Scope _ = test.Peer.Enter();
        test.Peer.Get<Films>().Open = WebpFilm.Open;
        VideoPlayer player = new Node("Player").Add<VideoPlayer>();
        player.Clip = new VideoClip([1, 2, 3]);
        player.Play();
        Assert.False(player.Playing);
        Assert.Equal(["This is no film"], test.Problems);
    }
}
