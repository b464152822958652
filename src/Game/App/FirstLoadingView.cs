using System.Globalization;

namespace LastCamp.Game.App;

/// <summary>What a player sees from the first frame until the scripts take over: a bar that fills up, and what the program does meanwhile.</summary>
public sealed class FirstLoadingView : Component
{
    // Keys of the texts that come with the program.
    const int Starting = 58, Unpacking = 59, UnpackingDetail = 60, DownloadPercent = 61, DownloadDetail = 62, UnpackedDetail = 63, Downloading = 124;

    /// <summary>Seconds that are shown at most: a link that hardly moves would take days.</summary>
    const double LongestWait = 3599;

    // Widgets of the view; each may be missing.
    public Plate? slider;
    public Text? text, stateText, downloadText;

    /// <summary>The bar follows its goal at a limited speed.</summary>
    public bool smooth;

    /// <summary>That speed: parts of the bar a second.</summary>
    public float smoothValue = 0.4f;

    readonly DownloadPace pace = new();
    float progress;
    string fileName = "";

    /// <summary>How far the bar is, from 0 to 1.</summary>
    public float Bar
    {
        get;
        private set
        {
            field = value;
            if (slider)
                slider.Amount = value;
        }
    }

    public string PercentText { get; private set => Show(text, field = value); } = "";
    public string StateText { get; private set => Show(stateText, field = value); } = "";
    public string DetailText { get; private set => Show(downloadText, field = value); } = "";

    protected override void OnCreate() => ResetProgress();

    // The view covers everything, and the start goes by frames: a sky drawn behind it would only slow it down.
    protected override void OnActivate() => Peer.Current.Get<Drawing>().Paused = true;
    protected override void OnDeactivate() => Peer.Current.Get<Drawing>().Paused = false;

    protected override void Tick()
    {
        if (smooth && Bar != progress)
            UpdateProgressDisplay(MathF.Min(Bar + Time.Delta * smoothValue, progress), fileName);
    }

    public void ResetProgress()
    {
        progress = 0;
        fileName = "";
        UpdateProgressDisplay(0, "");
        setStateTips(GameEnum.FirstLoadingState.InitGamePreLoad);
    }

    /// <summary>Sets where the bar goes; the end is shown at once.</summary>
    public void SetTargetProgress(float value, string name)
    {
        progress = value;
        fileName = name;
        if (value >= 1 || !smooth)
            UpdateProgressDisplay(value, name);
    }

    public void UpdateProgress(float value, string name)
    {
        progress = value;
        fileName = name;
        UpdateProgressDisplay(value, name);
    }

    public void UpdateProgressDisplay(float value, string name)
    {
        Bar = value;
        PercentText = string.Create(CultureInfo.InvariantCulture, $"{Percent(value)}%");
    }

    public void SetProgressDownloadDisplay(long totalSize, ulong curSize, float curFileProgress, int totalCount, int curCount, string curfileName)
    {
        progress = ShareOf(curSize, totalSize);
        fileName = curfileName;
        UpdateProgressDownloadDisplay(totalSize, curSize, curFileProgress, totalCount, curCount, curfileName);
    }

    public void UpdateProgressDownloadDisplay(long totalSize, ulong curSize, float curFileProgress, int totalCount, int curCount, string curfileName)
    {
        Bar = ShareOf(curSize, totalSize);
        pace.Note(Time.RealSeconds, curSize);
        double left = pace.BytesPerSecond > 0 ? (totalSize - (long)curSize) / pace.BytesPerSecond : 0;
        Localization texts = Localization.Instance;
        PercentText = texts.GetFormatText(DownloadPercent, Percent(Bar), fileName, Percent(curFileProgress));
        DetailText = texts.GetFormatText(DownloadDetail, totalCount, curCount, curfileName,
            (float)totalSize / MathHelper.MB, (float)curSize / MathHelper.MB, pace.BytesPerSecond / MathHelper.MB, TimeSpan.FromSeconds(Math.Min(left, LongestWait)));
    }

    public void SetProgressPreLoadAssetBundleDisplay(float value, int totalCount, int curCount, string curfileName)
    {
        (progress, fileName) = (value, curfileName);
        UpdateProgressPreLoadAssetBundleDisplay(value, totalCount, curCount, curfileName);
    }

    public void UpdateProgressPreLoadAssetBundleDisplay(float value, int totalCount, int curCount, string curfileName)
    {
        UpdateProgressDisplay(value, curfileName);
        DetailText = Localization.Instance.GetFormatText(UnpackedDetail, totalCount, curCount, curfileName);
    }

    public void setStateTips(GameEnum.FirstLoadingState state)
    {
        Localization texts = Localization.Instance;
        switch (state)
        {
            case GameEnum.FirstLoadingState.InitGamePreLoad:
                (StateText, DetailText) = (texts.GetLocalizedText(Starting), "");
                break;
            case GameEnum.FirstLoadingState.PreLoadAssetBundle:
                (StateText, DetailText) = (texts.GetLocalizedText(Unpacking), texts.GetLocalizedText(UnpackingDetail));
                break;
            case GameEnum.FirstLoadingState.DownloadFile:
                StateText = texts.GetLocalizedText(Downloading);
                break;
        }
    }

    static void Show(Text? widget, string value)
    {
        if (widget)
            widget.Value = value;
    }

    static float ShareOf(ulong done, long all) => all > 0 ? (float)done / all : 0;

    static int Percent(float share) => (int)MathF.Ceiling(share * 100);
}
