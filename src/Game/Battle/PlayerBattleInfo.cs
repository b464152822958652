namespace LastCamp.Game.Battle;

/// <summary>A player's record in this battle.</summary>
public class PlayerBattleInfo
{
    public int PvpId;
    public int Camp;
    public int OrderInTeam;
    public bool IsLeader;
    public bool FollowParachut;
    public int battleCoinCount;
    public int deadGunItemId;
    public int TeamId;
    public int SurviveFrames;
    public int PickUpScore;
    public readonly List<int> pickWeapon = []; // families of the guns taken
    public int DiedTimes;
    public int KillDownCount;
    public int atkDownPvpId;
    public int atkDownWeaponId;
    public int atkDownDistance;

    // Control settings, as the player's device sent them
    public int AutoAimmingHelp;
    public int ShowLeftFireBtn;
    public bool ScopeAimmingFireImm;
    public int ScopeAimmingMode;
    public bool ShotGun_DownFire;
    public bool SR_DownFire;
    public int meleeAttackAutoFaceMode;
    public bool LockedForwardMove;
    public GameEnum.FireMode AR_FireMode;
    public GameEnum.FireMode DMR_FireMode;
    public GameEnum.FireMode SR_FireMode;
    public GameEnum.FireMode LMG_FireMode;
    public GameEnum.FireMode SMG_FireMode;
    public GameEnum.FireMode ShotGun_FireMode;
    public GameEnum.FireMode Special_FireMode;
    public GameEnum.FireMode Launchers_FireMode;
    public GameEnum.FireMode Pistol_FireMode;

    public void AddHeadShotCount(int count) { }
    public void AddpickWeapon(int weaponLink) { }
    public void AdduseWeapon(int weaponLink) { }
}
