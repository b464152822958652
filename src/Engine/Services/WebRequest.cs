using System.Globalization;
using System.Net;
using System.Net.Http.Headers;

namespace LastCamp.Engine;

/// <summary>A request that is prepared, sent and then waited for. Disposing it aborts it.</summary>
public sealed class WebRequest : AsyncOp, IDisposable
{
    /// <summary>A server that sends less than this within <see cref="Patience"/> counts as silent, or a trickle would never end.</summary>
    const int Trickle = 1024;

    readonly HttpClient http = Peer.Current.Get<WebClient>().Http;
    readonly Dictionary<string, string> headers = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, string> answers = new(StringComparer.OrdinalIgnoreCase);
    readonly CancellationTokenSource abort = new();
    readonly bool head;
    readonly string? file;
    readonly long? size;
    long received, stored;
    bool sent;

    internal WebRequest(string url, bool head, string? file, long? size)
    {
        Url = url;
        this.head = head;
        this.file = file;
        this.size = size;
        if (size is not null && new FileInfo(file!) is { Exists: true } begun)
            stored = begun.Length;
    }

    public string Url { get; }

    /// <summary>How long a server may stay silent.</summary>
    public TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(30);

    /// <summary>The longest answer that memory takes.</summary>
    public long Limit { get; set; } = int.MaxValue;

    /// <summary>Asks for the whole even of a file that lies there in part: not every server knows ranges.</summary>
    public bool Whole { get; set; }

    /// <summary>The answer's http code; 0 without one.</summary>
    public int Code { get; private set; }

    public FetchResult Result { get; private set; }
    public string Error { get; private set; } = "";

    /// <summary>Bytes of the answer received so far.</summary>
    public long Received => Interlocked.Read(ref received);

    /// <summary>Bytes that lie in the file so far, with those from earlier requests.</summary>
    public long Stored => Interlocked.Read(ref stored);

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
        if (stored > 0 && !Whole)
            headers["Range"] = string.Create(CultureInfo.InvariantCulture, $"bytes={stored}-");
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
        long begin = 0, whole = answer.Content.Headers.ContentLength ?? size ?? 0;
        if (answer.StatusCode == HttpStatusCode.PartialContent)
            (begin, whole) = (answer.Content.Headers.ContentRange?.From ?? -1, answer.Content.Headers.ContentRange?.Length ?? -1);
        await Take(await answer.Content.ReadAsStreamAsync(wait.Token), begin, whole, wait);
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
        await Take(data, from, data.Length, wait);
    }

    long RangeStart() =>
        headers.TryGetValue("Range", out string? range) && range.StartsWith("bytes=", StringComparison.Ordinal)
        && long.TryParse(range.AsSpan("bytes=".Length).TrimEnd('-'), NumberStyles.None, CultureInfo.InvariantCulture, out long from) ? from : 0;

    /// <summary>Stores an answer that begins at a place of the whole and says how long that is.</summary>
    async Task Take(Stream data, long begin, long whole, CancellationTokenSource wait)
    {
        if (size is not null && (whole != size || (begin != stored && begin != 0)))
        {
            End(FetchResult.Protocol, $"the answer is not this file ({Code}, {whole} bytes in place of {size})");
            return;
        }
        if (!head)
            await Store(data, skip: size is null ? 0 : stored - begin, wait);
        if (Result == FetchResult.Pending)
            End(FetchResult.Ok);
    }

    async Task Store(Stream data, long skip, CancellationTokenSource wait)
    {
        using Stream target = file is null ? new MemoryStream() : new FileStream(file, size is null ? FileMode.Create : FileMode.OpenOrCreate, FileAccess.Write, FileShare.Read);
        // Not just at its end: a request that was aborted a moment ago may still write a last piece.
        if (target.CanSeek)
            target.Position = stored;
        byte[] part = new byte[65536];
        long most = size ?? (file is null ? Limit : long.MaxValue), sinceWait = 0;
        // Never more than the list promises, whatever the server sends.
        while (stored < most || size is null)
        {
            int count = await Next(data, part, wait.Token);
            if (count == 0)
                break;
            Interlocked.Add(ref received, count);
            if ((sinceWait += count) >= Trickle)
            {
                wait.CancelAfter(Patience);
                sinceWait = 0;
            }
            int passed = (int)Math.Min(skip, count), taken = (int)Math.Min(count - passed, most - stored);
            if (size is null && taken < count)
            {
                End(FetchResult.Protocol, $"the answer is longer than {Limit} bytes");
                return;
            }
            skip -= passed;
            await target.WriteAsync(part.AsMemory(passed, taken), wait.Token);
            Interlocked.Add(ref stored, taken);
        }
        if (target is MemoryStream memory)
            Data = memory.ToArray();
    }

    // A cut link must not pass for a fault of the disk.
    static async ValueTask<int> Next(Stream data, byte[] part, CancellationToken stop)
    {
        try
        {
            return await data.ReadAsync(part, stop);
        }
        catch (IOException e) when (data is not FileStream)
        {
            throw new HttpRequestException(e.Message, e);
        }
    }
}
