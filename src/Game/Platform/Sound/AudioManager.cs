namespace LastCamp.Game.Platform;

/// <summary>
/// Music and sounds that scripts play from single files, beside the sound banks and with volumes of their own. The game itself uses
/// <see cref="SoundManager"/>.
/// </summary>
[AutoRegistLua]
public sealed class AudioManager : LazySingleton<AudioManager>
{
    /// <summary>Sounds stay loaded once they were played.</summary>
    readonly Dictionary<string, SoundClip> seAudioClipList = [];

    AudioSource seAudioSource = null!, bgmAudioSource = null!, loopSeAudioSource = null!;
    GameAssetRequest? _bgmReqs;
    bool isStopBGM;

    /// <summary>The music that plays, or played last.</summary>
    public SoundClip? bgmAudio { get; private set; }

    public float BgmVolume { get => bgmAudioSource.Volume; set => bgmAudioSource.Volume = value; }

    public float SeVolume
    {
        get => seAudioSource.Volume;
        set => seAudioSource.Volume = loopSeAudioSource.Volume = value;
    }

    public bool SoundMute
    {
        get => seAudioSource.Mute;
        set => seAudioSource.Mute = loopSeAudioSource.Mute = value;
    }

    public bool MusicMute { get => bgmAudioSource.Mute; set => bgmAudioSource.Mute = value; }

    protected override void OnCreate()
    {
        seAudioSource = Source(nameof(seAudioSource));
        bgmAudioSource = Source(nameof(bgmAudioSource));
        loopSeAudioSource = Source(nameof(loopSeAudioSource));
        bgmAudioSource.Loop = loopSeAudioSource.Loop = true;
    }

    /// <summary>Plays music without end. What played before goes on until the new one is there.</summary>
    public void PlayBGM(string path)
    {
        if (!CanPlay(path, nameof(PlayBGM)))
            return;
        isStopBGM = false;
        _bgmReqs?.Unload();
        _bgmReqs = GameAssetManager.Instance?.LoadAsset<SoundClip>(path, OnMusicLoaded);
    }

    /// <summary>Also keeps music silent that is still loading.</summary>
    public void StopBGM()
    {
        isStopBGM = true;
        bgmAudioSource.Stop();
    }

    /// <summary>Plays a sound once, beside others, or again and again in place of the last such one.</summary>
    public void PlaySE(string path, bool isloop)
    {
        if (!CanPlay(path, nameof(PlaySE)) || SoundMute)
            return;
        if (seAudioClipList.TryGetValue(path, out SoundClip? known))
        {
            Play(known, isloop);
            return;
        }
        GameAssetManager.Instance?.LoadAsset<SoundClip>(path, loaded =>
        {
            if (loaded[0] is SoundClip clip)
                Play(seAudioClipList[path] = clip, isloop);
        });
    }

    public void StopSE()
    {
        seAudioSource.Stop();
        loopSeAudioSource.Stop();
    }

    public void StopLoopSE() => loopSeAudioSource.Stop();

    static bool CanPlay(string path, string how)
    {
        if (GameSettings.IsServerPort)
            return false;
        if (string.IsNullOrEmpty(path))
            DebugLog.LogError($"A sound without a name ({how})");
        return !string.IsNullOrEmpty(path);
    }

    AudioSource Source(string name) => new Node(name, Node).Add<AudioSource>();

    void OnMusicLoaded(Asset?[] loaded)
    {
        bgmAudio = loaded[0] as SoundClip ?? bgmAudio;
        if (isStopBGM)
            return;
        bgmAudioSource.Clip = bgmAudio;
        bgmAudioSource.Play();
    }

    void Play(SoundClip clip, bool isloop)
    {
        if (!isloop)
        {
            seAudioSource.PlayOnce(clip);
            return;
        }
        loopSeAudioSource.Clip = clip;
        loopSeAudioSource.Play();
    }
}
