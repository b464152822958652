namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    int currRenderFrameId;
    float currentTweenDeltaTime;
    float residueTweenDeltaTime;

    float avgDeltaTime;
    float owed; // frame time not yet spent on logic frames
    float ahead; // what the last pass in between took from the next logic frame, or left to it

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

    /// <summary>How far what stands in the world lies behind the clock; it swings, as logic frames and pictures seldom fit each other.</summary>
    public float Behind => owed + residueTweenDeltaTime;

    /// <summary>Everything stands where a whole logic frame leaves it.</summary>
    public static bool IsCheckFrame => Instance.residueTweenDeltaTime == 0;

    /// <summary>Starts the frames at 0, with nothing left over from before: equal battles must run equally.</summary>
    public void ResetClock()
    {
        currRenderFrameId = 0;
        residueTweenDeltaTime = owed = ahead = 0;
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
    /// Runs the passes of one engine frame when the battle is played alone. Among several players the frame sync decides how many there are.
    /// </summary>
    protected override void Tick()
    {
        if (!GameSettings.IsSingleMode)
            return;
        float dt = Time.Delta;
        calAvgDeltaTime(dt);
        CtrlManager.Instance?.doUpdate();
        owed += dt;
        GameSettings settings = GameSettings.Instance;
        bool splits = settings.fixFrameCount > 1;
        float due = settings.fixDeltaTime + (splits ? residueTweenDeltaTime : 0);

        // A long rest of the last logic frame is walked first, even when the next one is due.
        if ((splits && residueTweenDeltaTime >= 0.5f * dt) || owed < due)
            ahead = doInterpolationUpdate(false);
        else
            RunOwed(dt, splits, settings.fixDeltaTime);

        if (!GameSettings.IsServerPort)
            checkAllInView();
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

    /// <summary>
    /// Moves everything on between two logic frames, by this engine frame or by all that is left.
    /// Returns the time it took from the next logic frame (positive) or left to it (negative).
    /// </summary>
    public float doInterpolationUpdate(bool isAllTween)
    {
        GameSettings settings = GameSettings.Instance;
        float left = residueTweenDeltaTime, dt = Time.Delta;
        if (left <= 0)
        {
            residueTweenDeltaTime = 0;
            TurnView();
            return 0;
        }
        float rest = isAllTween ? 0 : left - dt;
        bool goesOn = rest >= settings.syncTweenMaxfixDeltaTime * settings.syncfixDeltaTime && rest > 0;
        currentTweenDeltaTime = goesOn ? dt : left;
        residueTweenDeltaTime = goesOn ? rest : 0;
        if (settings.fixFrameCount > 1)
            doLogicUpdate(false);
        return goesOn ? 0 : rest;
    }

    /// <summary>Nothing moves in this picture, but the view still answers the mouse.</summary>
    void TurnView()
    {
        if (CameraManager.Instance?.target is not { isRecycleState: false } viewed || !viewed.isCamTarget())
            return;
        float last = currentTweenDeltaTime;
        currentTweenDeltaTime = 0;
        viewed.CameraUpdate(false);
        currentTweenDeltaTime = last;
    }

    void RunOwed(float dt, bool splits, float step)
    {
        int frames = (int)(owed / step);
        float taken = 0;
        if (frames >= 1 && residueTweenDeltaTime > 0)
        {
            taken = residueTweenDeltaTime;
            doInterpolationUpdate(true);
        }
        for (; frames >= 1; frames--)
        {
            residueTweenDeltaTime = 0;
            currentTweenDeltaTime = step;
            owed -= step;
            // Of the last one only the share of this engine frame is walked now.
            if (owed < step && splits)
            {
                currentTweenDeltaTime = Math.Clamp(dt - taken - ahead, 0, step);
                residueTweenDeltaTime = step - currentTweenDeltaTime;
            }
            doLogicUpdate(true);
            currRenderFrameId++;
            taken = ahead = 0;
        }
    }
}
