namespace LastCamp.Game.Combat;

/// <summary>A shot with a body, which hits what comes near.</summary>
public class BulletBall : Bullet
{
    public float hitRadius;
}
