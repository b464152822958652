namespace LastCamp.Game.Objects;

/// <summary>
/// One animation layer of an object. It counts on logic steps when a clip loops and ends, so that this happens on the same frame for
/// everybody, and hands the showing to the controller of the view body, if there is one.
/// </summary>
[KeptAs<RePlayAniPartDataInfo>]
public sealed partial class AniPart
{
    const int Finished = -1;

    /// <summary>Called once when a counted animation ends; every <see cref="Play"/> forgets it, so set it afterwards.</summary>
    public Action? endAniAction;

    ObjBase? obj;
    IAniCtrl? ctrl;
    AnimatorCtrl? animatorCtrl;
    AniData? endAniData;
    float fBlendTime, time, playSpeed, totalTime;
    int loop;
    bool isPlay, isPause, playEndStop;

    /// <summary>0 the whole body, 1 the upper body, 2 laid over both.</summary>
    public int Layer { get; private set; }

    public string curAniName { get; private set; } = "";

    public float speed
    {
        get => playSpeed;
        set
        {
            playSpeed = value;
            if (isPlay)
                ctrl?.setSpeed(value, curAniName);
        }
    }

    public void Init(ObjBase owner, int layer)
    {
        obj = owner;
        Layer = layer;
        curAniName = "";
        fBlendTime = 0.25f;
        time = 0;
        playSpeed = totalTime = 1;
        loop = Finished;
        isPlay = isPause = playEndStop = false;
        clearAction();
        initCtrl();
    }

    /// <summary>Binds the layer to the view body that has just loaded, and shows there what is running.</summary>
    public void initCtrl()
    {
        if (obj is not { initViewFin: true, viewNode: { } view })
            return;
        removeCtrl();
        if (view.gameObj.Get<Animator>() is null)
        {
            ctrl = new AnimationCtrl(obj);
        }
        else
        {
            animatorCtrl?.Begin(obj, Layer);
            ctrl = animatorCtrl ??= new AnimatorCtrl(obj, Layer);
        }
        if (isPlay)
            Show();
        else if (curAniName.Length > 0)
            ctrl.stop(curAniName);
    }

    public void removeCtrl()
    {
        ctrl?.Release();
        ctrl = null;
    }

    /// <summary>
    /// Plays a clip; a loop count of 0 goes on for ever. With <paramref name="dontRePlaySameAni"/> a clip that is already playing is not
    /// started again, but takes over the new values. With <paramref name="finishStop"/> the body stops at the clip's end.
    /// </summary>
    public void Play(string name, float nStartTime, float nTotalTime, float fSpeed, float fBlendTime, int nLoop, bool dontRePlaySameAni, bool finishStop)
    {
        playEndStop = finishStop;
        if (dontRePlaySameAni && curAniName == name)
            GoOn(nTotalTime, fSpeed, fBlendTime, nLoop);
        else
            Start(name, nStartTime, nTotalTime, fSpeed, fBlendTime, nLoop);
        clearAction();
    }

    /// <summary>One logic step of the clock.</summary>
    public void Update()
    {
        if (!isPlay || isPause || loop == Finished)
            return;
        time += GameSettings.Instance.fixDeltaTime * playSpeed;
        if (loop < 0 || time < totalTime)
            return;
        time = 0;
        if (loop == 0 || --loop > 0)
            return;
        stop();
        End();
    }

    public void stop()
    {
        loop = Finished;
        isPlay = isPause = false;
        time = totalTime;
        if (playEndStop)
            ctrl?.stop(curAniName);
    }

    public void pause()
    {
        isPause = true;
        ctrl?.pause(curAniName);
    }

    public void resume()
    {
        isPause = false;
        ctrl?.resume(curAniName);
    }

    public void replay()
    {
        if (isPlay)
            return;
        isPlay = true;
        isPause = false;
        Show();
    }

    public bool isFinish() => loop == Finished;

    /// <summary>The time played, in logic frames.</summary>
    public float getCurrentFrame() => time / GameSettings.Instance.fixDeltaTime;

    public AniData copyAniData() => new()
    {
        curAniName = curAniName,
        nTotalTime = totalTime,
        fSpeed = playSpeed,
        fBlendTime = fBlendTime,
        nLoop = loop,
    };

    /// <summary>Plays this when the present counted clip ends.</summary>
    public void endToplay(AniData data) => endAniData = data;

    public void clearAction()
    {
        endAniAction = null;
        endAniData = null;
    }

    public Animator? GetAnimator() => (ctrl as AnimatorCtrl)?.animator;
    public ClipPlayer? GetAnimation() => (ctrl as AnimationCtrl)?.animation;
    public AnimationCtrl? GetAnimationCtrl() => ctrl as AnimationCtrl;
    public bool isAnimator() => ctrl is AnimatorCtrl;
    public bool hasAni(string name) => ctrl?.hasAni(name) ?? false;
    public int getAniID() => ctrl?.getAniID() ?? 0;

    public void RePlayinitData(RePlayAniPartDataInfo record) => Save(record);

    public void RePlaySetData(RePlayAniPartDataInfo record)
    {
        Load(record);
        if (isPlay && curAniName.Length > 0)
            Show();
    }

    public void Release()
    {
        obj = null;
        removeCtrl();
    }

    void Start(string name, float startTime, float total, float fSpeed, float blend, int loops)
    {
        curAniName = name;
        fBlendTime = blend;
        time = startTime;
        playSpeed = fSpeed;
        totalTime = total;
        loop = loops;
        isPlay = true;
        isPause = false;
        Show();
    }

    void GoOn(float total, float fSpeed, float blend, int loops)
    {
        bool changed = blend != fBlendTime;
        if (GetAnimator() is { } animator)
            changed |= fSpeed != playSpeed || fSpeed != animator.Get(AniSpeedId(Layer));
        fBlendTime = blend;
        speed = fSpeed;
        totalTime = total;
        loop = loops;
        isPause = false;
        isPlay = true;
        if (ctrl is not null && (changed || !ctrl.isPlaying(curAniName)))
            Show();
    }

    // An animator plays at speed 1 and takes the layer's speed as a parameter, since its own speed holds for all layers.
    void Show()
    {
        if (ctrl is null)
            return;
        bool animator = isAnimator();
        if (animator)
            obj!.setAniSpeed(playSpeed, Layer);
        ctrl.play(curAniName, time, animator ? 1 : playSpeed, fBlendTime, totalTime);
    }

    void End()
    {
        AniData? next = endAniData;
        Action? tell = endAniAction;
        endAniAction = null;
        tell?.Invoke();
        if (next is null || endAniData != next)
            return;
        Play(next.curAniName, 0, next.nTotalTime, next.fSpeed, next.fBlendTime, next.nLoop, false, false);
    }

    /// <summary>The animator's parameter for the speed of a layer.</summary>
    public static int AniSpeedId(int layer) => layer switch
    {
        0 => AnimConst.m_AniBaseSpeed,
        1 => AnimConst.m_AniUpSpeed,
        _ => AnimConst.m_AniAddSpeed,
    };
}
