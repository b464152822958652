using System.Globalization;
using System.Net.Http.Headers;

namespace LastCamp.Engine;

/// <summary>A request that is prepared, sent and then waited for. Disposing it aborts it.</summary>
public sealed class WebRequest : AsyncOp, IDisposable
{
    // How long a server may stay silent in the middle of an answer.
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    readonly HttpClient http = Peer.Current.Get<WebClient>().Http;
    readonly Dictionary<string, string> headers = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, string> answers = new(StringComparer.OrdinalIgnoreCase);
    readonly CancellationTokenSource abort = new();
    readonly bool head, append;
    readonly string? file;
    long received;
    bool sent;

    internal WebRequest(string url, bool head, string? file, bool append)
    {
        Url = url;
        this.head = head;
        this.file = file;
        this.append = append;
    }

    public string Url { get; }

    /// <summary>The answer's http code; 0 without one.</summary>
    public int Code { get; private set; }

    public FetchResult Result { get; private set; }
    public string Error { get; private set; } = "";

    /// <summary>Bytes of the answer received so far.</summary>
    public long Received => Interlocked.Read(ref received);

    /// <summary>The answer, unless it went into a file.</summary>
    public byte[] Data { get; private set; } = [];

    public void Header(string name, string value) => headers[name] = value;

    /// <summary>A header of the answer, or null.</summary>
    public string? Answer(string header) => Done ? answers.GetValueOrDefault(header) : null;

    public void Send()
    {
        if (sent)
            return;
        sent = true;
        Task.Run(Run);
    }

    public void Dispose() => abort.Cancel();

    async Task Run()
    {
        try
        {
            if (Web.LocalPath(Url) is { } path)
                await ReadFile(path);
            else
                await ReadHttp();
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or UriFormatException or NotSupportedException or InvalidOperationException)
        {
            End(FetchResult.Connection, abort.IsCancellationRequested ? "aborted" : e.Message);
        }
        catch (Exception e)
        {
            End(FetchResult.Data, e.Message);
        }
        FinishSoon();
    }

    void End(FetchResult result, string error = "")
    {
        Result = result;
        Error = error;
    }

    async Task ReadHttp()
    {
        using var request = new HttpRequestMessage(head ? HttpMethod.Head : HttpMethod.Get, Url);
        foreach ((string name, string value) in headers)
            request.Headers.TryAddWithoutValidation(name, value);
        using var wait = CancellationTokenSource.CreateLinkedTokenSource(abort.Token);
        wait.CancelAfter(Patience);
        using HttpResponseMessage answer = await http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, wait.Token);
        Code = (int)answer.StatusCode;
        foreach (HttpHeaders all in (HttpHeaders[])[answer.Headers, answer.Content.Headers])
        {
            foreach ((string name, IEnumerable<string> values) in all)
                answers[name] = string.Join(", ", values);
        }
        if (!answer.IsSuccessStatusCode)
        {
            End(FetchResult.Protocol, $"{Code} {answer.ReasonPhrase}");
            return;
        }
        if (!head)
            await Take(await answer.Content.ReadAsStreamAsync(wait.Token), wait);
        End(FetchResult.Ok);
    }

    async Task ReadFile(string path)
    {
        if (!File.Exists(path))
        {
            Code = 404;
            End(FetchResult.Protocol, $"no file '{path}'");
            return;
        }
        using FileStream data = new(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        long from = RangeStart();
        Code = from > 0 ? 206 : 200;
        if (from > data.Length)
        {
            Code = 416;
            End(FetchResult.Protocol, "the file is shorter than that");
            return;
        }
        answers["Content-Length"] = (data.Length - from).ToString(CultureInfo.InvariantCulture);
        data.Position = from;
        using var wait = CancellationTokenSource.CreateLinkedTokenSource(abort.Token);
        if (!head)
            await Take(data, wait);
        End(FetchResult.Ok);
    }

    long RangeStart() =>
        headers.TryGetValue("Range", out string? range) && range.StartsWith("bytes=", StringComparison.Ordinal)
        && long.TryParse(range.AsSpan("bytes=".Length).TrimEnd('-'), NumberStyles.None, CultureInfo.InvariantCulture, out long from) ? from : 0;

    async Task Take(Stream data, CancellationTokenSource wait)
    {
        using Stream target = file is null ? new MemoryStream() : new FileStream(file, append ? FileMode.Append : FileMode.Create, FileAccess.Write, FileShare.Read);
        byte[] part = new byte[65536];
        while (true)
        {
            wait.CancelAfter(Patience);
            int count = await data.ReadAsync(part, wait.Token);
            if (count == 0)
                break;
            await target.WriteAsync(part.AsMemory(0, count), wait.Token);
            Interlocked.Add(ref received, count);
        }
        if (target is MemoryStream memory)
            Data = memory.ToArray();
    }
}
