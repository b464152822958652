namespace LastCamp.Game.Objects;

public sealed partial class CharData
{
    public float LadderSpeed = 4; // metres a second, as all speeds here
    public float WalkSpeed = 2;
    public float RunSpeed = 4;
    public float RunFOV = 70; // degrees, as all fields of view
    public float DashSpeed = 7;
    public float jumpMoveSpeedRate = 0.8f; // of the running speed, when a jump begins
    public float DashFOV = 85;
    public float RollSpeed = 12;
    public float RollFOV = 65;
    public float CrouchWalkRate = 1;
    public float CrouchRunRate = 0.6f;
    public float jumpPower = 8;
    public float doubleJumpPower = 8;
    public float GravityPower = -0.7f; // of the movement part; read when a jump begins
    public V3 LookAtPoint;
    public int pickUpBuffId = 108001001;

    // The camera: pivots move the point it circles, camera offsets the camera itself
    public V3 standPivotOffset = new(0, 1, 0);
    public V3 beginJumpPivotOffset = new(0, 0.3f, 0);
    public V3 beginFallPivotOffset = new(0, 0.9f, 0);
    public bool openUIHandIK;
    public V3 aimPivotOffset = new(0.7f, 1.15f, -0.08f);
    public V3 crouchAimPivotOffset = new(0.85f, 0.7f, -0.08f);
    public V3 aimCamOffset = new(0, 0.5f, -0.45f);
    public V3 scopeAimPivotOffset = new(0.66f, 1.78f, 0.5f);
    public V3 crouchScopeAimPivotOffset = new(0.66f, 1.18f, 0.5f);
    public V3 crouchPivotOffset = new(0, 0.55f, 0);
    public V3 crouchRunCamOffset = new(0.8f, 0.65f, -2.2f);
    public V3 standCamOffset = new(0.46f, 0.72f, -2.2f);
    public V3 nearDeathCamOffset = new(0.46f, 0.25f, -2.2f);
    public V3 pickUpCamOffset = new(0.6f, 0.72f, -2.2f);
    public V3 runCamOffset = new(0.7f, 0.72f, -2.4f);
    public V3 dashCamOffset = new(0.6f, 0.72f, -3);
    public V3 rollCamOffset = new(0.6f, 0.72f, -4.5f);
    public V3 scopeAimCamOffset = new(-0.4f, -0.15f, -0.2f);
    public V3 parachutingCamOffset = new(0, 1, -4.5f);
    public V3 parachutingFastCamOffset = new(0, 1, -6);
    public V3 parachutingLandCamOffset = new(0, 1, -3);
    public V3 parachutingPivotOffset;
    public V3 ParachutingTeamOffset = new(1, 1, 1.7f); // a follower's place beside the captain
    public V3 grapplingCamOffset = new(0.46f, 0.72f, -3.2f);
    public float ColliderHeight_Crouch = 1.3f;
}
