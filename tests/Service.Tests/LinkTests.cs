using System.Buffers;
using System.IO.Pipelines;
using LastCamp.Service.Links;
using Microsoft.AspNetCore.Connections;

namespace LastCamp.Service.Tests;

public class LinkTests
{
    /// <summary>A whole team is sent away at once, and each hears of the others who leave.</summary>
    [Fact]
    public async Task Whoever_is_sent_away_reads_why_whatever_comes_after()
    {
        byte[] farewell = [1, 2, 3];
        Pipe toCamp = new(), toPlayer = new();
        await using var connection = new DefaultConnectionContext("", new Ends(toCamp.Reader, toPlayer.Writer), new Ends(toPlayer.Reader, toCamp.Writer));
        var link = new Link(connection);
        link.Send(farewell);
        link.Finish();
        link.Send([4]);
        _ = link.Run(100, static _ => { });
        Assert.Equal(farewell, (await toPlayer.Reader.ReadAtLeastAsync(farewell.Length).AsTask().WaitAsync(TimeSpan.FromSeconds(30))).Buffer.ToArray());
    }

    sealed record Ends(PipeReader Input, PipeWriter Output) : IDuplexPipe;
}
