namespace LastCamp.Game.Animation;

/// <summary>Parameters of the character animator, and the styles of damage numbers.</summary>
public static class AnimConst
{
    public static readonly int m_PosXHashId = Animator.Id("PosX");
    public static readonly int m_PosYHashId = Animator.Id("PosY");
    public static readonly int m_AniBaseSpeed = Animator.Id("AniBaseSpeed");
    public static readonly int m_AniUpSpeed = Animator.Id("AniUpSpeed");
    public static readonly int m_AniAddSpeed = Animator.Id("AniAddSpeed");
    public static readonly int m_WeaponTypeHashId = Animator.Id("WeaponType");

    public const string CriticalKey = "critical";
    public const string NormalKey = "normal";
    public const string ArmorNoneKey = "default";
    public const string ArmorWhiteKey = "white";
    public const string ArmorBlueKey = "blue";
    public const string ArmorPurpleKey = "purple";
    public const string ArmorOrangeKey = "orange";
    public const string SpKickKey = "kick";
    public const string SpPenetrateKey = "penetrate";
    public const string DefaultDisplayClip = "Win";
}
