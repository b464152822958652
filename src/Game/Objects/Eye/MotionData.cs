namespace LastCamp.Game.Objects;

/// <summary>How far and how fast the aiming camera sways, breathes and dips.</summary>
public sealed class MotionData
{
    [Setting] float m_MoveHorizontalAmplitude = 0.1f;
    [Setting] float m_MoveVerticalAmplitude = 0.3f;
    [Setting] float m_MoveFrequency = 0.4f;
    [Setting] float m_JumpVerticalAmplitude = 0.04f;
    [Setting] float m_JumpFrequency = 0.1f;
    [Setting] float m_JumpGroundDownTime = 0.075f;
    [Setting] float m_JumpGroundUpTime = 0.125f;
    [Setting] float m_BreathSpeed = 0.6f;
    [Setting] int m_BreathPower = 3;
    [Setting] float m_BreathEightVA = 0.2f, m_BreathEightHA = 0.2f;
    [Setting] float m_BreathBounceVA = -0.2f, m_BreathBounceHA = -0.2f;
    [Setting] float m_BreathQuasiCircleVA = -0.2f, m_BreathQuasiCircleHA = -0.2f;

    public float MoveHorizontalAmplitude => m_MoveHorizontalAmplitude;
    public float MoveVerticalAmplitude => m_MoveVerticalAmplitude;

    /// <summary>The sway's time runs between minus this and this.</summary>
    public float MoveFrequency => m_MoveFrequency;

    public float JumpVerticalAmplitude => m_JumpVerticalAmplitude;

    /// <summary>Half the landing dip's length in seconds.</summary>
    public float JumpFrequency => m_JumpFrequency;

    public float JumpGroundDownTime => m_JumpGroundDownTime;
    public float JumpGroundUpTime => m_JumpGroundUpTime;

    /// <summary>Radians per second.</summary>
    public float BreathSpeed => m_BreathSpeed;

    public int BreathPower => m_BreathPower;
    public float BreathEightVA => m_BreathEightVA;
    public float BreathEightHA => m_BreathEightHA;
    public float BreathBounceVA => m_BreathBounceVA;
    public float BreathBounceHA => m_BreathBounceHA;
    public float BreathQuasiCircleVA => m_BreathQuasiCircleVA;
    public float BreathQuasiCircleHA => m_BreathQuasiCircleHA;
}
