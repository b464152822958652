namespace LastCamp.Game.Animation;

/// <summary>What an animation layer of an object asks of its view body.</summary>
public interface IAniCtrl
{
    void play(string aniName, float startTime, float speed, float fBlendTime, float totalTime);
    void pause(string aniName);
    void resume(string aniName);
    void stop(string aniName);
    bool hasAni(string aniName);
    int getAniID();
    bool isPlaying(string aniName);
    void setSpeed(float speed, string aniName);
    void Release();
}
