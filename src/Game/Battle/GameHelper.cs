namespace LastCamp.Game.Battle;

/// <summary>Angles and distances that movement and weapons share.</summary>
public static class GameHelper
{
    public const float m_IntersectionCos = 0.57357645f;
    public const float m_WallTriggerCos = 0.8660254f;
    public const float m_TurnTriggerCos = 0.70710677f;
    public const float m_NormalTriggerCos = 0.9961947f;
    public const float m_GrappleDistance = 30;
    public const int MaxGunHitCount = 30;

    public static int AddCombo(int pvpId) => 1;
}
