namespace LastCamp.Game.World;

/// <summary>One stage of a safe zone; times in seconds.</summary>
[AutoRegistLua]
public sealed class PoisonCircleParameters
{
    public int Id;
    public float Radius;

    /// <summary>How far the centre may move from the stage before.</summary>
    public float FindPointRadius;

    /// <summary>From the end of the last shrink until this stage's circle is known.</summary>
    public float WaitingTime;

    public float SafeTime;
    public float ShrinkTime;

    /// <summary>What everybody outside loses at a time.</summary>
    public int Damage;

    public float DamageInterval = 1;
}
