namespace LastCamp.Game.Objects;

public partial class ObjBase
{
    protected bool grounded, needFall;
    protected bool groundStale, fallStale;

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

    /// <summary>Goes the way of a logic frame. One that is <paramref name="justOneMove"/> comes on top of it.</summary>
    public virtual void OnMove(V3 dic, bool justOneMove) => nodeTrans.Position += dic;

    /// <summary>Forgets the way that was found ahead of the object.</summary>
    public virtual void resetOneMoveDic() { }

    /// <summary>Distance to a point, less the radii asked for.</summary>
    public float getDic(V3 targetPos, float tagetRadius, bool subMyRadius, bool useY)
    {
        V3 way = targetPos - nodeTrans.Position;
        if (!useY)
            way.Y = 0;
        return SimMath.Length(way) - tagetRadius - (subMyRadius ? radius : 0);
    }

    protected void ForgetGround() => groundStale = fallStale = true;

    bool GroundWithin(float length) =>
        Physics.Ray(nodeTrans.Position + new V3(0, 0.1f, 0), new V3(0, -1, 0), out _, length, LayerHelper.GetGroundLayerMask());
}
