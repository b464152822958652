namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    int currRenderFrameId;
    float avgDeltaTime;
    float owed; // frame time not yet spent on logic frames

    /// <summary>The number of the logic frame; one more after each.</summary>
    public static int CurrRenderFrameId
    {
        get => Instance.currRenderFrameId;
        set => Instance.currRenderFrameId = value;
    }

    /// <summary>The span of time that a logic frame stands for; things move by it.</summary>
    public static float CurrentTweenDeltaTime => GameSettings.Instance.fixDeltaTime;

    /// <summary>Starts the frames at 0, with nothing left over from before: equal battles must run equally.</summary>
    public void ResetClock()
    {
        currRenderFrameId = 0;
        owed = 0;
    }

    /// <summary>Seconds since a logic frame.</summary>
    public float GetTimeDiff(int frameId) => GameSettings.Instance.fixDeltaTime * (currRenderFrameId - frameId);

    /// <summary>The average length of an engine frame, followed slowly.</summary>
    public float getAvgDeltaTime() => avgDeltaTime;

    public void calAvgDeltaTime(float deltaTime)
    {
        float now = Math.Max(0, deltaTime);
        float over = GameSettings.Instance.FrameRateDoubleFloat;
        avgDeltaTime = avgDeltaTime > 0 ? (now + avgDeltaTime * (over - 1)) / over : now;
    }

    /// <summary>
    /// Runs the logic frames that are due when the battle is played alone, and shows the picture after them. Among several players the frame
    /// sync decides how many there are.
    /// </summary>
    protected override void Tick()
    {
        if (!GameSettings.IsSingleMode)
            return;
        float step = GameSettings.Instance.fixDeltaTime;
        PutBack();
        calAvgDeltaTime(Time.Delta);
        CtrlManager.Instance?.doUpdate();
        for (owed += Time.Delta; owed >= step; owed -= step)
            RunFrame();
        doInterpolationUpdate(owed / step, Time.Delta);
        if (!GameSettings.IsServerPort)
            checkAllInView();
    }

    /// <summary>One logic frame. The rules know no other span of time, however many pictures are shown.</summary>
    public void RunFrame()
    {
        doLogicUpdate();
        NotePlaces();
        currRenderFrameId++;
    }

    /// <summary>The bodies' joints are corrected after the animators have posed them.</summary>
    protected override void LateTick()
    {
        if (GameSettings.IsServerPort)
            return;
        List<Player> players = GetCharOnList();
        for (int i = 0; i < players.Count; i++)
        {
            if (players[i] is { isRecycleState: false, AnimatorIKPart: { } joints })
                joints.DoLateUpdate();
        }
    }
}
