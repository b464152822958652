namespace LastCamp.Game.Render;

/// <summary>An effect whose particles scripts can start, stop and steer.</summary>
[AutoRegistLua]
public class PsEffect : EffectBase
{
    public bool isStop, ispush;

    readonly List<Particles> particleSystemList = [];
    float _rateOverTime;
    Action? stop;

    public override void onViewLoadFin()
    {
        base.onViewLoadFin();
        particleSystemList.Clear();
        node.AllBelow(particleSystemList, inactive: true);
        if (isStop)
            Stop();
        if (_rateOverTime != 0)
            ApplyRate();
    }

    public override void onGet()
    {
        _rateOverTime = 0;
        isStop = ispush = false;
        base.onGet();
    }

    public override void onRelease()
    {
        particleSystemList.Clear();
        base.onRelease();
    }

    public void Play()
    {
        isStop = ispush = false;
        foreach (Particles p in particleSystemList)
        {
            if (p != null)
                p.Play();
        }
    }

    public void Stop()
    {
        isStop = true;
        ispush = false;
        if (!initViewFin || isDead)
            return;
        foreach (Particles p in particleSystemList)
        {
            if (p != null)
                p.Stop();
        }
    }

    /// <summary>Stops once one more particle has come.</summary>
    public void StopNextFrame()
    {
        isStop = true;
        ispush = false;
        if (initViewFin && !isDead)
            TimerManager.Instance.Once(_rateOverTime == 0 ? GameSettings.Instance.fixDeltaTime : 1 / _rateOverTime, stop ??= Stop, coverBefore: true);
    }

    public override void RePlay()
    {
        isStop = ispush = false;
        foreach (Particles p in particleSystemList)
        {
            if (p != null)
                p.Restart();
        }
    }

    public void setEmissionRate(float rateOverTime)
    {
        if (rateOverTime == _rateOverTime)
            return;
        _rateOverTime = rateOverTime;
        ApplyRate();
    }

    public void setStarSpeedRate(float startSpeed)
    {
        foreach (Particles p in particleSystemList)
        {
            if (p != null)
                p.Speed = new V2(startSpeed, startSpeed);
        }
    }

    void ApplyRate()
    {
        foreach (Particles p in particleSystemList)
        {
            if (p != null)
                p.Rate = _rateOverTime;
        }
    }
}
