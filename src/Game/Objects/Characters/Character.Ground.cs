namespace LastCamp.Game.Objects;

public partial class Character
{
    public Hit groundInfo; // the last ground found
    public float bodyForwardAngle; // yaw of the shown body

    /// <summary>The shown body no longer turns with the commands.</summary>
    public bool StopSyncRot { get; set; }

    public void StopSyncRotState(bool val) => StopSyncRot = val;

    // Otherwise the server tells where other people's characters stand.
    bool FeelsGround => GameSettings.IsServerPort || !GameSettings.isMultiplayer || !GameSettings.Instance.UseNetSyncState || isCamTarget();

    public override bool IsGrounded(bool forceChkGround)
    {
        if (!FeelsGround)
            return grounded;
        if (characterController == null)
            return base.IsGrounded(forceChkGround);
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
        if (!IsNeedFall() && OnGround(nodeTrans.Position) is { } ground)
        {
            nodeTrans.SetParent(null);
            nodeTrans.Position = ground;
        }
        ChangeBodyRotateImm();
    }

    /// <summary>Shows the character in a pose of the map, on the ground there, while the rules leave it where it is; null ends that.</summary>
    public void PoseAt(M4? pose) =>
        ShownAt.Pose = pose is { } place ? (OnGround(place.Translation) ?? place.Translation, SimMath.Look(new V3(place.M31, place.M32, place.M33))) : null;

    /// <summary>Turns the shown body to where the character faces, at once.</summary>
    public void ChangeBodyRotateImm()
    {
        bodyForwardAngle = nodeTrans.Euler.Y;
        if (ViewGameObj is { } body)
            body.Rotation = nodeTrans.Rotation;
    }

    V3 Feet => nodeTrans.Position + Knee;

    static V3 Knee => new(0, 0.4f, 0);

    /// <summary>Where the character's feet stand below a place; null without ground near by.</summary>
    internal V3? OnGround(V3 place) =>
        characterController != null && Physics.Sphere(place + Knee, characterController.Radius, new V3(0, -1, 0), out Hit hit, 0.9f, LayerHelper.GetGroundLayerMask())
            ? hit.Point + new V3(0, 0.03f, 0)
            : null;

    bool Below(float length, out Hit hit) => Physics.Ray(Feet, new V3(0, -1, 0), out hit, length, LayerHelper.GetGroundLayerMask());
}
