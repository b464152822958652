using System.Buffers;
using System.IO.Pipelines;
using LastCamp.Service.Links;
using Microsoft.AspNetCore.Connections;
using NetPackage = LastCamp.Game.Net.NetPackage;

namespace LastCamp.Service.Tests;

public class LinkTests
{
    readonly Pipe toCamp = new(), toPlayer = new();
    readonly Link link;

    Task kept = Task.CompletedTask;

    public LinkTests() => link = new Link(new DefaultConnectionContext("", new Ends(toCamp.Reader, toPlayer.Writer), new Ends(toPlayer.Reader, toCamp.Writer)), () => kept);

    [Fact]
    public async Task Nobody_hears_what_a_crash_could_undo()
    {
        var writing = new TaskCompletionSource();
        kept = writing.Task;
        _ = link.Run(100, static _ => { });
        link.Send([1]);
        link.Send([2]);
        await Task.Delay(100);
        Assert.False(toPlayer.Reader.TryRead(out _));
        writing.SetResult();
        Assert.Equal([1, 2], (await toPlayer.Reader.ReadAtLeastAsync(2).AsTask().WaitAsync(TimeSpan.FromSeconds(30))).Buffer.ToArray());
    }

    /// <summary>A whole team is sent away at once, and each hears of the others who leave.</summary>
    [Fact]
    public async Task Whoever_is_sent_away_reads_why_whatever_comes_after()
    {
        byte[] farewell = [1, 2, 3];
        link.Send(farewell);
        link.Finish();
        link.Send([4]);
        _ = link.Run(100, static _ => { });
        Assert.Equal(farewell, (await toPlayer.Reader.ReadAtLeastAsync(farewell.Length).AsTask().WaitAsync(TimeSpan.FromSeconds(30))).Buffer.ToArray());
    }

    /// <summary>Or he could play on, as long as he doesn't read his farewell.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public async Task Whoever_is_sent_away_has_nothing_more_to_say(bool sentAway, int heard)
    {
        int taken = 0;
        if (sentAway)
            link.Finish();
        await toCamp.Writer.WriteAsync(NetPackage.Pack(new CmdPacket { Head = new PkgHead { Cmd = 1 } }));
        await toCamp.Writer.CompleteAsync();
        Assert.Equal("", await link.Run(100, _ => taken++));
        Assert.Equal(heard, taken);
    }

    sealed record Ends(PipeReader Input, PipeWriter Output) : IDuplexPipe;
}
