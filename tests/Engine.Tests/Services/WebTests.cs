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
        string root = http ? server.Url : new Uri(folder.Path + "/").AbsoluteUri;
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            using WebRequest all = Web.Get(root + "list");
            test.Run(3);
            Assert.False(all.Done);
            all.Send();
            BundleTests.Wait(test, all);
            Assert.Equal((FetchResult.Ok, 200, 10L, "0123456789", "10"), (all.Result, all.Code, all.Received, Text(all), all.Answer("content-length")));

            using WebRequest head = Web.Head(root + "list");
            head.Send();
            BundleTests.Wait(test, head);
            Assert.Equal(("10", ""), (head.Answer("Content-Length"), Text(head)));

            string part = folder.Write("part", "0123");
            using WebRequest rest = Web.Get(root + "list", part, append: true);
            rest.Header("Range", "bytes=4-");
            rest.Send();
            BundleTests.Wait(test, rest);
            Assert.Equal((206, "0123456789"), (rest.Code, File.ReadAllText(part)));

            using WebRequest none = Web.Get(root + "none", part);
            none.Send();
            BundleTests.Wait(test, none);
            Assert.Equal((FetchResult.Protocol, 404), (none.Result, none.Code));
            Assert.Equal("0123456789", File.ReadAllText(part));
        }
    }

    [Fact]
    public void A_dead_server_and_an_aborted_request_end_as_connection_faults()
    {
        string gone;
        using (var server = new TestServer())
            gone = server.Url;
        using var slow = new TestServer { Stalls = true };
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
            Assert.Equal(500, cut.Received);
            cut.Dispose();
            BundleTests.Wait(test, cut);
            Assert.Equal(FetchResult.Connection, cut.Result);
        }
    }
}
