namespace LastCamp.Game.Objects;

public partial class Character
{
    public Hit groundInfo; // the last ground found
    public float bodyForwardAngle; // yaw of the shown body

    /// <summary>The shown body no longer turns with the commands.</summary>
    public bool StopSyncRot { get; set; }

    public void StopSyncRotState(bool val) => StopSyncRot = val;

    // Otherwise the server tells where other people's characters stand.
    bool FeelsGround => GameSettings.IsServerPort || !GameSettings.isMultiplayer || !GameSettings.Instance.UseNetSyncState
        || isCamTarget() || SyncDeadReplay.isBeginToDeadPlay();

    bool LeapsOnClient => charData.isSyncLeepMove && !GameSettings.IsServerPort;

    public override bool IsGrounded(bool forceChkGround)
    {
        if (!FeelsGround)
            return grounded;
        if (characterController == null)
            return base.IsGrounded(forceChkGround);
        if (LeapsOnClient)
            return true;
        if (!groundStale && !forceChkGround)
            return grounded;
        groundStale = false;
        if (characterController.Grounded && !forceChkGround)
        {
            setVisGounded(true);
            return true;
        }
        if (!charData.m_IsUIchar)
            FootStepIsGrounded();
        if (grounded)
            needFall = false;
        return grounded;
    }

    public override bool IsNeedFall()
    {
        if (!FeelsGround)
            return needFall;
        if (characterController == null)
            return base.IsNeedFall();
        if (LeapsOnClient)
            return false;
        if (!fallStale)
            return needFall;
        fallStale = false;
        return needFall = !Below(0.9f, out _);
    }

    public bool FootStepIsGrounded() => grounded = Below(0.42f, out groundInfo);

    public bool getVisGounded() => (characterController != null && characterController.Grounded) || grounded;

    public void setVisGounded(bool isGround)
    {
        grounded = isGround;
        if (isGround)
            needFall = false;
    }

    public bool getVisNeedFall() => needFall;
    public void setVisNeedFall(bool isNeedFall) => needFall = isNeedFall;

    /// <summary>Puts a newly placed character on its feet.</summary>
    public virtual void BeBronOnGrond()
    {
        if (!IsNeedFall() && characterController != null
            && Physics.Sphere(Feet, characterController.Radius, new V3(0, -1, 0), out Hit hit, 0.9f, LayerHelper.GetGroundLayerMask()))
        {
            nodeTrans.SetParent(null);
            nodeTrans.Position = hit.Point + new V3(0, 0.03f, 0);
        }
        ChangeBodyRotateImm();
    }

    /// <summary>Turns the shown body to where the character faces, at once.</summary>
    public void ChangeBodyRotateImm()
    {
        bodyForwardAngle = nodeTrans.Euler.Y;
        if (ViewGameObj is { } body)
            body.Rotation = nodeTrans.Rotation;
    }

    V3 Feet => nodeTrans.Position + new V3(0, 0.4f, 0);

    bool Below(float length, out Hit hit) => Physics.Ray(Feet, new V3(0, -1, 0), out hit, length, LayerHelper.GetGroundLayerMask());
}
