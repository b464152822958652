namespace LastCamp.Game.Ui;

/// <summary>Plays films in the interface, one at a time, for scripts. They lie in the folder "Video".</summary>
[AutoRegistLua]
public sealed class VideoPlayerProxy : LazySingleton<VideoPlayerProxy>
{
    const string Folder = "Video/";

    VideoPlayer player = null!;
    GameAssetRequest? request;
    RawImage? image;
    bool isLoop;

    /// <summary>Made when a script first asks, and again after <see cref="Dispose"/>.</summary>
    public static VideoPlayerProxy Current => Instance;

    public static void Initialize() => _ = Instance;

    public void PlayVideo(string videoName, RawImage? image, bool isLoop)
    {
        if (!image)
            DebugLog.LogError("rawImage is empty");
        else
            WaitLoadedPlayVideo(videoName, image, isLoop);
    }

    public void WaitLoadedPlayVideo(string videoName, RawImage image, bool isLoop)
    {
        DisposeAssetRequest();
        (this.image, this.isLoop) = (image, isLoop);
        request = GameAssetManager.Instance?.LoadAsset<VideoClip>(Folder + Path.GetFileNameWithoutExtension(videoName), loaded =>
        {
            if (loaded[0] is VideoClip clip)
                PlayVideoWithVideoClip(clip);
        });
    }

    public void PlayVideoWithVideoClip(VideoClip clip)
    {
        player.Stop();
        player.Clip = clip;
        PlayVideoImmediately(image, isLoop);
    }

    /// <summary>Shows the film that was loaded last in a picture, or goes on with it.</summary>
    public void PlayVideoImmediately(RawImage? image, bool isLoop)
    {
        if (!image)
            return;
        player.Loop = isLoop;
        player.Play();
        (image.Picture, image.Enabled) = (player.Picture, true);
    }

    public void PauseVideo() => player.Pause();

    public void Dispose() => Node.Destroy();

    public void DisposeAssetRequest()
    {
        request?.Unload();
        request = null;
    }

    protected override void OnCreate() => player = Node.Add<VideoPlayer>();

    protected override void OnDispose()
    {
        DisposeAssetRequest();
        // Its picture ends with the player.
        if (image)
            (image.Picture, image.Enabled) = (null, false);
    }
}
