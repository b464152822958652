namespace LastCamp.Engine;

/// <summary>A bundle on its way.</summary>
public sealed class BundleFetch : AsyncOp
{
    readonly string name;
    string? file;
    WebRequest? request;

    internal BundleFetch(string url, string name, string? storeAt)
    {
        this.name = name;
        file = Web.LocalPath(url) ?? (File.Exists(storeAt) ? storeAt : null);
        if (file is not null)
        {
            FinishSoon();
            return;
        }
        // A half-received file must never pass for the whole one.
        string? part = storeAt is null ? null : storeAt + ".part";
        request = Web.Get(url, part);
        request.Ended += () => Received(part, storeAt);
        request.Send();
    }

    /// <summary>Null when the fetch failed.</summary>
    public Bundle? Bundle { get; private set; }

    public string Error { get; private set; } = "";
    public FetchResult Result { get; private set; }

    void Received(string? part, string? storeAt)
    {
        if (request!.Result == FetchResult.Ok && part is not null)
        {
            File.Move(part, storeAt!, overwrite: true);
            file = storeAt;
        }
        Finish();
    }

    protected override void BeforeEnd()
    {
        if (request is { Result: not FetchResult.Ok })
        {
            Fail(request.Result, request.Error);
            return;
        }
        try
        {
            Stream data = file is null ? new MemoryStream(request!.Data)
                : new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            Bundle = new Bundle(name, AssetStore.OpenZip(data, name));
            Result = FetchResult.Ok;
        }
        catch (InvalidDataException e)
        {
            Fail(FetchResult.Data, e.Message);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Fail(FetchResult.Connection, e.Message);
        }
        request?.Dispose();
    }

    void Fail(FetchResult result, string error)
    {
        Result = result;
        Error = error;
        request?.Dispose();
    }
}
