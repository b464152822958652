namespace LastCamp.Game.Tests.Net;

public class DownloaderTests
{
    [Theory]
    [InlineData(ServerFault.None, 0, HttpWebDownloader.Result.Success, "0123456789", null)]
    [InlineData(ServerFault.None, 6, HttpWebDownloader.Result.Success, "6789", null)]
    [InlineData(ServerFault.Cuts, 0, HttpWebDownloader.Result.DataProcessingError, "01234", "Server Closed")]
    [InlineData(ServerFault.Stalls, 0, HttpWebDownloader.Result.DataProcessingError, "01234", "Canceled")]
    [InlineData(ServerFault.Overloaded, 0, HttpWebDownloader.Result.ConnectionError, "", "Service Unavailable")]
    public void A_download_without_frames_tells_how_it_ended(ServerFault fault, int from, HttpWebDownloader.Result result, string written, string? error)
    {
        using var folder = new TestFolder();
        using var server = new TestServer { Fault = _ => fault };
        server.Files["/list"] = "0123456789"u8.ToArray();
        string file = folder.Write("list", "an older and longer file");
        using HttpWebDownloader download = HttpWebDownloader.Get(server.Url + "list");
        download.downloadHandler = new HttpDownloadHandlerFile(file);
        if (from > 0)
            download.AddRange(from);
        download.SendWebRequest();
        Assert.Throws<InvalidOperationException>(() => download.Url = "");
        Assert.Throws<InvalidOperationException>(download.SendWebRequest);
        if (fault == ServerFault.Stalls)
        {
            SpinWait.SpinUntil(() => download.downloadedBytes == 5, 30_000);
            download.Dispose();
        }
        Assert.True(SpinWait.SpinUntil(() => download.isDone, 30_000));
        Assert.Equal((result, error, written), (download.result, download.error, File.ReadAllText(file)));
    }

    [Theory]
    [InlineData(false, HttpWebDownloader.Result.Success, 10)]
    [InlineData(true, HttpWebDownloader.Result.DataProcessingError, 10)]
    public void It_ends_without_a_handler_and_with_one_that_fails(bool fails, HttpWebDownloader.Result result, int received)
    {
        using var server = new TestServer();
        server.Files["/list"] = "0123456789"u8.ToArray();
        using HttpWebDownloader download = HttpWebDownloader.Get(server.Url + "list");
        download.downloadHandler = fails ? new FullDisk() : null;
        download.SendWebRequest();
        Assert.True(SpinWait.SpinUntil(() => download.isDone, 30_000));
        Assert.Equal((result, received), (download.result, download.downloadedBytes));
    }

    sealed class FullDisk : HttpDownloadHandler
    {
        public override void OnCompeleted() => throw new NotSupportedException("full");
    }
}
