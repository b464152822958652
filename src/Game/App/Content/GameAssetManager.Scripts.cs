/*
 * Fetches script archives and hands them to LuaFiles.Own. LoadLua runs LoadArchive for each
 * archive in turn, and that relies on LoadZipInRoutine to put the bytes into loadedZips. A missing
 * entry there is how a failed fetch reaches LoadArchive.
 */
using System.Collections;

namespace LastCamp.Game.App;

public sealed partial class GameAssetManager
{
    readonly Dictionary<string, byte[]> loadedZips = [];

    /// <summary>
    /// Tells the width of the running process, not of the system: a pointer has 8 bytes in a 64-bit
    /// process and 4 in a 32-bit one.
    /// </summary>
    public static bool SystemIs64() => IntPtr.Size > 4;

    /// <summary>Reads a script archive. Since its scripts would run, it must be what the file list promises.</summary>
    public IEnumerator LoadZipInRoutine(string name)
    {
        if (loadedZips.ContainsKey(name))
            yield break;
        string url = UrlOf(name);
        using WebRequest request = Web.Get(url);
        request.Send();
        yield return request;
        string? problem = request.Result != FetchResult.Ok ? request.Error
            : PatchManager.Instance?.IsGenuine(name, request.Data) == false ? "its content is not that of the file list"
            : null;
        if (problem is null)
            loadedZips[name] = request.Data;
        else
            DebugLog.LogError($"Load zip failed: {name}, Error:{problem}, URL: {url}");
    }

    public byte[]? GetLoadedZip(string name) => loadedZips.GetValueOrDefault(name);

    public void UnloadZip(string name) => loadedZips.Remove(name);

    /// <summary>Gives the script machine its archives: what all scripts share, then the game's own.</summary>
    public IEnumerator LoadLua()
    {
        string width = SystemIs64() ? "64" : "32";
        // If this archive fails, FileFailed is raised and the next one is still tried.
        yield return LoadArchive(AssetBundleConst.BindingLuaBundle + width);
        yield return LoadArchive(AssetBundleConst.LuaBundle + width);
    }

    IEnumerator LoadArchive(string name)
    {
        yield return LoadZipInRoutine(name);
        if (GetLoadedZip(name) is not { } zip || !LuaFiles.Own.AddArchive(name, zip))
        {
            DebugLog.LogError("Load zip failed:" + name);
            FileFailed?.Invoke(name);
        }
        // Dropped after success and failure alike, so a later LoadLua fetches the archive again.
        UnloadZip(name);
    }
}
