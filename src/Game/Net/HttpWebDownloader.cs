using System.Net.Http.Headers;

namespace LastCamp.Game.Net;

/// <summary>
/// One http request on a thread of its own, for code that has no frames to wait in: its owner polls <see cref="isDone"/>. The game itself uses
/// <see cref="WebRequest"/>.
/// </summary>
public sealed class HttpWebDownloader(string url, string method = "GET") : IDisposable
{
    const int ChunkBytes = 1024;

    readonly CancellationTokenSource cancel = new();
    volatile bool done;
    long downloaded;
    long? from;
    bool sent;

    public enum Result
    {
        InProgress,
        Success,
        ConnectionError,
        ProtocolError,
        DataProcessingError,
    }

    public string Url { get; set => field = Checked(value); } = url;
    public string Method { get; set => field = Checked(value); } = method;

    /// <summary>Takes the answer piece by piece, on the worker's thread.</summary>
    public HttpDownloadHandler? downloadHandler { get; set => field = Checked(value); }

    public bool disposeDownloadHandlerOnDispose { get; set; }

    public Result result { get; private set; }
    public string? error { get; private set; }
    public int responseCode { get; private set; }
    public long downloadedBytes => Interlocked.Read(ref downloaded);
    public bool isDone => done;

    public static HttpWebDownloader Get(string url) => new(url);

    /// <summary>Asks for the bytes from there to the end.</summary>
    public void AddRange(long first) => from = Checked(first);

    public void SendWebRequest()
    {
        if (sent)
            throw new InvalidOperationException("NetWebRequest has already been sent");
        sent = true;
        Task.Run(Run);
    }

    public void Dispose()
    {
        cancel.Cancel();
        if (disposeDownloadHandlerOnDispose)
            downloadHandler?.Dispose();
    }

    T Checked<T>(T value) => sent ? throw new InvalidOperationException("NetWebRequest has already been sent and its request headers cannot be altered") : value;

    async Task Run()
    {
        using var http = new HttpClient();
        try
        {
            using var request = new HttpRequestMessage(new HttpMethod(Method), Url);
            request.Headers.Range = from is { } first ? new RangeHeaderValue(first, null) : null;
            using HttpResponseMessage answer = await http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, cancel.Token);
            responseCode = (int)answer.StatusCode;
            if (responseCode < 400)
                await Receive(answer);
            else
                End(responseCode < 500 ? Result.ProtocolError : Result.ConnectionError, answer.ReasonPhrase);
        }
        catch (Exception e)
        {
            End(Result.ConnectionError, e.Message);
        }
        Complete();
        done = true;
    }

    async Task Receive(HttpResponseMessage answer)
    {
        try
        {
            using Stream body = await answer.Content.ReadAsStreamAsync(cancel.Token);
            var chunk = new byte[ChunkBytes];
            for (int length; (length = await body.ReadAsync(chunk, cancel.Token)) > 0;)
            {
                Interlocked.Add(ref downloaded, length);
                downloadHandler?.ReceiveData(chunk, length);
            }
            End(Result.Success, null);
        }
        // A handler is anybody's code, and may have been disposed of meanwhile: whoever polls must hear of the end all the same.
        catch (Exception e)
        {
            End(Result.DataProcessingError, cancel.IsCancellationRequested ? "Canceled" : e is HttpIOException ? "Server Closed" : e.Message);
        }
    }

    // The last bytes of a file are written now, and the disk may be full.
    void Complete()
    {
        try
        {
            downloadHandler?.OnCompeleted();
        }
        catch (Exception e)
        {
            End(Result.DataProcessingError, e.Message);
        }
    }

    void End(Result how, string? why) => (result, error) = (how, why);
}
