namespace LastCamp.Game.Objects;

public sealed partial class CharData
{
    // Buttons and stick, as commands set them for everybody
    public bool Btn_Aim;
    public bool Btn_Fire;
    public bool Btn_LeftFire;
    public bool PullsTrigger; // on the own client, until the command of it comes back in a frame
    public bool Btn_CGwp; // a weapon change is wanted
    public int selectWp; // slot 1 to 3, 0 for none
    public bool autoPickupNearItem = true;
    public bool autoPickupBox = true;
    public int btnCFireDownFrame; // frames of the client that fires
    public int btnCFireUpFrame;
    public int btnCFireKeepFrame;
    public float JoyAngle; // degrees from the camera, 0 is straight ahead
    public float tweenJoyAngle; // JoyAngle, smoothed for the animations
    public float tweenJoyAngleSpeed = 8; // a second
    public float cameraAngleH;
    public float cameraAngleV;
    public bool hideAimBtn;
    public bool hideCgWeaponBtn;
    public bool hideReloadBtn;
    public bool hideWeaponBtn;

    // Settings of the player
    public int AutoAimmingHelp;
    public int ShowLeftFireBtn;
    public bool ScopeAimmingFireImm;
    public int ScopeAimmingMode;
    public bool ShotGun_DownFire;
    public bool SR_DownFire;
    public int meleeAttackAutoFaceMode;
    public GameEnum.FireMode AR_FireMode;
    public GameEnum.FireMode DMR_FireMode;
    public GameEnum.FireMode SR_FireMode;
    public GameEnum.FireMode LMG_FireMode;
    public GameEnum.FireMode SMG_FireMode;
    public GameEnum.FireMode ShotGun_FireMode;
    public GameEnum.FireMode Special_FireMode;
    public GameEnum.FireMode Launchers_FireMode;
    public GameEnum.FireMode Pistol_FireMode;
    public bool LockedForwardMove;
}
