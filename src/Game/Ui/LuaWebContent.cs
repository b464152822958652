/*
 * Downloads from an address that a script gives and puts the result into the Text or RawImage on
 * the same node. LoadText and LoadRawImage share Load and its one routine, so starting either ends
 * the other's unfinished load. LoadUrlAsync checks the address, waits for the request and hands it
 * to the success action; the script itself hears only of failure.
 */
using System.Collections;
using System.Text;

namespace LastCamp.Game.Ui;

/// <summary>Fills the text or the picture of its own node from the web, such as with news. Only hosts that the settings allow scripts are asked.</summary>
[AutoRegistLua]
public sealed class LuaWebContent : Component
{
    const int Longest = 16 << 20;

    Routine? loading;
    Texture? loadedTexture;

    public string m_OpenUrl = "";

    /// <summary>
    /// A null result is not kept, so the component is looked for again at the next use.
    /// </summary>
    public Text? ControlText => field ??= Node.Get<Text>();
    public RawImage? ControlRawImage => field ??= Node.Get<RawImage>();

    public void LoadText(string? url, Action? onFailed) => Load(url, request => ControlText?.Value = Encoding.UTF8.GetString(request.Data), onFailed);

    public void LoadRawImage(string? url, Action? onFailed) => Load(url, Show, onFailed);

    protected override void OnDispose() => loadedTexture?.Destroy();

    /// <summary>
    /// Null, empty and relative addresses already fail in TryCreate. The host must be in the list
    /// itself; an entry does not cover its subdomains.
    /// </summary>
    static bool IsAllowed(string? url) =>
        Uri.TryCreate(url, UriKind.Absolute, out Uri? address) && address.Scheme is "http" or "https" && Peer.Current.Get<LuaHosts>().Allowed.Contains(address.Host);

    /// <summary>What was still loading ends without a word.</summary>
    void Load(string? url, Action<WebRequest> onSuccess, Action? onFailed)
    {
        StopRoutine(loading);
        loading = StartRoutine(LoadUrlAsync(url, onSuccess, onFailed));
    }

    IEnumerator LoadUrlAsync(string? url, Action<WebRequest> onSuccess, Action? onFailed)
    {
        if (!IsAllowed(url))
        {
            // An empty address is not worth a warning, but it still counts as a failure for the
            // caller.
            if (!string.IsNullOrEmpty(url))
                DebugLog.LogWarning("Scripts may not load", url);
            onFailed?.Invoke();
            yield break;
        }
        using WebRequest request = Web.Get(url!);
        request.Limit = Longest;
        request.Send();
        // The routine goes on here when the request has ended. The request is disposed when the
        // routine leaves, so onSuccess has to use the data during its call.
        yield return request;
        if (request.Result == FetchResult.Ok)
            onSuccess(request);
        else
            onFailed?.Invoke();
    }

    void Show(WebRequest request)
    {
        if (ControlRawImage is not { } image)
            return;
        // This component owns the decoded texture and has to destroy it, here before the next one
        // and in OnDispose for the last.
        loadedTexture?.Destroy();
        loadedTexture = Texture.Decode(request.Data);
        loadedTexture.Sampling = Sampling.Clamped;
        image.Picture = loadedTexture;
    }
}
