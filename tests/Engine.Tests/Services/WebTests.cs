/*
 * Checks web requests against a local server that can be told to misbehave, and against plain
 * files. A request does nothing until Send; BundleTests.Wait then sees it through to its end,
 * after which result, code and counts can be read. Resumed downloads matter most: whatever the
 * server does, the file on disk must remain a true beginning of the wanted data.
 */
using System.Text;

namespace LastCamp.Engine.Tests;

public class WebTests
{
    static string Text(WebRequest r) => Encoding.ASCII.GetString(r.Data);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Requests_answer_alike_for_servers_and_files(bool http)
    {
        using var folder = new TestFolder();
        using var server = new TestServer();
        server.Files["/list"] = "0123456789"u8.ToArray();
        folder.Write("list", "0123456789");
        // The same steps run on a file address, which must produce the same codes, lengths and
        // headers as http.
        string root = http ? server.Url : new Uri(folder.Path + "/").AbsoluteUri;
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            using WebRequest all = Web.Get(root + "list");
            // Letting the peer run does not start the request; without Send it stays undone.
            test.Run(3);
            Assert.False(all.Done);
            all.Send();
            BundleTests.Wait(test, all);
            // The header is asked for in lower case here and in mixed case below, so its name
            // matches either way.
            Assert.Equal((FetchResult.Ok, 200, 10L, "0123456789", "10"), (all.Result, all.Code, all.Received, Text(all), all.Answer("content-length")));

            using WebRequest head = Web.Head(root + "list");
            head.Send();
            BundleTests.Wait(test, head);
            Assert.Equal(("10", ""), (head.Answer("Content-Length"), Text(head)));

            string part = folder.Write("part", "0123");
            using WebRequest rest = Web.Resume(root + "list", part, 10);
            rest.Send();
            BundleTests.Wait(test, rest);
            // Received counts the 6 bytes that came now, Stored the 10 in the file, 4 of which
            // were there before.
            Assert.Equal((206, 6L, 10L, "0123456789"), (rest.Code, rest.Received, rest.Stored, File.ReadAllText(part)));

            using WebRequest none = Web.Get(root + "none", part);
            none.Send();
            BundleTests.Wait(test, none);
            Assert.Equal((FetchResult.Protocol, 404), (none.Result, none.Code));
            // The failed request had this file as its target, but the body of a 404 must not end
            // up in it.
            Assert.Equal("0123456789", File.ReadAllText(part));
        }
    }

    [Fact]
    public void A_dead_server_and_an_aborted_request_end_as_connection_faults()
    {
        string gone;
        // The server is gone before the request starts, so its address is valid but nobody listens
        // there.
        using (var server = new TestServer())
            gone = server.Url;
        using var slow = new TestServer { Fault = _ => ServerFault.Stalls };
        slow.Files["/x"] = new byte[1000];
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            using WebRequest dead = Web.Get(gone);
            dead.Send();
            BundleTests.Wait(test, dead);
            Assert.Equal((FetchResult.Connection, 0), (dead.Result, dead.Code));

            WebRequest cut = Web.Get(slow.Url + "x");
            cut.Send();
            SpinWait.SpinUntil(() => cut.Received >= 500, 5000);
            // The stalling server sends half of its 1000 bytes. Waiting for them makes sure that
            // the request is cut in the middle and not before it began.
            Assert.Equal(500, cut.Received);
            // Disposing aborts the request, yet it still comes to an end and its result can be
            // read.
            cut.Dispose();
            BundleTests.Wait(test, cut);
            Assert.Equal(FetchResult.Connection, cut.Result);
        }
    }

    /// <summary>
    /// Four of ten bytes are there, so six are asked for. Cuts delivers three of them, leaving
    /// "0123456". FalseRanges starts at 3 instead of 4 and is refused, unless Whole is set.
    /// NoRanges sends all ten, and they replace the part. Endless keeps sending, and the request
    /// must stop at ten. Null stands where the amount kept is left open.
    /// </summary>
    [Theory]
    [InlineData(ServerFault.Cuts, false, FetchResult.Connection, "0123456")]
    [InlineData(ServerFault.Stalls, false, FetchResult.Connection, null)]
    [InlineData(ServerFault.Silent, false, FetchResult.Connection, "0123")]
    [InlineData(ServerFault.Trickles, false, FetchResult.Connection, null)]
    [InlineData(ServerFault.Overloaded, false, FetchResult.Protocol, "0123")]
    [InlineData(ServerFault.LoginPage, false, FetchResult.Protocol, "0123")]
    [InlineData(ServerFault.FalseRanges, false, FetchResult.Protocol, "0123")]
    [InlineData(ServerFault.FalseRanges, true, FetchResult.Ok, "0123456789")]
    [InlineData(ServerFault.NoRanges, false, FetchResult.Ok, "0123456789")]
    [InlineData(ServerFault.Endless, false, FetchResult.Ok, "0123456789")]
    public void No_wrong_answer_harms_a_file_that_is_partly_there(ServerFault fault, bool whole, FetchResult result, string? left)
    {
        using var folder = new TestFolder();
        using var server = new TestServer { Fault = _ => fault };
        server.Files["/list"] = "0123456789"u8.ToArray();
        string part = folder.Write("part", "0123");
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        using WebRequest rest = Web.Resume(server.Url + "list", part, 10);
        rest.Whole = whole;
        // Trickles sends a byte every 100 ms, so no single gap uses up the 200 ms, and still the
        // request must fail: patience cannot be a mere limit on silence between bytes.
        if (fault is ServerFault.Stalls or ServerFault.Silent or ServerFault.Trickles)
            rest.Patience = TimeSpan.FromMilliseconds(200);
        rest.Send();
        BundleTests.Wait(test, rest);
        Assert.Equal((result, File.ReadAllText(part).Length), (rest.Result, rest.Stored));
        // The file's content is passed as the expected start, so whatever is left must be a prefix
        // of the true data, however short.
        Assert.StartsWith(File.ReadAllText(part), "0123456789");
        if (left is not null)
            Assert.Equal(left, File.ReadAllText(part));
    }

    [LinuxFact]
    public void A_full_disk_is_no_fault_of_the_server()
    {
        using var server = new TestServer();
        server.Files["/list"] = new byte[10];
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        using WebRequest full = Web.Resume(server.Url + "list", "/dev/full", 10);
        full.Send();
        BundleTests.Wait(test, full);
        Assert.Equal(FetchResult.Data, full.Result);
    }
}
