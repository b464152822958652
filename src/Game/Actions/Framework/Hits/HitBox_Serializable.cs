namespace LastCamp.Game.Actions.Framework;

/// <summary>
/// What the swings of one action label hit and do to whom they hit. Frames count 30 a second; places and sizes are in the
/// attacker's own space.
/// </summary>
public sealed class HitBox_Serializable : Record
{
    /// <summary>The label whose hits this describes.</summary>
    public string actionName = "";

    /// <summary>How many targets one swing may hit; -1 for any number.</summary>
    public int atkTargetNum = -1;

    /// <summary>Length of the swing, for editing tools.</summary>
    public int totalFrame = 30;
    public int startFrame;
    public int endFrame = 30;

    /// <summary>Nobody farther away than this, surface to surface, is tested.</summary>
    public int atkRange = 10;
    public float damageRate = 1;

    /// <summary>The action may hit targets again on frames it chooses.</summary>
    public bool isMulplyHit;
    public HitType hitType;

    /// <summary>Centres of the boxes, or of the sphere.</summary>
    public V3[] position = [];
    public Q[] rotate = [];

    /// <summary>Edge lengths of the boxes; the first one's x is the diameter of the sphere.</summary>
    public V3[] sizeValue = [];

    /// <summary>Breaks guards up to this level.</summary>
    public int superArmorLevel;

    /// <summary>A target whose guard holds is not stopped for a moment.</summary>
    public bool beHurtNotStop;
    public int hitCount = 1;
    public bool hitPointByBearer = true;
    public bool hitLieDown;

    /// <summary>The target is thrown away from the attacker.</summary>
    public bool powerDirTarget;

    /// <summary>The target is thrown away from the centre of the box that hit it.</summary>
    public bool powerDirAtkPoint;
    public float powerZTime;
    public float powerZ = 1;
    public float powerZAspeed = -0.3f;

    /// <summary>Throws the target up; 0 only makes it flinch.</summary>
    public float powerY;
    public float powerYAspeed = -55;
    public float powerZAir = 1;
    public float powerZAirAspeed = 0.3f;
    public float powerYAir = 1;
    public float powerYAirAspeed = 1;
    public bool powerZUseWeight;
    public bool powerYUseWeight;
    public int numbType;
    public int airNumbType;

    /// <summary>Frames for which attacker and target freeze, and then run slowly.</summary>
    public int hitStopFrame = 3;
    public int hitSlowFrame;
    public int bearStopFrame = 3;
    public int bearSlowFrame;
    public bool knockDown;
    public bool airDown;
    public bool airKnockOut;
    public bool enforceLanden;
    public bool enforceFlyying;
    public bool enforceLocate;
    public V3 locator;
    public int crampFrame;
    public bool closeUpNumb;
    public bool nodeLinkHitStopFrame;
    public string bingBoneName = "";
    public int bingBoneFrame = -1;
    public float CameraShockPower = 60;
    public float CameraShockTime = 0.5f;
    public float CameraShockDecay = 0.999f;
    public float RaidalBlurTime = 0.2f;
    public int effectId = 1;
    public int soundId;

    /// <summary>Others hear another sound than the attacker.</summary>
    public bool has3pSound;
}
