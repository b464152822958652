namespace LastCamp.Game.Animation;

/// <summary>Plays one layer of an animator. Its speed holds for all layers, so each layer has a parameter for its own.</summary>
public sealed class AnimatorCtrl : IAniCtrl
{
    float speed, blendTime;
    int layer, playing;

    public AnimatorCtrl(ObjBase obj, int layer) => Begin(obj, layer);

    /// <summary>Starts anew, perhaps on another body.</summary>
    public void Begin(ObjBase obj, int layer)
    {
        (this.layer, speed, blendTime, playing) = (layer, 1, 0, 0);
        animator = obj.ViewGameObj?.Get<Animator>();
        if (animator == null)
            DebugLog.LogError("No animator on the model of", obj.poolname);
    }

    public Animator? animator { get; private set; }

    public void play(string aniName, float startTime, float speed, float fBlendTime, float totalTime)
    {
        blendTime = fBlendTime;
        setSpeed(speed, aniName);
        playing = Animator.Id(aniName);
        Fade(playing, totalTime > 0 ? startTime / totalTime : 0);
    }

    public void pause(string aniName)
    {
        if (animator != null)
            animator.Speed = 0;
    }

    public void resume(string aniName) => setSpeed(speed, aniName);

    public void stop(string aniName)
    {
        pause(aniName);
        Fade(Animator.Id(aniName), 1);
    }

    public bool hasAni(string aniName) => true;
    public int getAniID() => playing;
    public bool isPlaying(string aniName) => animator != null && animator.IsIn(layer, Animator.Id(aniName));

    public void setSpeed(float speed, string aniName)
    {
        this.speed = speed;
        if (animator != null)
            animator.Speed = speed;
    }

    public void Release() => animator = null;

    void Fade(int state, float start)
    {
        if (animator != null && animator.Has(layer, state))
            animator.Fade(layer, state, blendTime, start);
    }
}
