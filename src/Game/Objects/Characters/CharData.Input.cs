namespace LastCamp.Game.Objects;

public sealed partial class CharData
{
    // Buttons and stick, as commands set them for everybody
    public bool Btn_Aim;
    public bool Btn_Fire;
    public bool Btn_LeftFire;
    internal bool HoldsTrigger => Btn_Fire || Btn_LeftFire;
    public bool PullsTrigger; // on the own client, until the command of it comes back in a frame
    public bool Btn_CGwp; // a weapon change is wanted
    public int selectWp; // slot 1 to 3, 0 for none
    public bool autoPickupNearItem;
    public bool autoPickupBox;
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

    // The player's settings, in his record
    public int AutoAimmingHelp { get => settings.AutoAimmingHelp; set => settings.AutoAimmingHelp = value; }
    public int ShowLeftFireBtn { get => settings.ShowLeftFireBtn; set => settings.ShowLeftFireBtn = value; }
    public bool ScopeAimmingFireImm { get => settings.ScopeAimmingFireImm; set => settings.ScopeAimmingFireImm = value; }
    public int ScopeAimmingMode { get => settings.ScopeAimmingMode; set => settings.ScopeAimmingMode = value; }
    public bool ShotGun_DownFire { get => settings.ShotGun_DownFire; set => settings.ShotGun_DownFire = value; }
    public bool SR_DownFire { get => settings.SR_DownFire; set => settings.SR_DownFire = value; }
    public int meleeAttackAutoFaceMode { get => settings.meleeAttackAutoFaceMode; set => settings.meleeAttackAutoFaceMode = value; }
    public GameEnum.FireMode AR_FireMode { get => settings.AR_FireMode; set => settings.AR_FireMode = value; }
    public GameEnum.FireMode DMR_FireMode { get => settings.DMR_FireMode; set => settings.DMR_FireMode = value; }
    public GameEnum.FireMode SR_FireMode { get => settings.SR_FireMode; set => settings.SR_FireMode = value; }
    public GameEnum.FireMode LMG_FireMode { get => settings.LMG_FireMode; set => settings.LMG_FireMode = value; }
    public GameEnum.FireMode SMG_FireMode { get => settings.SMG_FireMode; set => settings.SMG_FireMode = value; }
    public GameEnum.FireMode ShotGun_FireMode { get => settings.ShotGun_FireMode; set => settings.ShotGun_FireMode = value; }
    public GameEnum.FireMode Special_FireMode { get => settings.Special_FireMode; set => settings.Special_FireMode = value; }
    public GameEnum.FireMode Launchers_FireMode { get => settings.Launchers_FireMode; set => settings.Launchers_FireMode = value; }
    public GameEnum.FireMode Pistol_FireMode { get => settings.Pistol_FireMode; set => settings.Pistol_FireMode = value; }

    /// <summary>The player's setting, except during moves that turn the body to where they lead.</summary>
    public bool LockedForwardMove => settings.LockedForwardMove
        && character?.GetCurStateID() is not (GameEnum.CharState.Char_Ladder or GameEnum.CharState.Char_WallRun or GameEnum.CharState.Char_NearDeath)
        && currentBaseAction is not (GameEnum.ActionLabel.DoubleJump or GameEnum.ActionLabel.SwimmingMove or GameEnum.ActionLabel.Sliding);

    ControlSettings settings = new() { LockedForwardMove = false };
}
