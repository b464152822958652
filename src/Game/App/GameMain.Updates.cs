using System.Collections;
using System.Globalization;
using System.Text;

namespace LastCamp.Game.App;

public sealed partial class GameMain
{
    // Keys of texts.
    const int Update = 22, TryAgain = 83, Exit = 84, NewProgram = 102, BrokeOff = 108;
    const int AskForUpdate = 118, Fetch = 119, NotNow = 120, Forged = 121, NoRoom = 122, PlayAsItIs = 123;

    /// <summary>A larger update asks first: not every connection is free.</summary>
    const ulong AskAbove = 50 * MathHelper.MB;

    const int LongestVersionList = 1 << 16, MostReleases = 3;

    static readonly TimeSpan ServerPatience = TimeSpan.FromSeconds(3);

    AssetBundleBuildInfo? remoteBuild;
    bool agreed, isWanted;

    /// <summary>1 when the local version is the older one, 0 for equal ones, -1 when it is newer or one of them makes no sense.</summary>
    public static int CompareVersion(string localVer, string remoteVer)
    {
        string[] local = localVer.Split('.'), remote = remoteVer.Split('.');
        for (int i = 0; i < Math.Min(local.Length, remote.Length); i++)
        {
            if (!int.TryParse(local[i], NumberStyles.None, CultureInfo.InvariantCulture, out int own)
                || !int.TryParse(remote[i], NumberStyles.None, CultureInfo.InvariantCulture, out int other))
            {
                DebugLog.LogError("CompareVersion", localVer, remoteVer, "a part is no number");
                return -1;
            }
            if (own != other)
                return own < other ? 1 : -1;
        }
        return remote.Length.CompareTo(local.Length);
    }

    /// <summary>
    /// Gets what the content server has for this version of the program. Whatever goes wrong, the player can go on with the content that is
    /// there, and without a server that happens by itself.
    /// </summary>
    IEnumerator UpdateContent()
    {
        PatchManager patches = PatchManager.Instance!;
        isWanted = false;
        for (int releases = 1; ;)
        {
            Step(4);
            yield return LoadRemotoVersionList();
            if (remoteBuild is null)
                break;
            Step(5);
            yield return patches.InitializePatch(remoteBuild);
            if (patches.needUpDownloadWeb)
                yield return FetchUpdate(patches);
            if (patches.PatchFault == DownloadFault.None)
                break;
            // A release has replaced the one that was being fetched.
            if (patches.PatchFault == DownloadFault.Gone && releases++ < MostReleases)
                continue;
            yield return Ask(TextOf(Update), WhyNot(patches), TextOf(TryAgain), TextOf(PlayAsItIs));
            if (!agreed)
                break;
        }
        patches.Settle();
        view?.ResetProgress();
    }

    IEnumerator FetchUpdate(PatchManager patches)
    {
        if (patches.PatchBytes > AskAbove && !isWanted)
        {
            yield return Ask(TextOf(Update), Format(AskForUpdate, InMegabytes(patches.PatchBytes)), TextOf(Fetch), TextOf(NotNow));
            if (!agreed)
                yield break;
        }
        isWanted = true;
        view?.setStateTips(GameEnum.FirstLoadingState.DownloadFile);
        yield return patches.UpdatePatch(ShowDownload);
        if (patches.PatchFault == DownloadFault.None)
            Step(6);
    }

    static string WhyNot(PatchManager patches) => patches.PatchFault switch
    {
        DownloadFault.Forged => TextOf(Forged),
        DownloadFault.Disk => Format(NoRoom, InMegabytes(patches.PatchBytes), InMegabytes(patches.FreeBytes)),
        _ => TextOf(BrokeOff),
    };

    /// <summary>Asks the content server which build belongs to this version of the program; none when no server answers soon.</summary>
    IEnumerator LoadRemotoVersionList()
    {
        remoteBuild = null;
        GameSettings settings = GameSettings.Instance;
        using WebRequest request = Web.Get($"{settings.GetInitWebPath()}/{AssetBundleConst.AssetBundleFolderSigned}{AssetBundleConst.VersionList}");
        (request.Patience, request.Limit) = (ServerPatience, LongestVersionList);
        request.Send();
        yield return request;
        if (request.Result != FetchResult.Ok || Parse(request.Data) is not { } list)
        {
            DebugLog.LogWarning("No content server answers, so the game starts with what is there:", request.Url, request.Error);
            yield break;
        }

        settings.ArraignmentServerIP = list["ArraignmentServerIP"]?.Value ?? settings.ArraignmentServerIP;
        settings.ArraignmentServerPort = list["ArraignmentServerPort"]?.Value ?? settings.ArraignmentServerPort;
        settings.ArraignmentVer = list["ArraignmentVer"]?.Value ?? settings.ArraignmentVer;
        string key = settings.versionCode[(settings.versionCode.LastIndexOf('.') + 1)..];
        settings.isArraignment = settings.ArraignmentVer.Length > 0 && settings.ArraignmentVer == key;
        if (settings.isStoreVersion && list["StoreAppUrl"]?.Value is { Length: > 0 } store && list["StoreAppVersion"]?.Value is { Length: > 0 } newest
            && CompareVersion(Engine.App.Version, newest) > 0)
        {
            yield return Ask("", TextOf(NewProgram), TextOf(Update), TextOf(Exit));
            if (agreed)
                Engine.App.OpenUrl(store);
            Engine.App.Quit();
            while (true)
                yield return null;
        }

        if (list[key] is null)
            DebugLog.LogError("load_urlVersionList NO CurVer:", key);
        JsonNode? build = list[key] ?? list[list["DefaultVer"]?.Value ?? ""];
        remoteBuild = new AssetBundleBuildInfo(build?["timestamp"]?.Value, build?["configMD5"]?.Value);
    }

    /// <summary>Null for what is no list, such as the login page of a public network.</summary>
    static JsonObject? Parse(byte[] text)
    {
        try
        {
            return SmallJson.ParseJson(Encoding.UTF8.GetString(text)) as JsonObject;
        }
        catch (FormatException)
        {
            return null;
        }
    }

    void ShowDownload(DownloadFileRequest request) => view?.SetProgressDownloadDisplay(
        (long)request.TotalBytes, request.LoadedBytes, request.CurrentProgress, request.Files.Count, request.CurCount, request.Current?.fileName ?? "");

    /// <summary>Waits for the answer to a question, which <see cref="agreed"/> then holds.</summary>
    IEnumerator Ask(string title, string question, string yes, string no)
    {
        bool answered = !BuiltinDialog.Show(title, question, yes, no, () => Answer(true), () => Answer(false));
        agreed = false;
        while (!answered)
            yield return null;

        void Answer(bool yes) => (agreed, answered) = (yes, true);
    }

    static string TextOf(int key) => Localization.Instance.GetBuiltinText(key);

    static string Format(int key, params object[] values) => string.Format(CultureInfo.InvariantCulture, TextOf(key), values);

    static double InMegabytes(ulong bytes) => (double)bytes / MathHelper.MB;
}
