namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    int currRenderFrameId;
    float currentTweenDeltaTime;
    float residueTweenDeltaTime;

    /// <summary>The number of the logic frame; one more after each.</summary>
    public static int CurrRenderFrameId
    {
        get => Instance.currRenderFrameId;
        set => Instance.currRenderFrameId = value;
    }

    /// <summary>The span of time that the running pass stands for; things move by it.</summary>
    public static float CurrentTweenDeltaTime
    {
        get => Instance.currentTweenDeltaTime;
        set => Instance.currentTweenDeltaTime = value;
    }

    /// <summary>What is left of the last logic frame for passes in between.</summary>
    public static float ResidueTweenDeltaTime
    {
        get => Instance.residueTweenDeltaTime;
        set => Instance.residueTweenDeltaTime = value;
    }

    /// <summary>Everything stands where a whole logic frame leaves it.</summary>
    public static bool IsCheckFrame => Instance.residueTweenDeltaTime == 0;

    /// <summary>Seconds since a logic frame.</summary>
    public float GetTimeDiff(int frameId) => GameSettings.Instance.fixDeltaTime * (currRenderFrameId - frameId);

    public void doLogicUpdate(bool isSyn) { }
    public void LogicUpdate() => doLogicUpdate(true);
    public float doInterpolationUpdate(bool isAllTween) => 0;
    public void doLateUpdate(bool isSyn) { }
    public void checkAllInView() { }
    public void calAvgDeltaTime(float deltaTime) { }
}
