namespace LastCamp.Game.Animation;

/// <summary>Plays single clips by name: boxes, doors and other simple models.</summary>
public sealed class AnimationCtrl : IAniCtrl
{
    float speed = 1;

    public AnimationCtrl(ObjBase obj)
    {
        animation = obj.ViewGameObj?.GetBelow<ClipPlayer>();
        if (animation == null)
            DebugLog.LogError("No animator on the model of", obj.poolname);
    }

    public ClipPlayer? animation { get; private set; }

    public void play(string aniName, float startTime, float speed, float fBlendTime, float totalTime)
    {
        if (Clip(aniName) is not { } clip)
            return;
        this.speed = clip.Speed = speed;
        clip.Time = startTime;
        animation!.Fade(aniName, fBlendTime);
    }

    public void pause(string aniName)
    {
        if (Clip(aniName) is { } clip)
            clip.Speed = 0;
    }

    public void resume(string aniName)
    {
        if (Clip(aniName) is not { } clip)
            return;
        clip.Speed = speed;
        if (clip.Loop)
            animation!.Fade(aniName, 0);
    }

    public void stop(string aniName)
    {
        if (Clip(aniName) is { } clip)
            clip.Time = 0;
        animation?.Sample();
        animation?.Stop();
    }

    public bool hasAni(string aniName) => Clip(aniName) is not null;
    public int getAniID() => 0;
    public bool isPlaying(string aniName) => animation is { Playing: true };

    public void setSpeed(float speed, string aniName)
    {
        if (Clip(aniName) is { } clip)
            this.speed = clip.Speed = speed;
    }

    public void Release() => animation = null;

    ClipState? Clip(string name) => animation?.Of(name);
}
