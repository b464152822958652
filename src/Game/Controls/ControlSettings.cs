namespace LastCamp.Game.Controls;

/// <summary>How a player likes his controls, as his device sent it. His record keeps it and his character follows the record.</summary>
public class ControlSettings
{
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
    public bool LockedForwardMove = true; // he keeps facing where he looks, whichever way he runs
}
