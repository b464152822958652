namespace LastCamp.Game.Objects;

public partial class ObjBase
{
    protected bool grounded, needFall;
    protected bool groundStale, fallStale;

    // The displacement of the present logic frame: where it began, where it ends, how much of it has been walked.
    protected V3 oneMoveDic;
    protected V3 nextEndPos;
    V3 moveStart, lastSlice;
    float walked;
    bool walking;

    public virtual bool isCharacterOnGround() => true;

    /// <summary>Whether there is ground underfoot; looked up once for each logic frame unless forced.</summary>
    public virtual bool IsGrounded(bool forceChkGround)
    {
        if (!groundStale && !forceChkGround)
            return grounded;
        groundStale = false;
        return grounded = GroundWithin(0.3f);
    }

    public virtual bool IsNeedFall()
    {
        if (!fallStale)
            return needFall;
        fallStale = false;
        return needFall = !GroundWithin(0.8f);
    }

    /// <summary>Sets the object somewhere at once.</summary>
    public virtual void OnBackSynPos(V3 pos) => nodeTrans.Position = pos;

    /// <summary>
    /// Takes the displacement of a logic frame and walks the share of it that the present pass stands for.
    /// With <paramref name="justOneMove"/> it happens at once, and the running displacement goes on from there.
    /// </summary>
    public virtual void OnMove(V3 dic, bool justOneMove)
    {
        if (justOneMove)
        {
            nodeTrans.Position += dic;
            return;
        }
        if (isSyncFrame)
            BeginMove(dic, nodeTrans.Position + dic);
        OnTweenMove();
    }

    /// <summary>Walks on along the displacement of the last logic frame.</summary>
    public virtual void OnTweenMove()
    {
        if (!walking)
            return;
        FollowPushes();
        walked += ObjManager.CurrentTweenDeltaTime / GameSettings.Instance.fixDeltaTime;
        if (ObjManager.IsCheckFrame)
            FinishMove();
        else
            nodeTrans.Position = moveStart + oneMoveDic * walked;
        lastSlice = nodeTrans.Position;
    }

    /// <summary>Forgets what is left of the running displacement.</summary>
    public void resetOneMoveDic()
    {
        oneMoveDic = default;
        walking = false;
    }

    /// <summary>Distance to a point, less the radii asked for.</summary>
    public float getDic(V3 targetPos, float tagetRadius, bool subMyRadius, bool useY)
    {
        V3 way = targetPos - nodeTrans.Position;
        if (!useY)
            way.Y = 0;
        return SimMath.Length(way) - tagetRadius - (subMyRadius ? radius : 0);
    }

    /// <summary>Starts to walk the displacement of this logic frame, whose end is known.</summary>
    protected void BeginMove(V3 dic, V3 end)
    {
        oneMoveDic = dic;
        nextEndPos = end;
        moveStart = lastSlice = nodeTrans.Position;
        walked = 0;
        walking = dic != default;
    }

    /// <summary>
    /// Sets the node to the end of its displacement. Summed slices would leave other bits at other frame rates.
    /// Every logic pass begins with it, in case the slices did not cover the whole step.
    /// </summary>
    protected void FinishMove()
    {
        if (!walking)
            return;
        FollowPushes();
        nodeTrans.Position = nextEndPos;
        walking = false;
    }

    // Platforms, corrections and pushes move the node between two slices; the displacement goes on from there.
    void FollowPushes()
    {
        V3 push = nodeTrans.Position - lastSlice;
        if (push == default)
            return;
        moveStart += push;
        nextEndPos += push;
        lastSlice += push;
    }

    protected void ForgetGround() => groundStale = fallStale = true;

    bool GroundWithin(float length) =>
        Physics.Ray(nodeTrans.Position + new V3(0, 0.1f, 0), new V3(0, -1, 0), out _, length, LayerHelper.GetGroundLayerMask());
}
